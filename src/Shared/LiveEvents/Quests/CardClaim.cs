/*
 * Turns each quest's premium rewards into a step with the quest's id, and keeps the claimed ids in
 * the player's arena quest record.
 */
namespace Eightfold;

/// <summary>The second gift of each quest, for those who hold the arena's card.</summary>
public sealed class CardClaim(OpCode opCode, Loader<EventData<EventQuests>> quests) : EventClaim(opCode, IdWidth.Byte)
{
    public override bool IsKept => true;

    /// <summary>
    /// Without quest data the list is empty.
    /// </summary>
    public override IReadOnlyList<IEventStep> Steps(EventMoment now) =>
        [.. now.Get(quests)?.Content.AllQuests.Select(quest => new Gift(quest.Id, quest.PremiumRewards)) ?? []];

    public override StepState StateOf(object standing, IEventStep step, EventMoment now)
    {
        // A gift is Ready only with the card and once the quest's own reward was claimed; a quest
        // that is merely done still gives Later.
        var record = (PlayerEventArenaQuest)standing;
        return record.ClaimedPremiumRewards.Contains(step.Id) ? StepState.Claimed
            : record.HasCard && record.QuestProgress.Progress(step.Id).State == QuestState.Claimed ? StepState.Ready : StepState.Later;
    }

    protected override void Claim(object standing, IEventStep step, EventMoment now) => ((PlayerEventArenaQuest)standing).ClaimedPremiumRewards.Add(step.Id);

    private sealed record Gift(int Id, List<Resource> Rewards) : IEventStep;
}
