namespace Eightfold;

/// <summary>
/// The two ways to earn a point today in the three-day challenge: completing all daily quests, and making a purchase.
/// Each has a check mark when it is done.
/// </summary>
public sealed class DailyConditionsBlock : EventBlock
{
    [FromTemplate] private SceneObject QuestsDone { get; set; } = null!;
    [FromTemplate] private SceneObject PurchaseDone { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context) =>
        (QuestsDone.ActiveSelf, PurchaseDone.ActiveSelf) = progress is PlayerEventThreeDayChallenge challenge
            ? (challenge.HasQuestPointToday, challenge.HasPurchasePointToday) : default;
}
