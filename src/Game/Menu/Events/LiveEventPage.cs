namespace Eightfold;

/// <summary>Page of a live event. It consists of blocks that show the player's progress.</summary>
public sealed class LiveEventPage : SceneComponent
{
    private readonly List<EventBlock> _blocks = [];
    private LiveEvent? _liveEvent;

    /// <summary>Background for the whole window.</summary>
    public Template Background { get; set; } = World.Assets.Template("ui/events/skies/evening")!;

    internal void Show(LiveEvent liveEvent)
    {
        if (liveEvent.ActiveContext is not { } context || liveEvent.Progress is not { } progress) return;
        if (_liveEvent != liveEvent) (_liveEvent = liveEvent).Claimed.Listen(this, AnimateClaim);
        foreach (var block in _blocks) block.Show(liveEvent, progress, context);
    }

    /// <summary>Updates the blocks that show a time. Called every second.</summary>
    internal void Tick(LiveEvent liveEvent)
    {
        if (liveEvent.ActiveContext is not { } context || liveEvent.Progress is not { } progress) return;
        foreach (var block in _blocks)
            if (block.UpdatesEverySecond) block.Show(liveEvent, progress, context);
    }

    protected override void OnCreated() => Object.GetAllInChildren(_blocks, includeInactive: true);

    private void AnimateClaim(int stepId)
    {
        if (IsActive && _blocks.Select(block => block.RewardsOf(stepId)).FirstOrDefault(static rewards => rewards != null).OrNull() is { } claimed)
            FlyingReward.Launch(claimed);
    }
}

/// <summary>Part of an event page, such as a reward track or a shop.</summary>
public abstract class EventBlock : SceneComponent
{
    /// <summary>Whether the block must be updated every second.</summary>
    public virtual bool UpdatesEverySecond => false;

    /// <summary>Returns the cells that show the rewards of a step; null if this block has none.</summary>
    internal virtual ModuleShowRewards? RewardsOf(int stepId) => null;

    private protected static ModuleShowRewards? FindRewards<T>(CellList<T> cells, int stepId) where T : SceneComponent, IRewardCell =>
        cells.Cells.FirstOrDefault(cell => cell.IsActive && cell.StepId == stepId).OrNull()?.StepRewards;

    /// <summary>Updates the block. Called when the page opens, after every change, and every second if <see cref="UpdatesEverySecond"/>.</summary>
    internal abstract void Show(LiveEvent liveEvent, object progress, EventContext context);
}

/// <summary>Cell that shows the reward of one step of an event.</summary>
internal interface IRewardCell
{
    int StepId { get; }

    ModuleShowRewards StepRewards { get; }
}
