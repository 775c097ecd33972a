namespace Eightfold;

/// <summary>Popup with the player's VIP level and progress, and the benefits and rewards of each level.</summary>
public sealed class ModuleUiVipSystem : AnimatorUGUIPanel, IReturnedTo
{
    private VipLadder _ladder = VipLadder.ByPurchases;

    /// <summary>Level whose benefits are shown, from 1 on.</summary>
    private int _level = 1;

    [FromTemplate] private SceneObject Ladders { get; set; } = null!;
    [FromTemplate] private Toggle ByPurchases { get; set; } = null!;
    [FromTemplate] private Toggle ByAdverts { get; set; } = null!;
    [FromTemplate] private Image Crown { get; set; } = null!;
    [FromTemplate] private Text PlayerLevel { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;
    [FromTemplate] private Text Points { get; set; } = null!;
    [FromTemplate] private Text Remaining { get; set; } = null!;
    [FromTemplate] private Text ShowLabel { get; set; } = null!;
    [FromTemplate] private Button Previous { get; set; } = null!;
    [FromTemplate] private Button Next { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Benefits { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private Button DailyButton { get; set; } = null!;

    private static PlayerBasicInfo Player => DataAccountPlayer.Own.Info;

    public static void Open(bool byAdverts) => MainMenuCanvas.Open<ModuleUiVipSystem>(MainMenuPanelType.VipSystem)?.Choose(byAdverts);

    public void ReturnTo(TypeEventScene request, object? data) => Choose(byAdverts: request == TypeEventScene.OpenVipIAA);

    public void ReadPrevious() => Read(_level - 1);

    public void ReadNext() => Read(_level + 1);

    public void Claim() => _ladder.Claim(_level);

    public void ClaimDaily() => VipHandler.VipIAPClaimDailyReward(_level);

    /// <summary>Shows or hides the player's VIP crown for other players.</summary>
    public void ChangeShown() => _ladder.Show(!_ladder.IsShown(Player));

    public void GetMore() => _ladder.More();

    protected override void OnCreated()
    {
        ByPurchases.Changed.Add(_ => Climb());
        AnySignal.Listen(this, () => Read(_level), VipSignals.VipClaimFirstRewardSuccess, VipSignals.VipIaaClaimFirstRewardSuccess,
            VipSignals.VipIapClaimDailyRewardSuccess, VipSignals.UpdateVipIaaPoint, VipSignals.VipIncreaseLevel);
        AnySignal.Listen(this, () =>
        {
            AndroidUtils.ShowToast((_ladder.IsShown(Player) ? "success_show_vip" : "success_hide_vip").Localize());
            Read(_level);
        }, VipSignals.VipChangeShowStatusSuccess, VipSignals.VipIaaChangeShowStatusSuccess);
    }

    protected override void OnShow()
    {
        // The VIP track for ads is hidden until the player has reached its first level.
        Ladders.ActiveSelf = Player.VipIaaLevel > 0;
        if (Player.VipIaaLevel == 0) ByPurchases.On = true;
        Climb();
    }

    private void Choose(bool byAdverts) => (byAdverts ? ByAdverts : ByPurchases).On = true;

    private void Climb()
    {
        _ladder = ByPurchases.On ? VipLadder.ByPurchases : VipLadder.ByAdverts;
        Crown.Sprite = World.Assets.Sprite(_ladder.Crown);
        // Selects the first level with a claimable reward, or else the player's own.
        var reached = _ladder.Level(Player);
        Read(Enumerable.Range(1, reached).FirstOrDefault(level => _ladder.CanClaim(Player, level), reached));
    }

    private void Read(int level)
    {
        _level = Math.Clamp(level, 1, _ladder.Highest);
        ShowProgress(_ladder.Levels.Get()!);
        ShowLevel(_ladder.Levels.Get()!);
    }

    private void ShowProgress(VipData levels)
    {
        var (reached, points) = (_ladder.Level(Player), Player.GetMoney(_ladder.Points));
        var required = levels.GetVipConfigData(reached + 1)?.VipPointRequired ?? points;
        PlayerLevel.Content = UtilityGame.Format("vip_level".Localize(), reached);
        Points.Content = $"{points.Format()} / {required.Format()}";
        Progress.Fill = required > 0 ? points / (float)required : 1;
        Remaining.Content = points < required ? UtilityGame.Format("to_reach_vip".Localize(), (required - points).Format(), reached + 1) : "";
        ShowLabel.Content = (_ladder.IsShown(Player) ? "hide_vip" : "show_vip").Localize();
    }

    private void ShowLevel(VipData levels)
    {
        Previous.Object.ActiveSelf = _level > 1;
        Next.Object.ActiveSelf = _level < _ladder.Highest;
        Title.Content = UtilityGame.Format("vip_benefit".Localize(), _level);
        Benefits.Content = VipBenefits.Of(levels, _level);
        Rewards.GenerateRewards(levels.GetRewards(_level)?.FirstTime, "×{0}", _ladder.IsClaimed(Player, _level));
        ClaimButton.Interactable = _ladder.CanClaim(Player, _level);
        DailyButton.Object.ActiveSelf = _ladder == VipLadder.ByPurchases && _level == Player.VipLevel && levels.GetRewards(_level)?.Daily.Count > 0;
        DailyButton.Interactable = Player.CanClaimVipIAPDailyReward(_level);
    }
}
