namespace Eightfold;

/// <summary>The two things that open a gate, and which of them are done today.</summary>
public sealed class TodayBlock : EventBlock
{
    [FromTemplate] private SceneObject QuestsDone { get; set; } = null!;
    [FromTemplate] private SceneObject PurchaseDone { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now) =>
        (QuestsDone.ActiveSelf, PurchaseDone.ActiveSelf) = standing is PlayerEventThreeDayChallenge today ? (today.IsCompleteQuest, today.IsPurchase) : default;
}
