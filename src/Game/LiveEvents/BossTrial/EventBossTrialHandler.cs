namespace Eightfold;

/// <summary>Asks the server about the boss trial.</summary>
public static class EventBossTrialHandler
{
    /// <summary>The answer is kept in <see cref="EventTrialBossQuestValue"/>.</summary>
    public static void RequestQuestBossTrial(long currentSeason) => Requests.Ask<QuestBossTrialInBound>(
        OpCode.EVENT_TRIAL_BOSS_QUEST, new UnknownOutbound().PutLong(currentSeason), answer => EventTrialBossQuestValue.Instance.Quests = answer.Quest);
}

public sealed class QuestBossTrialInBound : AbstractLogicCode
{
    public QuestBossTrial Quest { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => Quest = buffer.GetJson<QuestBossTrial>();
}
