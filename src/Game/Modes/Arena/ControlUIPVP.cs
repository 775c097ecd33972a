namespace Eightfold;

/// <summary>
/// HUD of a duel: the countdown before the fight, the remaining health of both teams, and messages. If time runs out,
/// the team with the larger fraction of its health left wins.
/// </summary>
public sealed class ControlUIPVP : ControlUIModeBase
{
    private const int FinalCountdownSeconds = 10;

    private (int Own, int Other) _shownHealthPercent = (-1, -1);
    private int _shownCountdown = -1;

    /// <summary>Compares the health of both teams: the fill is the fraction that belongs to the player's team.</summary>
    [FromTemplate] private ProgressBar HealthBalance { get; set; } = null!;

    [FromTemplate] private Text OwnHealthText { get; set; } = null!;

    [FromTemplate] private Text OpponentHealthText { get; set; } = null!;

    /// <summary>Countdown before the fight, and messages such as "time's up".</summary>
    [FromTemplate] private Text Announcement { get; set; } = null!;

    private static ManagerPVPMode Duel => (ManagerPVPMode)Battle;

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        ShowHealth();
        if (Duel.SecondsToStart != _shownCountdown) ShowCountdown(_shownCountdown = Duel.SecondsToStart);
    }

    protected override void OnNewSecond(int second)
    {
        TimeText.Color = second <= FinalCountdownSeconds ? TextColors.Bad : TextColors.Primary;
        if (second == 0) ShowMessage("duel_time_up".Localize());
    }

    private void ShowHealth()
    {
        var (own, other) = (ManagerPVPMode.GetHealthFraction(Duel.PlayerTeam), ManagerPVPMode.GetHealthFraction(Duel.OpponentTeam));
        var shown = ((int)MathF.Ceiling(own * 100), (int)MathF.Ceiling(other * 100));
        if (shown == _shownHealthPercent) return;
        _shownHealthPercent = shown;
        HealthBalance.Fill = own + other > 0 ? own / (own + other) : 0.5f;
        (OwnHealthText.Content, OpponentHealthText.Content) = ($"{_shownHealthPercent.Own}%", $"{_shownHealthPercent.Other}%");
        OwnHealthText.Color = own >= other ? TextColors.Gold : TextColors.Primary;
        OpponentHealthText.Color = other > own ? TextColors.Gold : TextColors.Primary;
    }

    /// <param name="seconds">0 shows the start message, a negative number hides the countdown.</param>
    private void ShowCountdown(int seconds)
    {
        if (seconds < 0) Announcement.Object.ActiveSelf = false;
        else ShowMessage(seconds > 0 ? $"{seconds}" : "duel_begins".Localize());
    }

    /// <summary>Shows a large message in the middle of the screen.</summary>
    private void ShowMessage(string message)
    {
        Announcement.Object.ActiveSelf = true;
        Announcement.Content = message;
        Announcement.Transform.ScaleTo(new System.Numerics.Vector3(1), 0.25f).From(new System.Numerics.Vector3(2.4f));
    }
}
