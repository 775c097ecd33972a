namespace Eightfold;

/// <summary>Shows the elapsed training time and the rewards earned so far.</summary>
public sealed class TrainingProgress : SceneComponent
{
    private const float TickSeconds = 1;

    private long _shownSteps;

    /// <summary>Called each second.</summary>
    public Action? Ticked { get; set; }

    [FromTemplate] private Text ElapsedTimeText { get; set; } = null!;

    /// <summary>Maximum training time.</summary>
    [FromTemplate] private Text MaxTimeText { get; set; } = null!;
    [FromTemplate] private ProgressBar ProgressTraining { get; set; } = null!;

    /// <summary>Rewards earned so far.</summary>
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    private static PlayerTraining CurrentTraining => DataAccountPlayer.PlayerCampaign!.PlayerTraining;

    private static PlayerBasicInfo Player => DataAccountPlayer.Account.Info;

    public bool IsFull => Training.IsFull(CurrentTraining, Player, DataAccountPlayer.Rules);

    protected override void OnCreated() => AccountSignals.TrainingChanged.Listen(this, () =>
    {
        if (IsActive) Refresh();
    });

    protected override void OnActivated()
    {
        Every(TickSeconds, Tick);
        Refresh();
    }

    /// <summary>Updates everything, including the rewards.</summary>
    private void Refresh()
    {
        _shownSteps = -1;
        Tick();
    }

    private void Tick()
    {
        var seconds = Training.ElapsedSeconds(CurrentTraining, Player, DataAccountPlayer.Rules);
        var maxSeconds = Player.MaxTrainingSeconds(DataAccountPlayer.Rules);
        ElapsedTimeText.Content = $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";
        MaxTimeText.Content = IsFull ? $"<color={TextColors.Gold}>{"training_full".Localize()}</color>"
            : UtilityGame.Format("of_hours".Localize(), maxSeconds / 3600f);
        ProgressTraining.Fill = (float)seconds / maxSeconds;
        var steps = seconds / Training.RewardIntervalSeconds;
        // The client's clock may be a second ahead of the server's. Waits a second longer, so that the server surely has a reward.
        ClaimButton.Interactable = seconds > Training.RewardIntervalSeconds;
        if (steps != _shownSteps)
            ModuleShowRewards.ShowRewards(Training.GetRewards(CurrentTraining.StageId, CurrentTraining.HeroId, steps, Player, DataAccountPlayer.Rules));
        _shownSteps = steps;
        Ticked?.Invoke();
    }
}
