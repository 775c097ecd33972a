namespace Eightfold;

/// <summary>Counts the player's income, spending and actions in the live events at once. The server counts them too.</summary>
public sealed class EventLedger : SceneComponent
{
    protected override void OnCreated()
    {
        AccountSignals.EarnMoney.ListenAlways(this, static earned => OwnEvents.Count(QuestType.EARN_MONEY, earned.Value, earned.Id));
        AccountSignals.SpendMoneyCost.ListenAlways(this, static cost => OwnEvents.Count(QuestType.SPEND_MONEY, cost.Value, (int)cost.MoneyType));
        QuestSignals.Done.ListenAlways(this, static deed =>
        {
            OwnEvents.Count(deed.Type, deed.Amount, deed.Target);
            // Only the server knows which gear from a chest was the first of its kind, so this event's progress is loaded again.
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
