namespace Eightfold;

/// <summary>Screen for a special offer, with a tab for each pack or group of packs. It closes when everything is bought or has ended.</summary>
public sealed class ModuleUIOfferScreen : UnanimatedPanel
{
    private const float CloseDelaySeconds = 2;

    private static readonly Dictionary<PanelType, Offer> Offers = new()
    {
        [PanelType.SpecialOffer] = new(PackFamily.SpecialOffers, pack => pack.Id, pack => pack.GetName())
        {
            OnTabOpened = pack => AnalyticsEvents.ButtonClick.LogEvent("limit_offer", pack.NameKey, pack.Id)
        },
        [PanelType.FlashSale3] = new(PackFamily.GroupedFlashSales, pack => pack.GroupId, pack => $"flash_group_{pack.GroupId}".Localize())
        {
            MarkSeen = MarkFlashSaleSeen, OnTabOpened = pack => AnalyticsEvents.ViewFlashSale.LogEvent(pack.GroupId)
        },
        [PanelType.StarterPack2] = new(PackFamily.SelectableStarterPacks, _ => 0, _ => "starter_packs_2".Localize())
        {
            MarkSeen = () => DataAccountPlayer.PlayerStarterPack2?.IsSeen = true
        },
        [PanelType.FullSetOffer] = new(PackFamily.FullSets, pack => pack.HeroId, pack => HeroProfile.Of(pack.HeroId).GetLocalizedName())
        {
            IconOf = pack => HeroProfile.Of(pack.HeroId).SquareIcon, MarkSeen = MarkFullSetsSeen,
        },
        [PanelType.HeroWeaponOffer] = new(PackFamily.HeroWeapons, pack => pack.HeroId, pack => HeroProfile.Of(pack.HeroId).GetLocalizedName())
        {
            IconOf = pack => HeroProfile.Of(pack.HeroId).SquareIcon, MarkSeen = () => DataAccountPlayer.PlayerHeroWeaponOffer?.IsPopupPending = false,
        },
    };

    private CellList<SaleTab> _tabs = null!;
    private int? _selectedTab;
    private int? _shownTab;
    private bool _isClosing;

    [FromTemplate] private Template TabTemplate { get; set; } = null!;
    [FromTemplate] private Transform Tabs { get; set; } = null!;
    [FromTemplate] private OfferPage Page { get; set; } = null!;

    private Offer CurrentOffer => Offers[WindowType];

    /// <summary>Opens the screen with the tab of a pack.</summary>
    internal static void Open(PanelType offer, PurchasePack pack)
    {
        if (MainMenuCanvas.Open<ModuleUIOfferScreen>(offer) is { } screen) screen.SelectTab(Offers[offer].TabOf(pack));
    }

    protected override void OnCreated()
    {
        _tabs = new CellList<SaleTab>(TabTemplate, Tabs, onCreated: tab => tab.Selected = SelectTab);
        ShopSignals.Changed.Listen(this, () => Refresh());
        ShopSignals.Bought.Listen(this, _ => Refresh(isBought: true));
    }

    protected override void OnActivated() => Every(1, ShowTabs);

    protected override void OnShow()
    {
        (_selectedTab, _shownTab, _isClosing) = (IsReturning ? _selectedTab : null, null, false);
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        CurrentOffer.MarkSeen();
        PlayerLocalData.Instance.MarkOfferSeen(WindowType);
        Refresh();
    }

    protected internal override void OnAccountReloaded() => Refresh();

    /// <summary>Groups the packs by their tabs. Sold-out groups and ended offers have no tab.</summary>
    private List<IGrouping<int, PurchasePack>> Groups(PlayerContext player) =>
        [.. CurrentOffer.Family.Packs.OnSale(player).GroupBy(CurrentOffer.TabOf).Where(group =>
            group.Any(pack => CurrentOffer.Family.RemainingPurchasesOf(pack, player) != 0))];

    private void SelectTab(int tab)
    {
        _selectedTab = tab;
        Refresh();
    }

