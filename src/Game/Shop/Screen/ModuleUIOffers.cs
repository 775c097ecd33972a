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

    private readonly HashSet<PurchasePack> _bought = [];
    private CellList<ShopPackCell> _cells = null!;
    private bool _isFirstLook;

    /// <summary>It has come for somebody who has just joined: his weapon is next.</summary>
    private bool _isWelcome;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;

    /// <summary>For what all of them share an end.</summary>
    [FromTemplate] private UIModuleTimeDisplay? TimeLeft { get; set; }

    private PurchaseFamily Family => Offers[WindowType].Packs;

    /// <summary>What came by itself is gone at once. Who comes back to what never returns is told so.</summary>
    public override void Close()
    {
        if (IsOpened && !_isFirstLook && WindowType == MainMenuPanelType.StarterPack && Family.IsOffered(PlayerContext.Local))
            PopupManager_uGUI.Instance.OpenNotification($"warning_starter_pack_{DataAccountPlayer.PlayerStarterPack!.Group}".Localize(), Leave, isYesNo: true);
        else Leave();
    }

    protected override void OnCreated()
    {
        _cells = new CellList<ShopPackCell>(PackTemplate, Packs, made: cell => cell.Ended = Refresh);
        ShopSignals.Bought.Listen(this, pack =>
        {
            _bought.Add(pack);
            Refresh();
            if (WindowType == MainMenuPanelType.StarterPack && pack.Rewards.Exists(thing => thing.Type == TypeResources.Hero)) OfferCostume();
        });
    }

    protected internal override void OnAfterClose()
    {
        // Where he has taken it, he still looks at what he has bought.
        if (_isWelcome && PurchaseFamily.HeroWeapons.IsOffered(PlayerContext.Local))
            PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.HeroWeaponOffer, () => MainMenuCanvas.Open(MainMenuPanelType.HeroWeaponOffer));
        _isWelcome = false;
    }

    protected override void OnShow()
    {
        _isFirstLook = DataAccountPlayer.PlayerStarterPack is { HadShow: false };
        Offers[WindowType].See();
        PlayerLocalData.Instance.MarkOfferSeen(WindowType);
        Refresh();
    }

    /// <summary>Whoever has just joined would like something to wear, once he was greeted.</summary>
    private static void OfferCostume()
    {
        if (SceneManager.Instance.CurrentScene == NameScene.SceneDemo
            && !DataAccountPlayer.Own.Get<PlayerStarterPackSkin>().IsShown
            && PurchaseFamily.StarterSkins.IsOffered(PlayerContext.Local))
            PopupManager_uGUI.Instance.QueueShowPopup(
                MainMenuPanelType.SkinPackAfterStarterPack,
                () => MainMenuCanvas.Open<ModuleUIOffers>(MainMenuPanelType.SkinPackAfterStarterPack)!._isWelcome = true);
    }

    private void Leave() => base.Close();

    private void Refresh()
    {
        if (!IsOpened) return;
        var player = PlayerContext.Local;
        var sold = Family.Packs.OnSale(player).ToList();
        // What was bought stays to be looked at, also where it isn't sold any more; a hero whom one had already is no offer.
        var packs = Family.Packs.All(player.Rules)
            .Where(pack =>
                _bought.Contains(pack) || sold.Contains(pack) && (Family.RemainingOf(pack, player) != 0 || !pack.Rewards.Exists(player.Owns))).ToList();
        _cells.Show(packs, (cell, pack) => cell.Show(Family, pack, player));
        if (!Family.IsOffered(player)) After(Wait.RealSeconds(FarewellSeconds), Withdraw);
        else if (TimeLeft.OrNull() is { } clock)
        {
            clock.OnTimeComplete = () =>
            {
                if (WindowType == MainMenuPanelType.StarterPack) AnalyticsEvents.StarterPackEnd.Note(sold[0].Group);
                Withdraw();
            };
            clock.Init((int)(Family.Packs.EndTimeOf(sold[0], player)!.Value - player.Rules.Now));
        }
    }
}
