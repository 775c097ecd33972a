namespace Eightfold;

/// <summary>Screen for a special offer, with a tab for each pack or group of packs. It closes when everything is bought or has ended.</summary>
public sealed class ModuleUIOfferScreen : ModuleNonAnimatorPanel
{
    private const float FarewellSeconds = 2;

    private static readonly Dictionary<MainMenuPanelType, Offer> Offers = new()
    {
        [MainMenuPanelType.SpecialOffer] = new(PurchaseFamily.SpecialOffers, pack => pack.Id, pack => pack.GetName())
        {
            Open = pack => AnalyticsEvents.ButtonClick.Note("limit_offer", pack.PackName, pack.Id)
        },
        [MainMenuPanelType.FlashSale3] = new(PurchaseFamily.FlashSales3, pack => pack.Group, pack => $"flash_group_{pack.Group}".Localize())
        {
            See = SeeFlashSale, Open = pack => AnalyticsEvents.ViewFlashSale.Note(pack.Group)
        },
        [MainMenuPanelType.StarterPack2] = new(PurchaseFamily.StarterPacks2, _ => 0, _ => "starter_packs_2".Localize())
        {
            See = () => DataAccountPlayer.PlayerStarterPack2?.HadShow = true
        },
        [MainMenuPanelType.FullSetOffer] = new(PurchaseFamily.FullSets, pack => pack.HeroId, pack => HeroBannerInfo.Of(pack.HeroId).GetHeroNameLocalized())
        {
            PictureOf = pack => HeroBannerInfo.Of(pack.HeroId).IconSquare, See = SeeSets,
        },
    };

    private CellList<SaleTab> _tabs = null!;
    private int? _chosen;
    private int? _opened;
    private bool _isLeaving;

    [FromTemplate] private Template TabTemplate { get; set; } = null!;
    [FromTemplate] private Transform Tabs { get; set; } = null!;
    [FromTemplate] private OfferPage Page { get; set; } = null!;

    private Offer Shown => Offers[WindowType];

    /// <summary>Opens the screen with the tab of a pack.</summary>
    internal static void Open(MainMenuPanelType offer, PurchasePack pack)
    {
        if (MainMenuCanvas.Open<ModuleUIOfferScreen>(offer) is { } screen) screen.Choose(Offers[offer].TabOf(pack));
    }

    protected override void OnCreated()
    {
        _tabs = new CellList<SaleTab>(TabTemplate, Tabs, made: tab => tab.Chosen = Choose);
        AnySignal.Listen(this, () => Refresh(), ShopSignals.Changed, AccountSignals.GetDataPlayer);
        ShopSignals.Bought.Listen(this, _ => Refresh(isBought: true));
    }

    protected override void OnActivated() => Every(1, ShowTabs);

    protected override void OnShow()
    {
        (_chosen, _opened, _isLeaving) = (IsBack ? _chosen : null, null, false);
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        Shown.See();
        PlayerLocalData.Instance.MarkOfferSeen(WindowType);
        Refresh();
    }

    /// <summary>Groups the packs by their tabs. Sold-out groups and ended offers have none.</summary>
    private List<IGrouping<int, PurchasePack>> Groups(PlayerContext player) =>
        [.. Shown.Packs.Packs.OnSale(player).GroupBy(Shown.TabOf).Where(group => group.Any(pack => Shown.Packs.RemainingOf(pack, player) != 0))];

    private void Choose(int tab)
    {
        _chosen = tab;
        Refresh();
    }

    /// <param name="isBought">Whether the player has just bought a pack, which may have been the last one.</param>
    private void Refresh(bool isBought = false)
    {
        if (!IsOpened || _isLeaving) return;
        var player = PlayerContext.Local;
        if (Groups(player) is not { Count: > 0 } groups)
        {
            Leave(isBought);
            return;
        }
        var group = groups.Find(group => group.Key == _chosen) ?? groups[0];
        if (_opened != group.Key) Shown.Open(group.First());
        _chosen = _opened = group.Key;
        ShowTabs();
        Page.Object.ActiveSelf = true;
        Page.Show(Shown.Packs, [.. group], player);
    }

    private void ShowTabs()
    {
        if (!IsOpened || _isLeaving) return;
        var player = PlayerContext.Local;
        var groups = Groups(player);
        // If the selected offer has ended, another one is selected.
        if (!groups.Exists(group => group.Key == _chosen)) Refresh();
        else _tabs.Show(groups, (tab, group) => tab.Show(
            group.Key, Shown.NameOf(group.First()), Shown.Packs.Packs.EndTimeOf(group.First(), player) - player.Rules.Now,
            NoteOf(group, player), Shown.PictureOf(group.First()),
            isNew: group.Any(pack => Shown.Packs.IsClaimable(pack, player)), isChosen: group.Key == _chosen));
    }

    /// <summary>Number of available packs, which a tab without a time limit shows.</summary>
    private string NoteOf(IEnumerable<PurchasePack> packs, PlayerContext player) =>
        UtilityGame.Format("sets_offered".Localize(), packs.Count(pack => Shown.Packs.RemainingOf(pack, player) != 0));

    private void Leave(bool isBought)
    {
        _isLeaving = true;
        // The offer ended before any page was shown.
        if (_opened is null) Page.Object.ActiveSelf = false;
        // Packs that have ended are no longer on sale, but most sold-out packs still are. This tells the two reasons apart.
        isBought |= Shown.Packs.Packs.OnSale(PlayerContext.Local).Any();
        PopupManager_uGUI.Instance.OpenToast((isBought ? "you_have_buy_all_pack" : "offer_is_over").Localize(), FarewellSeconds);
        After(Wait.RealSeconds(FarewellSeconds), Withdraw);
    }

    private static void SeeFlashSale()
    {
        if (DataAccountPlayer.PlayerFlashSale3 is { HadShown: false })
            Requests.AskQuietly<LogicCodeInBound>(OpCode.FLASH_SALE_3_POP_UP,
                answered: static answer => DataAccountPlayer.PlayerFlashSale3?.HadShown = answer.IsSuccess);
    }

    private static void SeeSets()
    {
        if (DataAccountPlayer.PlayerFullSetOffer is not { IsShown: false } sets) return;
        sets.IsShown = true;
        ShopSignals.OpenFullSetOffer.Post();
    }

    /// <param name="TabOf">Returns the number of a pack's tab. Packs with the same number share one.</param>
    private sealed record Offer(PurchaseFamily Packs, Func<PurchasePack, int> TabOf, Func<PurchasePack, string> NameOf)
    {
        /// <summary>Returns the icon of a pack's tab. By default, that of its rarest item.</summary>
        public Func<PurchasePack, Sprite?> PictureOf { get; init; } = static pack =>
            IconHelper.GetSpriteResource(pack.Rewards.MaxBy(thing => ItemHelper.GetRarityByResource(thing.Type, thing.Id)));

        /// <summary>Records that the player has seen the offer, so that it doesn't open automatically again.</summary>
        public Action See { get; init; } = static () => { };

        /// <summary>Called with the first pack of a tab when the player opens it.</summary>
        public Action<PurchasePack> Open { get; init; } = static _ => { };
    }
}

/// <summary>Content of an offer screen: the packs of the selected tab.</summary>
public abstract class OfferPage : SceneComponent
{
    internal abstract void Show(PurchaseFamily family, List<PurchasePack> packs, PlayerContext player);
}
