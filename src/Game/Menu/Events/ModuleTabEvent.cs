namespace Eightfold;

/// <summary>The page of any event: all that its template is put together from shows how the player stands.</summary>
public sealed class ModuleTabEvent : SceneComponent
{
    private readonly List<EventBlock> _blocks = [];
    private LiveEvent? _live;

    /// <summary>What is seen behind it, over the whole window.</summary>
    public Template Sky { get; set; } = World.Assets.Template("ui/events/skies/evening")!;

    internal void Show(LiveEvent live)
    {
        if (live.Now is not { } now || live.Standing is not { } standing) return;
        if (_live != live) (_live = live).Claimed.Listen(this, LetFly);
        foreach (var block in _blocks) block.Show(live, standing, now);
    }

    /// <summary>A second has passed.</summary>
    internal void Tick(LiveEvent live)
    {
        if (live.Now is not { } now || live.Standing is not { } standing) return;
        foreach (var block in _blocks)
            if (block.IsTimed) block.Show(live, standing, now);
    }

    protected override void OnCreated() => Object.GetAllInChildren(_blocks, includeInactive: true);

    private void LetFly(int step)
    {
        if (IsActive && _blocks.Select(block => block.GiftOf(step)).FirstOrDefault(static gift => gift != null).OrNull() is { } claimed)
            GiftFlight.Launch(claimed);
    }
}

/// <summary>Something that the pages of events are put together from.</summary>
public abstract class EventBlock : SceneComponent
{
    /// <summary>It changes by itself, every second.</summary>
    public virtual bool IsTimed => false;

    /// <summary>Where the gift of a step is seen; null where it isn't.</summary>
    internal virtual ModuleShowRewards? GiftOf(int step) => null;

    private protected static ModuleShowRewards? GiftIn<T>(CellList<T> cells, int step) where T : SceneComponent, IGiftCell =>
        cells.Cells.FirstOrDefault(cell => cell.IsActive && cell.Step == step).OrNull()?.Gift;

    /// <summary>Called when the page opens, and again with everything that changes.</summary>
    internal abstract void Show(LiveEvent live, object standing, EventContext now);
}

/// <summary>Shows what one step of an event gives.</summary>
internal interface IGiftCell
{
    int Step { get; }

    ModuleShowRewards Gift { get; }
}
