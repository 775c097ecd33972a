namespace Eightfold;

/// <summary>What the player earns and spends counts in the events that ask for it; the server counts it too.</summary>
public sealed class EventPurse : SceneComponent
{
    protected override void OnCreated()
    {
        AccountSignals.EarnMoney.ListenAlways(this, static earned => OwnEvents.Count(QuestType.EARN_MONEY, earned.Value, earned.Id));
        AccountSignals.SpendMoneyCost.ListenAlways(this, static cost => OwnEvents.Count(QuestType.SPEND_MONEY, cost.Value, (int)cost.MoneyType));
    }
}