    /// <param name="isBought">Whether the player has just bought a pack, which may have been the last one.</param>
    private void Refresh(bool isBought = false)
    {
        if (!IsOpened || _isClosing) return;
        var player = PlayerContext.Local;
        if (Groups(player) is not { Count: > 0 } groups)
        {
            CloseWithMessage(isBought);
            return;
        }
        var group = groups.Find(group => group.Key == _selectedTab) ?? groups[0];
        if (_shownTab != group.Key) CurrentOffer.OnTabOpened(group.First());
        _selectedTab = _shownTab = group.Key;
        ShowTabs();
        Page.Object.ActiveSelf = true;
        Page.Show(CurrentOffer.Family, [.. group], player);
    }

    private void ShowTabs()
    {
        if (!IsOpened || _isClosing) return;
        var player = PlayerContext.Local;
        var groups = Groups(player);
        // If the selected offer has ended, another one is selected.
        if (!groups.Exists(group => group.Key == _selectedTab)) Refresh();
        else _tabs.Show(groups, (tab, group) => tab.Show(
            group.Key, CurrentOffer.NameOf(group.First()), CurrentOffer.Family.Packs.EndTimeOf(group.First(), player) - player.Rules.Now,
            NoteOf(group, player), CurrentOffer.IconOf(group.First()),
            isNew: group.Any(pack => CurrentOffer.Family.IsClaimable(pack, player)), isSelected: group.Key == _selectedTab));
    }

    /// <summary>Number of available packs, which a tab without a time limit shows.</summary>
    private string NoteOf(IEnumerable<PurchasePack> packs, PlayerContext player) =>
        UtilityGame.Format("sets_offered".Localize(), packs.Count(pack => CurrentOffer.Family.RemainingPurchasesOf(pack, player) != 0));

    private void CloseWithMessage(bool isBought)
    {
        _isClosing = true;
        // The offer ended before any page was shown.
        if (_shownTab is null) Page.Object.ActiveSelf = false;
        // Ended packs are no longer on sale, but most sold-out packs still are. So if any are left, the player has bought everything.
        isBought |= CurrentOffer.Family.Packs.OnSale(PlayerContext.Local).Any();
        PopupManager.Instance.OpenToast((isBought ? "you_have_buy_all_pack" : "offer_is_over").Localize(), CloseDelaySeconds);
        After(Wait.RealSeconds(CloseDelaySeconds), CloseThis);
    }

    private static void MarkFlashSaleSeen()
    {
        if (DataAccountPlayer.PlayerFlashSale3 is { IsSeen: false })
            Requests.AskInBackground<LogicCodeInBound>(OpCode.FLASH_SALE_3_POP_UP,
                onResponse: static answer => DataAccountPlayer.PlayerFlashSale3?.IsSeen = answer.IsSuccess);
    }

    private static void MarkFullSetsSeen()
    {
        if (DataAccountPlayer.PlayerFullSetOffer is not { IsSeen: false } sets) return;
        sets.IsSeen = true;
        ShopSignals.FullSetOfferChanged.Post();
    }

    /// <param name="TabOf">Returns the number of a pack's tab. Packs with the same number share one.</param>
    private sealed record Offer(PackFamily Family, Func<PurchasePack, int> TabOf, Func<PurchasePack, string> NameOf)
    {
        /// <summary>Returns the icon of a pack's tab. By default, that of its rarest item.</summary>
        public Func<PurchasePack, Sprite?> IconOf { get; init; } = static pack =>
            IconHelper.GetIcon(pack.Rewards.MaxBy(item => ItemHelper.GetRarity(item.Type, item.Id)));

        /// <summary>Records that the player has seen the offer, so that it doesn't open automatically again.</summary>
        public Action MarkSeen { get; init; } = static () => { };

        /// <summary>Called with the first pack of a tab when the player opens it.</summary>
        public Action<PurchasePack> OnTabOpened { get; init; } = static _ => { };
    }
}

/// <summary>Content of an offer screen: the packs of the selected tab.</summary>
public abstract class OfferPage : SceneComponent
{
    internal abstract void Show(PackFamily family, List<PurchasePack> packs, PlayerContext player);
}
