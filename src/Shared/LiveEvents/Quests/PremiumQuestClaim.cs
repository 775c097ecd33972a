/*
 * Offers the premium rewards of the arena quests as steps that share their quest's id, so one id
 * finds both the quest's progress and the premium claim. ApplyClaim adds that id to the list from
 * which StateOf then reads Claimed.
 */
namespace Eightfold;

/// <summary>Premium reward of each arena quest, for players who have bought the arena card.</summary>
public sealed class PremiumQuestClaim(OpCode opCode, AssetPath<EventData<EventQuests>> quests) : EventClaim(opCode, IdWidth.Byte)
{
    public override bool IsMailedAtEnd => true;

    /// <summary>
    /// Empty if the event's quest data is unavailable.
    /// </summary>
    public override IReadOnlyList<IEventStep> Steps(EventContext context) =>
        [.. context.Get(quests)?.Content.AllQuests.Select(quest => new Gift(quest.Id, quest.PremiumRewards)) ?? []];

    public override StepState StateOf(object progress, IEventStep step, EventContext context)
    {
        var record = (PlayerEventArenaQuest)progress;
        // The regular reward comes first: with the card, a quest in state Done gives NotReached
        // until it is Claimed.
        return record.ClaimedPremiumRewards.Contains(step.Id) ? StepState.Claimed
            : record.HasCard && record.QuestProgress.GetProgress(step.Id).State == QuestState.Claimed ? StepState.Ready : StepState.NotReached;
    }

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) =>
        ((PlayerEventArenaQuest)progress).ClaimedPremiumRewards.Add(step.Id);

    private sealed record Gift(int Id, List<Resource> Rewards) : IEventStep;
}
