namespace Eightfold;

/// <summary>Page of a live event. It consists of blocks that show the player's progress.</summary>
public sealed class ModuleTabEvent : SceneComponent
{
    private readonly List<EventBlock> _blocks = [];
    private LiveEvent? _live;

    /// <summary>Background for the whole window.</summary>
    public Template Sky { get; set; } = World.Assets.Template("ui/events/skies/evening")!;

    internal void Show(LiveEvent live)
    {
        if (live.Now is not { } now || live.Standing is not { } standing) return;
        if (_live != live) (_live = live).Claimed.Listen(this, LetFly);
        foreach (var block in _blocks) block.Show(live, standing, now);
    }

    /// <summary>Updates the blocks that show a time. Called every second.</summary>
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

/// <summary>Part of an event page, such as a reward track or a shop.</summary>
public abstract class EventBlock : SceneComponent
{
    /// <summary>Whether the block must be updated every second.</summary>
    public virtual bool IsTimed => false;

    /// <summary>Returns the cell that shows the reward of a step; null if there is none.</summary>
    internal virtual ModuleShowRewards? GiftOf(int step) => null;

    private protected static ModuleShowRewards? GiftIn<T>(CellList<T> cells, int step) where T : SceneComponent, IGiftCell =>
        cells.Cells.FirstOrDefault(cell => cell.IsActive && cell.Step == step).OrNull()?.Gift;

    /// <summary>Updates the block. Called when the page opens and after every change.</summary>
    internal abstract void Show(LiveEvent live, object standing, EventContext now);
}

/// <summary>Cell that shows the reward of one step of an event.</summary>
internal interface IGiftCell
{
    int Step { get; }

    ModuleShowRewards Gift { get; }
}
