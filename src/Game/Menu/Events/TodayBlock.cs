namespace Eightfold;

/// <summary>The two conditions for today's reward, a completed quest and a purchase, with a check mark for each that is met.</summary>
public sealed class TodayBlock : EventBlock
{
    [FromTemplate] private SceneObject QuestsDone { get; set; } = null!;
    [FromTemplate] private SceneObject PurchaseDone { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now) =>
        (QuestsDone.ActiveSelf, PurchaseDone.ActiveSelf) = standing is PlayerEventThreeDayChallenge today ? (today.IsCompleteQuest, today.IsPurchase) : default;
}
