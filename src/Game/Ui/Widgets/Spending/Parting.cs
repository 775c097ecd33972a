namespace Eightfold;

/// <summary>Asks for confirmation before the player gives up valuable items or spends a lot.</summary>
public static class Parting
{
    private const int MostNamed = 6;

    /// <summary>
    /// Amounts from which spending needs confirmation. These currencies take days to earn and have several uses. Keys
    /// aren't listed, because they can only open chests.
    /// </summary>
    private static readonly Money[] Much = [new(MoneyType.Gem, 200), new(MoneyType.SurvivalCoin, 500)];

    /// <summary>Asks for confirmation if any of the items is valuable. Otherwise, continues at once.</summary>
    /// <param name="question">Key of a text with a placeholder for the valuable items.</param>
    public static void AskIfDear(IEnumerable<ICellViewInventoryData> things, string question, Action go)
    {
        var dear = things.Where(ItemHelper.IsDear).ToList();
        if (dear.Count > 0) Ask(dear, question, go);
        else go();
    }

    /// <summary>Asks for confirmation with a list of the items, whatever their value.</summary>
    /// <param name="question">Key of a text with a placeholder for the items.</param>
    public static void Ask(IEnumerable<ICellViewInventoryData> things, string question, Action go) =>
        PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format(question.Localize(), Name(things)), go, isYesNo: true);

    public static bool IsMuch(IEnumerable<Money> price) =>
        price.Any(part => Array.Exists(Much, much => part.MoneyType == much.MoneyType && part.Value >= much.Value));

    /// <summary>Asks for confirmation if the price is high. Otherwise, pays at once.</summary>
    public static void AskIfMuch(IReadOnlyList<Money> price, Action pay)
    {
        if (!IsMuch(price)) pay();
        else PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format("spend_so_much".Localize(), CurrencyTexts.Count(price), DataAccountPlayer.Own.Info.GetMoney(price[0].MoneyType).Format()),
            pay, isYesNo: true);
    }

    /// <summary>Lists the items with the rarest first. Equal items share a line.</summary>
    private static string Name(IEnumerable<ICellViewInventoryData> things)
    {
        var same = things.OrderByDescending(thing => ItemHelper.GetRarityByResource(thing.GetTypeResource(), thing.GetId()))
            .ThenByDescending(ItemHelper.LevelOf)
            .GroupBy(ItemHelper.GetTitle, thing => thing.GetValue())
            .Select(alike => alike.Sum() is > 1 and var count ? $"{count} × {alike.Key}" : alike.Key).ToList();
        return string.Join('\n', same.Count > MostNamed ? [.. same.Take(MostNamed - 1), UtilityGame.Format("and_others".Localize(), same.Count - MostNamed + 1)] : same);
    }
}
