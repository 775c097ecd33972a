namespace Eightfold;

/// <summary>
/// Counts the player's income, spending and actions in the live events immediately, without waiting for the server,
/// which counts them too.
/// </summary>
public sealed class LiveEventTracker : SceneComponent
{
    protected override void OnCreated()
    {
        AccountSignals.CurrencyEarned.ListenDespiteErrors(this,
            static income => LiveEventExtensions.CountAction(QuestType.EARN_MONEY, income.Value, income.Id));
        AccountSignals.PricePaid.ListenDespiteErrors(this,
            static cost => LiveEventExtensions.CountAction(QuestType.SPEND_MONEY, cost.Value, (int)cost.MoneyType));
        QuestSignals.QuestActionDone.ListenDespiteErrors(this, static action =>
        {
            LiveEventExtensions.CountAction(action.Type, action.Amount, action.TargetId);
            // Only the server knows which gear from a chest was the first of its kind, so the progress in the armoury event is requested again.
            if (action.Type is QuestType.OPEN_GACHA_BASIC or QuestType.OPEN_GACHA_PREMIUM && LiveEvents.Armoury.ActiveContext is not null)
                LiveEventRequests.RequestProgress(LiveEvents.Armoury.Type);
        });
        AccountSignals.PartsRequestAnswered.ListenDespiteErrors(this, static answer =>
        {
            if (answer.Data.GetValueOrDefault(PlayerDataType.QUEST) is PlayerQuest { QuestProgress: { Count: > 0 } quests } && !quests.Any(QuestState.Doing))
                LiveEventExtensions.CountAction(QuestType.ACCOUNT_COMPLETE_DAILY_QUEST, 1, BaseQuestData.AnyTarget);
        });
    }
}
