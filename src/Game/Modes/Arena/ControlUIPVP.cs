namespace Eightfold;

/// <summary>
/// HUD of a duel: the remaining health of both teams, which decides when time runs out, the countdown before the fight
/// and the message at its end.
/// </summary>
public sealed class ControlUIPVP : ControlUIModeBase
{
    private const int Late = 10;

    private (int Own, int Other) _shown = (-1, -1);
    private int _count = -1;

    /// <summary>The player's fraction of both teams' health, from the left.</summary>
    [FromTemplate] private ProgressBar Share { get; set; } = null!;

    [FromTemplate] private Text UserHealthPercentText { get; set; } = null!;

    [FromTemplate] private Text AiHealthPercentText { get; set; } = null!;

    [FromTemplate] private Text RestTimeStarting { get; set; } = null!;

    private static ManagerPVPMode Duel => (ManagerPVPMode)Battle;

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        ShowShares();
        if (Duel.SecondsToStart != _count) ShowCount(_count = Duel.SecondsToStart);
    }

    protected override void OnNewSecond(int second)
    {
        TxtTime.Color = second <= Late ? Ink.Bad : Ink.Bright;
        if (second == 0) Call("duel_time_up".Localize());
    }

    private void ShowShares()
    {
        var (own, other) = (ManagerPVPMode.GetHealth(Duel.UserInGame), ManagerPVPMode.GetHealth(Duel.UserAIInGame));
        var shown = ((int)MathF.Ceiling(own * 100), (int)MathF.Ceiling(other * 100));
        if (shown == _shown) return;
        _shown = shown;
        Share.Fill = own + other > 0 ? own / (own + other) : 0.5f;
        (UserHealthPercentText.Content, AiHealthPercentText.Content) = ($"{_shown.Own}%", $"{_shown.Other}%");
        (UserHealthPercentText.Color, AiHealthPercentText.Color) = (own >= other ? Ink.Gold : Ink.Bright, other > own ? Ink.Gold : Ink.Bright);
    }

    /// <param name="seconds">0 shows the start message, a negative number hides the countdown.</param>
    private void ShowCount(int seconds)
    {
        if (seconds < 0) RestTimeStarting.Object.ActiveSelf = false;
        else Call(seconds > 0 ? $"{seconds}" : "duel_begins".Localize());
    }

    /// <summary>Shows a large message in the middle of the screen.</summary>
    private void Call(string word)
    {
        RestTimeStarting.Object.ActiveSelf = true;
        RestTimeStarting.Content = word;
        RestTimeStarting.Transform.ScaleTo(new System.Numerics.Vector3(1), 0.25f).From(new System.Numerics.Vector3(2.4f));
    }
}
