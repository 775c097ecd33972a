namespace Eightfold;

/// <summary>What the player earns, spends and does counts at once in the events that ask for it; the server counts it too.</summary>
public sealed class EventLedger : SceneComponent
{
    protected override void OnCreated()
    {
        AccountSignals.EarnMoney.ListenAlways(this, static earned => OwnEvents.Count(QuestType.EARN_MONEY, earned.Value, earned.Id));
        AccountSignals.SpendMoneyCost.ListenAlways(this, static cost => OwnEvents.Count(QuestType.SPEND_MONEY, cost.Value, (int)cost.MoneyType));
        QuestSignals.Done.ListenAlways(this, static deed =>
        {
            OwnEvents.Count(deed.Type, deed.Amount, deed.Target);
            // Which gear came out of a chest and was the first of its kind, the server knows.
            if (deed.Type is QuestType.OPEN_GACHA_BASIC or QuestType.OPEN_GACHA_PREMIUM && LiveEvents.Armoury.Now is not null)
                GameEventHandler.GetPlayerEventData(LiveEvents.Armoury.Type);
        });
        AccountSignals.GetDataPlayer.ListenAlways(this, static answer =>
        {
            if (answer.Data.GetValueOrDefault(PlayerDataType.QUEST) is PlayerQuest { QuestProgress: { Count: > 0 } quests } && !quests.Any(QuestState.Doing))
                OwnEvents.Count(QuestType.ACCOUNT_COMPLETE_DAILY_QUEST, 1, BaseQuestData.AnyTarget);
        });
    }
}
