namespace Eightfold;

/// <summary>Asks the server about the boss trial.</summary>
public static class EventBossTrialHandler
{
    /// <summary>It is known what the season asks for.</summary>
    public static readonly Signal Drawn = new();

    /// <summary>The answer is kept in <see cref="EventTrialBossQuestValue"/>.</summary>
    public static void RequestQuestBossTrial(long currentSeason) => Requests.Ask<QuestBossTrialInBound>(
        OpCode.EVENT_TRIAL_BOSS_QUEST, new UnknownOutbound().PutLong(currentSeason), answer =>
        {
            EventTrialBossQuestValue.Instance.Quests = answer.Quest;
            Drawn.Post();
        });
}

public sealed class QuestBossTrialInBound : AbstractLogicCode
{
    public QuestBossTrial Quest { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => Quest = buffer.GetJson<QuestBossTrial>();
}
