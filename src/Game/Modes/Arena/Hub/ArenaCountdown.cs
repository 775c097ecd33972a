namespace Eightfold;

/// <summary>Countdown to the end of the arena season.</summary>
public sealed class ArenaCountdown : SeasonCountdown
{
    protected override GameEventType Event => GameEventType.ARENA;

    protected override string DescriptionKey => "arena_desc";

    protected override void Reload() => ArenaHandler.Reload();
}
