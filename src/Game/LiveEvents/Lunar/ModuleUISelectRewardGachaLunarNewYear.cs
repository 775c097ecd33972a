namespace Eightfold;

/// <summary>The player takes one out of several rewards of the new year's fair. What he has already can't be chosen.</summary>
public sealed class ModuleUISelectRewardGachaLunarNewYear : RewardChoice
{
    private EventLunarNewYearGachaExchange _exchange = null!;

    public void Show(EventLunarNewYearGachaExchange exchange)
    {
        _exchange = exchange;
        Show("lunar_fair_choice".Localize(), exchange.RewardSelects, most: 1);
    }

    protected override void Take(List<int> places, Action refused) => LunarFairHandler.Select(_exchange, places[0] + 1, refused);

    protected override void OnCreated()
    {
        base.OnCreated();
        LunarFairHandler.Changed.Listen(this, () =>
        {
            if (IsOpened) Close();
        });
    }
}
