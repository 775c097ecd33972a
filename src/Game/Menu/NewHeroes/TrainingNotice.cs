namespace Eightfold;

/// <summary>Notice on the campaign map: which hero gains more experience there, and for how long.</summary>
public sealed class TrainingNotice : SceneComponent
{
    [FromTemplate] private SceneObject Notice { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Text Message { get; set; } = null!;
    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    protected override void OnActivated()
    {
        var training = NewHeroBonus.GetActive(PlayerContext.Local);
        Notice.ActiveSelf = training is not null;
        if (training is null) return;
        var hero = HeroProfile.Of(training.HeroId);
        Portrait.Sprite = hero.SquareIcon;
        Message.Content = UtilityGame.Format("hero_training_notice".Localize(), hero.GetLocalizedName(), training.ExpMultiplier);
        ShowTime();
        Every(1, ShowTime);
    }

    /// <summary>Updates the countdown. When the bonus ends, the campaign map closes, unless another window covers it.</summary>
    private void ShowTime()
    {
        var secondsLeft = DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.EVENT_RUDEVAV_TRAINING)!.EndTime - GameManager.GetCurrentTime();
        TimeLeft.Content = TimeHelper.FormatTime(Math.Max(0, secondsLeft));
        TimeLeft.Color = secondsLeft < TimeHelper.SecondsInDay ? TextColors.Bad : TextColors.Good;
        if (secondsLeft > 0 || !Notice.ActiveSelf) return;
        Notice.ActiveSelf = false;
        if (Object.GetInParents<ModuleUICampaign>() is { } map && MainMenuCanvas.Instance?.Panels.CurrentPanel == map.WindowType) map.Close();
    }
}
