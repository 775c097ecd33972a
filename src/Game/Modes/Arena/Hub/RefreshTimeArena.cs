namespace Eightfold;

/// <summary>How long the season of the arena lasts.</summary>
public sealed class RefreshTimeArena : SeasonClock
{
    protected override GameEventType Event => GameEventType.ARENA;

    protected override string About => "arena_desc";

    protected override void Renew() => ArenaHandler.Renew();
}
