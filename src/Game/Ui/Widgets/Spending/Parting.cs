namespace Eightfold;

/// <summary>Nobody parts by accident with what he would miss: he reads first what that is.</summary>
public static class Parting
{
    private const int MostNamed = 6;

    /// <summary>What takes days to earn, and could buy something else. Keys only open chests.</summary>
    private static readonly Money[] Much = [new(MoneyType.Gem, 200), new(MoneyType.SurvivalCoin, 500)];

    /// <summary>Goes on at once where nothing dear is among the things.</summary>
    /// <param name="question">The key of a text with a place for what is.</param>
    public static void AskIfDear(IEnumerable<ICellViewInventoryData> things, string question, Action go)
    {
        var dear = things.Where(ItemHelper.IsDear).ToList();
        if (dear.Count > 0) Ask(dear, question, go);
        else go();
    }

    /// <summary>Names them, whatever they are worth.</summary>
    /// <param name="question">The key of a text with a place for them.</param>
    public static void Ask(IEnumerable<ICellViewInventoryData> things, string question, Action go) =>
        PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format(question.Localize(), Name(things)), go, isYesNo: true);

    public static bool IsMuch(IEnumerable<Money> price) =>
        price.Any(part => Array.Exists(Much, much => part.MoneyType == much.MoneyType && part.Value >= much.Value));

    /// <summary>Goes on at once where the price is small.</summary>
    public static void AskIfMuch(IReadOnlyList<Money> price, Action pay)
    {
        if (!IsMuch(price)) pay();
        else PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format("spend_so_much".Localize(), CurrencyTexts.Count(price), DataAccountPlayer.Own.Info.GetMoney(price[0].MoneyType).Format()),
            pay, isYesNo: true);
    }

    /// <summary>The rarest first, those alike together, each on a line of its own.</summary>
    private static string Name(IEnumerable<ICellViewInventoryData> things)
    {
        var same = things.OrderByDescending(thing => ItemHelper.GetRarityByResource(thing.GetTypeResource(), thing.GetId()))
            .ThenByDescending(ItemHelper.LevelOf)
            .GroupBy(ItemHelper.GetTitle, thing => thing.GetValue())
            .Select(alike => alike.Sum() is > 1 and var count ? $"{count} × {alike.Key}" : alike.Key).ToList();
        return string.Join('\n', same.Count > MostNamed ? [.. same.Take(MostNamed - 1), UtilityGame.Format("and_others".Localize(), same.Count - MostNamed + 1)] : same);
    }
}
