namespace Eightfold;

/// <summary>
/// Chest screen. Weapons, gear and runes have two chests each, for common and for golden keys. The heroes on the
/// player's wish list stand behind the weapon chests. Some heroes have a chest of their own for a limited time, which
/// only contains their weapons.
/// </summary>
public sealed class ModuleUIGacha : ModuleNonAnimatorPanel
{
    private const float UntilWished = 1;

    private GachaTab _tab = GachaTab.GACHA_WEAPON;
    private bool _isCommon;

    public Dictionary<GachaTab, ChestTab> ButtonTab { get; } = [];

    [FromTemplate] private ChestFigure Chest { get; set; } = null!;

    /// <summary>Second chest of the tab, for the other kind of key; hidden if there is none.</summary>
    [FromTemplate] private SceneObject Waiting { get; set; } = null!;

    [FromTemplate] private ChestFigure Other { get; set; } = null!;

    [FromTemplate] private Text OtherName { get; set; } = null!;
    [FromTemplate] private SceneObject OtherGift { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Caller { get; set; } = null!;

    /// <summary>Best weapons of the hero whose chest is shown.</summary>
    [FromTemplate] private Image[] CallerWeapons { get; set; } = [];

    [FromTemplate] private SceneObject Luck { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer[] Heroes { get; set; } = [];
    [FromTemplate] private SceneObject Wishes { get; set; } = null!;
    [FromTemplate] private Image[] Faces { get; set; } = [];
    [FromTemplate] private ChestTrack Track { get; set; } = null!;
    [FromTemplate] private DrawButton Single { get; set; } = null!;
    [FromTemplate] private DrawButton Multi { get; set; } = null!;

    private ShopGachaPack Shown => ButtonTab[_tab].ChestFor(_isCommon);

    public void ClickFirstTab() => ClickTab(GachaTab.GACHA_WEAPON);

    public void ClickTab(GachaTab tab)
    {
        if (ButtonTab.TryGetValue(tab, out var button)) button.Toggle.On = true;
    }

    /// <summary>Switches to the other chest of the tab. Called by the template.</summary>
    public void ChangeChest()
    {
        _isCommon = !_isCommon;
        Refresh();
    }

    public void OnClickBtnWishList() => MainMenuCanvas.Open<ModuleUIWishList>(MainMenuPanelType.WishListScreen);

    public void ShowChances() => MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.Init(Shown, ChestHandler.IsLuckBetter);

    protected override void OnCreated()
    {
        foreach (var (tab, button) in ButtonTab) button.Toggle.WhenTurnedOn(() => OpenTab(tab));
        Single.Price.Clicked.Add(_ => Draw(isSingle: true));
        Multi.Price.Clicked.Add(_ => Draw(isSingle: false));
        AnySignal.Listen(this, Refresh, ShopSignals.Changed, ShopSignals.WishListSuccess, AccountSignals.GetDataPlayer);
    }

    protected override void OnFirstFrame() => After(Wait.Seconds(UntilWished), () =>
    {
        // Opens the wish list if it is empty, unless the player has opened another window.
        if (MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow == WindowType
            && PlayerContext.Local.Shop.WishListWeaponHeroes.Count == 0) OnClickBtnWishList();
    });

    protected override void OnActivated() => Every(1, Refresh);

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Gacha);
        ChestNews.Look();
        OpenTab(_tab);
    }

    protected override void OnHide() => ChestNews.Look();

    private void OpenTab(GachaTab tab)
    {
        _tab = tab;
        foreach (var button in ButtonTab.Values) button.Scenery!.ActiveSelf = button.Scenery == ButtonTab[tab].Scenery;
        if (ButtonTab[tab].Caller is >= 0 and var caller)
        {
            Caller.Show(caller);
            for (var i = 0; i < CallerWeapons.Length; i++)
                CallerWeapons[i].Sprite = World.Assets.Sprite($"equipment/weapon_{caller}_{(int)RarityType.Ultimate - i}")!.Enlarged(2);
        }
        Refresh();
        // Rewards for the number of draws are claimed automatically.
        if (PlayerContext.Local is var player && player.Shop.GachaProgressClaimable.ContainsKey(ButtonTab[tab].Golden) && GachaProgressDetail.IsOpenTo(player))
            ChestHandler.ClaimProgress(ButtonTab[tab].Golden);
    }

    private void Draw(bool isSingle)
    {
        var chest = Shown;
        ChestHandler.Open(chest, isSingle, (reward, price) => ModuleUIGachaScreen.Open(chest, isSingle, reward, price));
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var (player, chest, other) = (PlayerContext.Local, Shown, ButtonTab[_tab].ChestFor(!_isCommon));
        foreach (var button in ButtonTab.Values) button.Show(player);
        if (chest.SecondsLeft(player) == 0)
        {
            ClickFirstTab();
            return;
        }
        Chest.Show(chest.IsPremium);
        Waiting.ActiveSelf = other != chest;
        Other.Show(other.IsPremium);
        OtherName.Content = (other.IsPremium ? "chest_golden" : "chest_common").Localize();
        OtherGift.ActiveSelf = other.IsFreeOrForVideo(player);
        Luck.ActiveSelf = ChestHandler.IsLuckBetter;
        Single.Show(chest, isSingle: true, player, isGold: false);
        Multi.Show(chest, isSingle: false, player, isGold: !chest.IsFree(player));
        Track.Show(chest, player);
        ShowWishes(player.Shop.WishListWeaponHeroes);
    }

    private void ShowWishes(List<int> wishes)
    {
        Wishes.ActiveSelf = Shown.IsEffectByWishList;
        for (var i = 0; i < Heroes.Length; i++)
        {
            var hero = i < wishes.Count ? wishes[i] : i;
            Heroes[i].Show(hero);
            Faces[i].Sprite = i < wishes.Count ? HeroBannerInfo.Of(hero).IconSquare : World.Assets.Sprite("common/slot_locked");
        }
    }
}
