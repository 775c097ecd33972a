/*
 * Checks two habits of the shop screens on the client alone: pressing a product's picture opens
 * the matching details, and the scroll position survives a visit to another panel.
 */
using System.Numerics;

namespace Eightfold.Server.Tests;

public sealed class ShopScreenTests : HubTestBase
{
    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    /// <summary>Players can find out what they would buy.</summary>
    [Theory]
    [InlineData(ShopTab.PET_TAB_GEM, PanelType.ResourceDetail)]
    [InlineData(ShopTab.HERO_COIN_SHOP, PanelType.ItemDetailPanel)]
    [InlineData(ShopTab.PET_TAB_IAP, PanelType.RewardListPopup)]
    public void PressedPictureShowsContent(ShopTab tab, PanelType details)
    {
        ModuleUIShop.Open(tab);
        // Gives the shop 60 frames before its pictures are searched.
        Game.Step(60);
        Click(FindIn<Button>(Panels.GetCurrentPanel()!.Object).Find(button => button.Name == "picture")!);
        Assert.Equal(details, Panels.CurrentPanel);
    }

    [Fact]
    public void ScrollPositionIsKeptAfterReturning()
    {
        ModuleUIShop.Open(ShopTab.HERO_COIN_SHOP);
        Game.Step(60);
        var view = FindIn<ScrollView>(Panels.GetCurrentPanel()!.Object).Single();
        view.ScrollTo(new Vector2(0, 300));
        Game.Step();
        // The position is read back after a step instead of assuming 300, so the comparison also
        // holds if the view has adjusted the requested value.
        var position = view.Position;
        Panels.OpenInPlace(PanelType.EquipmentScreen);
        Panels.CloseCurrent();
        Game.Step();
        Assert.Equal(position, view.Position);
    }
}
