namespace Eightfold;

/// <summary>Countdown to the end of the arena season.</summary>
public sealed class RefreshTimeArena : SeasonClock
{
    protected override GameEventType Event => GameEventType.ARENA;

    protected override string About => "arena_desc";

    protected override void Renew() => ArenaHandler.Renew();
}
