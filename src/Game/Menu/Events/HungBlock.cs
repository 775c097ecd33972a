namespace Eightfold;

/// <summary>Quests of an event as banners, side by side. Some have a second reward for players who have bought the event's card.</summary>
public sealed class HungBlock : EventBlock
{
    private CellList<HungQuest> _quests = null!;
    private LiveEvent _live = null!;
    private int? _pressed;

    [FromTemplate] private Template QuestTemplate { get; set; } = null!;
    [FromTemplate] private Transform Quests { get; set; } = null!;

    internal override ModuleShowRewards? GiftOf(int step) => GiftIn(_quests, step);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        _live = live;
        var gifts = EventStepStatus.Of(live, standing, now);
        var first = gifts.Find(gift => gift.Claim is not null).Step;
        _quests.Show(gifts, (cell, gift) =>
            cell.Show(gift, live.Claims.Length > 1 ? live.Claims[1].StateOf(standing, gift.Step, now) : null, isFirst: gift.Step == first, now));
        // The player claims both rewards with one press: the second request follows when the first has succeeded.
        if (gifts.Find(gift => gift.Step.Id == _pressed) is not { State: StepState.Claimed } claimed) return;
        _pressed = null;
        if (claimed.Claim is { } second) GameEventHandler.Claim(live, second, claimed.Step);
    }

    protected override void OnCreated() => _quests = new CellList<HungQuest>(QuestTemplate, Quests, cell => cell.Claimed = Claim);

    private void Claim(EventStepStatus gift)
    {
        _pressed = gift.State == StepState.Claimed ? null : gift.Step.Id;
        GameEventHandler.Claim(_live, gift.Claim!, gift.Step);
    }
}
