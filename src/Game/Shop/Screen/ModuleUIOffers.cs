namespace Eightfold;

/// <summary>Packs that are offered to this player for a short time, side by side. Once the last one is gone, it closes.</summary>
public sealed class ModuleUIOffers : AnimatorUGUIPanel
{
    private const float FarewellSeconds = 2;

    private CellList<ShopPackCell> _cells = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;

    /// <summary>For what all of them share an end.</summary>
    [FromTemplate] private UIModuleTimeDisplay? TimeLeft { get; set; }

    private bool IsForBeginners => WindowType == MainMenuPanelType.StarterPack;

    private PurchaseFamily Family => IsForBeginners ? PurchaseFamily.StarterPacks : PurchaseFamily.FlashSales;

    protected override void OnCreated()
    {
        _cells = new CellList<ShopPackCell>(PackTemplate, Packs);
        ShopSignals.Bought.Listen(this, _ => Refresh());
    }

    protected override void OnShow()
    {
        if (IsForBeginners) DataAccountPlayer.PlayerStarterPack!.HadShow = true;
        else DataAccountPlayer.PlayerFlashSale!.HadShow = true;
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var buyer = Buyer.Player;
        // A hero whom one has already is no offer; what was bought stays to be looked at.
        var packs = Family.Packs.Sold(buyer).Where(pack => Family.LeftOf(pack, buyer) != 0 || buyer.Account.Get<PlayerStarterPack>().BoughtIds.Contains(pack.Id)).ToList();
        _cells.Show(packs, (cell, pack) => cell.Show(Family, pack, buyer));
        if (!Family.IsOffered(buyer)) After(Wait.RealSeconds(FarewellSeconds), Close);
        else if (TimeLeft.OrNull() is { } clock)
        {
            clock.OnTimeComplete = Close;
            clock.Init((int)(Family.Packs.EndOf(packs[0], buyer)!.Value - buyer.Rules.Now));
        }
    }
}
