namespace Eightfold;

/// <summary>Popup with the player's VIP level and progress, and the benefits and rewards of each level.</summary>
public sealed class ModuleUiVipSystem : AnimatedPanel, IHubDestination
{
    private VipTrack _track = VipTrack.ByPurchases;

    /// <summary>Level whose benefits are shown, from 1 on.</summary>
    private int _shownLevel = 1;

    [FromTemplate] private SceneObject TrackTabs { get; set; } = null!;
    [FromTemplate] private Toggle PurchaseTrackToggle { get; set; } = null!;
    [FromTemplate] private Toggle AdTrackToggle { get; set; } = null!;
    [FromTemplate] private Image Crown { get; set; } = null!;
    [FromTemplate] private Text PlayerLevel { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;
    [FromTemplate] private Text Points { get; set; } = null!;

    /// <summary>Points missing for the next level.</summary>
    [FromTemplate] private Text MissingPoints { get; set; } = null!;

    /// <summary>Label of the button that shows or hides the crown.</summary>
    [FromTemplate] private Text VisibilityLabel { get; set; } = null!;

    [FromTemplate] private Button PreviousLevelButton { get; set; } = null!;
    [FromTemplate] private Button NextLevelButton { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Benefits { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private Button DailyButton { get; set; } = null!;

    private static PlayerBasicInfo Player => DataAccountPlayer.Account.Info;

    public static void Open(bool isByAds) => MainMenuCanvas.Open<ModuleUiVipSystem>(PanelType.VipSystem)?.SelectTab(isByAds);

    public void OnOpened(HubRequest request, object? data) => SelectTab(isByAds: request == HubRequest.OpenVipIAA);

    /// <summary>Shows the benefits of the previous level. Called by the template.</summary>
    public void ReadPrevious() => SelectLevel(_shownLevel - 1);

    /// <summary>Shows the benefits of the next level. Called by the template.</summary>
    public void ReadNext() => SelectLevel(_shownLevel + 1);

    public void Claim() => _track.Claim(_shownLevel);

    public void ClaimDaily() => VipHandler.ClaimDailyReward(_shownLevel);

    /// <summary>Shows or hides the player's VIP crown for other players.</summary>
    public void ChangeShown() => _track.SetShown(!_track.IsShown(Player));

    /// <summary>Opens the screen where the player gets more points. Called by the template.</summary>
    public void GetMore() => _track.GetMore();

    protected override void OnCreated()
    {
        PurchaseTrackToggle.Changed.Add(_ => ShowTrack());
        SignalBase.Listen(this, () => SelectLevel(_shownLevel), VipSignals.PurchaseVipLevelRewardClaimed, VipSignals.AdVipLevelRewardClaimed,
            VipSignals.PurchaseVipDailyRewardClaimed, VipSignals.AdVipPointsReceived, VipSignals.PurchaseVipLevelIncreased);
        SignalBase.Listen(this, () =>
        {
            Toasts.Show((_track.IsShown(Player) ? "success_show_vip" : "success_hide_vip").Localize());
            SelectLevel(_shownLevel);
        }, VipSignals.PurchaseVipVisibilityChanged, VipSignals.AdVipVisibilityChanged);
    }

    protected override void OnShow()
    {
        // The VIP track for ads is hidden until the player has reached its first level.
        TrackTabs.ActiveSelf = Player.VipIaaLevel > 0;
        if (Player.VipIaaLevel == 0) PurchaseTrackToggle.On = true;
        ShowTrack();
    }

    protected internal override void OnAccountReloaded() => SelectLevel(_shownLevel);

    private void SelectTab(bool isByAds) => (isByAds ? AdTrackToggle : PurchaseTrackToggle).On = true;

    private void ShowTrack()
    {
        _track = PurchaseTrackToggle.On ? VipTrack.ByPurchases : VipTrack.ByAds;
        Crown.Sprite = World.Assets.Sprite(_track.CrownSprite);
        // Selects the first level with a claimable reward, or else the player's own.
        var reachedLevel = _track.GetLevel(Player);
        SelectLevel(Enumerable.Range(1, reachedLevel).FirstOrDefault(level => _track.CanClaim(Player, level), reachedLevel));
    }

    private void SelectLevel(int level)
    {
        _shownLevel = Math.Clamp(level, 1, _track.MaxLevel);
        ShowProgress(_track.Levels.Get()!);
        ShowLevel(_track.Levels.Get()!);
    }

    private void ShowProgress(VipData levels)
    {
        var (reachedLevel, points) = (_track.GetLevel(Player), Player.GetMoney(_track.Currency));
        var required = levels.GetLevelConfig(reachedLevel + 1)?.RequiredPoints ?? points;
        PlayerLevel.Content = UtilityGame.Format("vip_level".Localize(), reachedLevel);
        Points.Content = $"{points.Format()} / {required.Format()}";
        Progress.Fill = required > 0 ? points / (float)required : 1;
        MissingPoints.Content = points < required ? UtilityGame.Format("to_reach_vip".Localize(), (required - points).Format(), reachedLevel + 1) : "";
        VisibilityLabel.Content = (_track.IsShown(Player) ? "hide_vip" : "show_vip").Localize();
    }

    private void ShowLevel(VipData levels)
    {
        PreviousLevelButton.Object.ActiveSelf = _shownLevel > 1;
        NextLevelButton.Object.ActiveSelf = _shownLevel < _track.MaxLevel;
        Title.Content = UtilityGame.Format("vip_benefit".Localize(), _shownLevel);
        Benefits.Content = VipBenefits.Describe(levels, _shownLevel);
        Rewards.ShowRewards(levels.GetRewards(_shownLevel)?.OneTime, "×{0}", _track.IsClaimed(Player, _shownLevel));
        ClaimButton.Interactable = _track.CanClaim(Player, _shownLevel);
        DailyButton.Object.ActiveSelf = _track == VipTrack.ByPurchases && _shownLevel == Player.VipLevel && levels.GetRewards(_shownLevel)?.Daily.Count > 0;
        DailyButton.Interactable = Player.CanClaimVipIAPDailyReward(_shownLevel);
    }
}
