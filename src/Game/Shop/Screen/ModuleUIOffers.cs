namespace Eightfold;

/// <summary>Packs that are offered to this player for a short time, side by side. Once the last one is gone, it closes.</summary>
public sealed class ModuleUIOffers : AnimatorUGUIPanel
{
    private const float FarewellSeconds = 2;

    /// <summary>Each with how it is noted that the player has seen it: then it doesn't open by itself any more.</summary>
    private static readonly Dictionary<MainMenuPanelType, (PurchaseFamily Packs, Action See)> Offers = new()
    {
        [MainMenuPanelType.StarterPack] = (PurchaseFamily.StarterPacks, () => DataAccountPlayer.PlayerStarterPack?.HadShow = true),
        [MainMenuPanelType.FlashSale] = (PurchaseFamily.FlashSales, () => DataAccountPlayer.PlayerFlashSale?.HadShow = true),
        [MainMenuPanelType.SkinPackAfterStarterPack] = (PurchaseFamily.StarterSkins, () => DataAccountPlayer.Own.Get<PlayerStarterPackSkin>().IsShown = true),
        [MainMenuPanelType.HeroWeaponOffer] = (PurchaseFamily.HeroWeapons, () => DataAccountPlayer.PlayerHeroWeaponOffer?.ShowPopup = false),
        [MainMenuPanelType.DailyEnhanceOffer] = (PurchaseFamily.DailyEnhance, () => DataAccountPlayer.PlayerDailyEnhanceOffer?.ShowPopup = false),
    };

    private CellList<ShopPackCell> _cells = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;

    /// <summary>For what all of them share an end.</summary>
    [FromTemplate] private UIModuleTimeDisplay? TimeLeft { get; set; }

    private PurchaseFamily Family => Offers[WindowType].Packs;

    protected override void OnCreated()
    {
        _cells = new CellList<ShopPackCell>(PackTemplate, Packs);
        ShopSignals.Bought.Listen(this, _ => Refresh());
    }

    protected override void OnShow()
    {
        Offers[WindowType].See();
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var buyer = Buyer.Player;
        // What was bought stays to be looked at; a hero whom one has already is no offer.
        var packs = Family.Packs.Sold(buyer).Where(pack => Family.LeftOf(pack, buyer) != 0 || !pack.Rewards.Exists(buyer.Has)).ToList();
        _cells.Show(packs, (cell, pack) => cell.Show(Family, pack, buyer));
        if (!Family.IsOffered(buyer)) After(Wait.RealSeconds(FarewellSeconds), Close);
        else if (TimeLeft.OrNull() is { } clock)
        {
            clock.OnTimeComplete = () =>
            {
                if (WindowType == MainMenuPanelType.StarterPack) Happenings.StarterPackEnd.Note(packs[0].Group);
                Close();
            };
            clock.Init((int)(Family.Packs.EndOf(packs[0], buyer)!.Value - buyer.Rules.Now));
        }
    }
}
