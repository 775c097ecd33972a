namespace Eightfold;

/// <summary>A purchase has brought enough VIP points for a gift. It is claimed by itself; one sees how far it is to the next.</summary>
public sealed class ModuleUIAccumulationPurchase : NewsPopup
{
    private const float SecondsToGrow = 0.5f;

    [FromTemplate] private Sprite Crown { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;
    [FromTemplate] private Text Next { get; set; } = null!;

    private static RewardTrack Track => Loaders.ShopAccumulateData.Get()!;

    /// <summary>Comes when nothing else is to be seen, and only if something was earned.</summary>
    public static void Celebrate()
    {
        if (VipRewardsPage.Waiting(Buyer.Player) > 0)
            PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.AccumulationPurchase, () => MainMenuCanvas.Open(MainMenuPanelType.AccumulationPurchase));
    }

    protected override void OnShow()
    {
        base.OnShow();
        var (buyer, points) = (Buyer.Player, Buyer.Player.Info.GetMoney(MoneyType.VipPoint));
        var reached = Track.Steps.FindAll(step => buyer.Shop.CanClaimAccumulation(step, points));
        Tell(TypeSoundSE.LevelUpAccount, Crown, "crown_grows", UtilityGame.Format("number_vip_points".Localize(), $"{points:N0}"), "");
        Rewards.GenerateRewards([.. reached.SelectMany(step => step.Rewards)], "×{0}");
        foreach (var step in reached) ShopHandler.ClaimAccumulation(step.Id, isSeen: true);
        ShowWay(points);
    }

    /// <summary>From the last gift to the next one.</summary>
    private void ShowWay(long points)
    {
        var index = Track.IndexOf(points);
        var (from, next) = (index < 0 ? 0 : Track.Steps[index].Required, Track.Steps.ElementAtOrDefault(index + 1));
        Progress.Jump(0);
        Next.Content = next is null ? "" : UtilityGame.Format("crown_to_go".Localize(), $"{next.Required - points:N0}");
        After(Wait.RealSeconds(SecondsToGrow), () => Progress.Fill = next is null ? 1 : (float)(points - from) / (next.Required - from));
    }
}
