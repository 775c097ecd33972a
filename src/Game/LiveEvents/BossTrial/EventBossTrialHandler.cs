namespace Eightfold;

/// <summary>Asks the server about the boss trial.</summary>
public sealed class EventBossTrialHandler : AbstractHandler
{
    public EventBossTrialHandler(Connector connector) : base(connector) =>
        RegisterReceiver(OpCode.EVENT_TRIAL_BOSS_QUEST, new QuestBossTrialInBound(), answer =>
        {
            if (answer.IsSuccess) EventTrialBossQuestValue.Instance.Quests = answer.Quest;
            else PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
        });

    /// <summary>The answer is kept in <see cref="EventTrialBossQuestValue"/>.</summary>
    public void RequestQuestBossTrial(long currentSeason) => TryResend(OpCode.EVENT_TRIAL_BOSS_QUEST, new UnknownOutbound().PutLong(currentSeason));
}

public sealed class QuestBossTrialInBound : AbstractLogicCode
{
    public QuestBossTrial Quest { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => Quest = buffer.GetJson<QuestBossTrial>();
}
