namespace Eightfold;

/// <summary>
/// Chest screen. Weapons, gear and runes have two chests each, for common and for golden keys. The heroes on the
/// player's wish list stand behind the weapon chests. Some heroes have a chest of their own for a limited time, which
/// only contains their weapons.
/// </summary>
public sealed class ModuleUIGacha : UnanimatedPanel
{
    private const float WishListDelaySeconds = 1;

    private GachaTab _tab = GachaTab.GACHA_WEAPON;
    private bool _showsCommonChest;

    /// <summary>Tabs, filled by the template.</summary>
    public Dictionary<GachaTab, ChestTab> ButtonTab { get; } = [];

    [FromTemplate] private ChestView Chest { get; set; } = null!;

    /// <summary>Second chest of the tab, for the other kind of key; hidden if there is none.</summary>
    [FromTemplate] private SceneObject OtherChestArea { get; set; } = null!;

    [FromTemplate] private ChestView OtherChest { get; set; } = null!;

    [FromTemplate] private Text OtherName { get; set; } = null!;
    [FromTemplate] private SceneObject OtherFreeDrawBadge { get; set; } = null!;
    [FromTemplate] private UiHeroFigure FeaturedHero { get; set; } = null!;

    /// <summary>Best weapons of the hero whose chest is shown.</summary>
    [FromTemplate] private Image[] FeaturedWeapons { get; set; } = [];

    [FromTemplate] private SceneObject RaisedChancesNote { get; set; } = null!;
    [FromTemplate] private UiHeroFigure[] WishListHeroes { get; set; } = [];
    [FromTemplate] private SceneObject WishListArea { get; set; } = null!;
    [FromTemplate] private Image[] WishListPortraits { get; set; } = [];
    [FromTemplate] private DrawMilestoneTrack Track { get; set; } = null!;
    [FromTemplate] private DrawButton SingleDraw { get; set; } = null!;
    [FromTemplate] private DrawButton MultiDraw { get; set; } = null!;

    private ShopChest CurrentChest => ButtonTab[_tab].ChestFor(_showsCommonChest);

    public void ClickFirstTab() => ClickTab(GachaTab.GACHA_WEAPON);

    public void ClickTab(GachaTab tab)
    {
        if (ButtonTab.TryGetValue(tab, out var button)) button.Toggle.On = true;
    }

    /// <summary>Switches to the other chest of the tab. Called by the template.</summary>
    public void ChangeChest()
    {
        _showsCommonChest = !_showsCommonChest;
        Refresh();
    }

    public void OnClickBtnWishList() => MainMenuCanvas.Open<ModuleUIWishList>(PanelType.WishListScreen);

    public void ShowChances() => MainMenuCanvas.Open<ModuleUIGachaRate>(PanelType.ChestChances)?.Init(CurrentChest, ChestHandler.HasRaisedChances);

    protected override void OnCreated()
    {
        foreach (var (tab, button) in ButtonTab) button.Toggle.WhenTurnedOn(() => OpenTab(tab));
        SingleDraw.Price.Clicked.Add(_ => Draw(isSingle: true));
        MultiDraw.Price.Clicked.Add(_ => Draw(isSingle: false));
        SignalBase.Listen(this, Refresh, ShopSignals.Changed, ShopSignals.WishListSaved);
    }

    protected override void OnFirstFrame() => After(Wait.Seconds(WishListDelaySeconds), () =>
    {
        // Opens the wish list if it is empty, unless the player has opened another window.
        if (MainMenuCanvas.Instance?.Panels.CurrentPanel == WindowType && PlayerContext.Local.Shop.WishListHeroes.Count == 0)
            OnClickBtnWishList();
    });

    protected override void OnActivated() => Every(1, Refresh);

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Gacha);
        ChestBadge.MarkSeen();
        OpenTab(_tab);
    }

    protected override void OnHide() => ChestBadge.MarkSeen();

    protected internal override void OnAccountReloaded() => Refresh();

    private void OpenTab(GachaTab tab)
    {
        _tab = tab;
        foreach (var button in ButtonTab.Values) button.Scenery!.ActiveSelf = button.Scenery == ButtonTab[tab].Scenery;
        if (ButtonTab[tab].FeaturedHeroId is >= 0 and var heroId)
        {
            FeaturedHero.Show(heroId);
            for (var i = 0; i < FeaturedWeapons.Length; i++)
                FeaturedWeapons[i].Sprite = World.Assets.Sprite($"equipment/weapon_{heroId}_{(int)RarityType.Ultimate - i}")!.Enlarged(2);
        }
        Refresh();
        // Rewards for the number of draws are claimed automatically.
        if (PlayerContext.Local is var player && player.Shop.ChestsWithClaimableRewards.ContainsKey(ButtonTab[tab].GoldenChestId)
            && DrawRewardTrack.IsOpenTo(player))
            ChestHandler.ClaimDrawRewards(ButtonTab[tab].GoldenChestId);
    }

    private void Draw(bool isSingle)
    {
        var chest = CurrentChest;
        ChestHandler.Open(chest, isSingle, (reward, price) => ModuleUIDrawResult.Open(chest, isSingle, reward, price));
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var (player, chest, other) = (PlayerContext.Local, CurrentChest, ButtonTab[_tab].ChestFor(!_showsCommonChest));
        foreach (var button in ButtonTab.Values) button.Show(player);
        if (chest.SecondsLeft(player) == 0)
        {
            ClickFirstTab();
            return;
        }
        Chest.Show(chest.IsPremium);
        OtherChestArea.ActiveSelf = other != chest;
        OtherChest.Show(other.IsPremium);
        OtherName.Content = (other.IsPremium ? "chest_golden" : "chest_common").Localize();
        OtherFreeDrawBadge.ActiveSelf = other.IsFreeOrForAd(player);
        RaisedChancesNote.ActiveSelf = ChestHandler.HasRaisedChances;
        SingleDraw.Show(chest, isSingle: true, player, isGold: false);
        MultiDraw.Show(chest, isSingle: false, player, isGold: !chest.IsFree(player));
        Track.Show(chest, player);
        ShowWishList(player.Shop.WishListHeroes);
    }

    private void ShowWishList(List<int> chosenHeroIds)
    {
        WishListArea.ActiveSelf = CurrentChest.IsAffectedByWishList;
        for (var i = 0; i < WishListHeroes.Length; i++)
        {
            var heroId = i < chosenHeroIds.Count ? chosenHeroIds[i] : i;
            WishListHeroes[i].Show(heroId);
            WishListPortraits[i].Sprite = i < chosenHeroIds.Count ? HeroProfile.Of(heroId).SquareIcon : World.Assets.Sprite("common/slot_locked");
        }
    }
}
