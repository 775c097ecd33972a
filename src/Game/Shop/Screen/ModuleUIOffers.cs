namespace Eightfold;

/// <summary>Popup with packs that are offered to the player for a short time. It closes when all are bought.</summary>
public sealed class ModuleUIOffers : AnimatedPanel
{
    private const float CloseDelaySeconds = 2;

    /// <summary>
    /// Pack family of each offer, and an action that records that the player has seen it. The offer then doesn't open
    /// automatically again.
    /// </summary>
    private static readonly Dictionary<PanelType, (PackFamily Family, Action MarkSeen)> Offers = new()
    {
        [PanelType.StarterPack] = (PackFamily.StarterPacks, () => DataAccountPlayer.PlayerStarterPack?.IsSeen = true),
        [PanelType.FlashSale] = (PackFamily.FlashSales, () => DataAccountPlayer.PlayerFlashSale?.IsSeen = true),
        [PanelType.SkinPackAfterStarterPack] = (PackFamily.StarterCostumes,
            () => DataAccountPlayer.Account.Get<PlayerStarterPackSkin>().IsSeen = true),
        [PanelType.DailyEnhanceOffer] = (PackFamily.EnhanceOffers, () => DataAccountPlayer.PlayerDailyEnhanceOffer?.IsPopupPending = false),
    };

    private readonly HashSet<PurchasePack> _boughtPacks = [];
    private CellList<ShopPackCell> _cells = null!;
    private bool _isShownFirstTime;

    /// <summary>Whether the popup follows the purchase of a new hero. When it closes, a weapon for this hero is offered.</summary>
    private bool _isForNewHero;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;

    /// <summary>Remaining time, if it is the same for all packs.</summary>
    [FromTemplate] private CountdownText? TimeLeft { get; set; }

    private PackFamily Family => Offers[WindowType].Family;

    /// <summary>
    /// Closes the popup. The starter packs never come back, so the player is asked to confirm, except when they are
    /// shown for the first time.
    /// </summary>
    public override void Close()
    {
        if (IsOpened && !_isShownFirstTime && WindowType == PanelType.StarterPack && Family.IsOffered(PlayerContext.Local))
            PopupManager.Instance.OpenNotification($"warning_starter_pack_{DataAccountPlayer.PlayerStarterPack!.AbTestGroup}".Localize(), CloseNow,
                isYesNo: true);
        else CloseNow();
    }

    protected override void OnCreated()
    {
        _cells = new CellList<ShopPackCell>(PackTemplate, Packs, onCreated: cell => cell.Ended = Refresh);
        ShopSignals.Bought.Listen(this, pack =>
        {
            _boughtPacks.Add(pack);
            Refresh();
            if (WindowType == PanelType.StarterPack && pack.Rewards.Exists(item => item.Type == ResourceType.Hero)) OfferCostume();
        });
    }

    protected internal override void OnAfterClose()
    {
        // Queued, because the popup with the purchased items may still be open.
        if (_isForNewHero && PackFamily.HeroWeapons.IsOffered(PlayerContext.Local))
            PopupManager.Instance.QueuePopup(PanelType.HeroWeaponOffer, () => MainMenuCanvas.Open(PanelType.HeroWeaponOffer));
        _isForNewHero = false;
    }

    protected override void OnShow()
    {
        _isShownFirstTime = DataAccountPlayer.PlayerStarterPack is { IsSeen: false };
        Offers[WindowType].MarkSeen();
        PlayerLocalData.Instance.MarkOfferSeen(WindowType);
        Refresh();
    }

    protected internal override void OnAccountReloaded() => Refresh();

    /// <summary>Offers a costume for the hero whom the player has just bought.</summary>
    private static void OfferCostume()
    {
        if (SceneManager.Instance.CurrentScene == SceneName.SceneDemo
            && !DataAccountPlayer.Account.Get<PlayerStarterPackSkin>().IsSeen
            && PackFamily.StarterCostumes.IsOffered(PlayerContext.Local))
            PopupManager.Instance.QueuePopup(
                PanelType.SkinPackAfterStarterPack,
                () => MainMenuCanvas.Open<ModuleUIOffers>(PanelType.SkinPackAfterStarterPack)!._isForNewHero = true);
    }

    private void CloseNow() => base.Close();

    private void Refresh()
    {
        if (!IsOpened) return;
        var player = PlayerContext.Local;
        var onSale = Family.Packs.OnSale(player).ToList();
        // Bought packs stay visible, even if they are no longer on sale. Packs with a hero whom the player already owned are left out.
        var packs = Family.Packs.All(player.Rules)
            .Where(pack =>
                _boughtPacks.Contains(pack) || onSale.Contains(pack)
                    && (Family.RemainingPurchasesOf(pack, player) != 0 || !pack.Rewards.Exists(player.Owns))).ToList();
        _cells.Show(packs, (cell, pack) => cell.Show(Family, pack, player));
        if (!Family.IsOffered(player)) After(Wait.RealSeconds(CloseDelaySeconds), CloseThis);
        else if (TimeLeft.OrNull() is { } clock)
        {
            clock.OnEnded = () =>
            {
                if (WindowType == PanelType.StarterPack) AnalyticsEvents.StarterPackEnd.LogEvent(onSale[0].GroupId);
                CloseThis();
            };
            clock.Init((int)(Family.Packs.EndTimeOf(onSale[0], player)!.Value - player.Rules.Now));
        }
    }
}
