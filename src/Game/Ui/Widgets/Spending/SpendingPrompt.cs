namespace Eightfold;

/// <summary>Asks for confirmation before the player gives up valuable items or spends a lot.</summary>
public static class SpendingPrompt
{
    private const int MaxNamedItems = 6;

    /// <summary>
    /// Amounts from which spending needs confirmation. These currencies take days to earn and have several uses. Keys
    /// aren't listed, because they can only open chests.
    /// </summary>
    private static readonly Money[] LargeAmounts = [new(MoneyType.Gem, 200), new(MoneyType.SurvivalCoin, 500)];

    /// <summary>Asks for confirmation if any of the items is valuable. Otherwise, continues immediately.</summary>
    /// <param name="questionKey">Key of a text with a placeholder for the valuable items.</param>
    public static void ConfirmIfValuable(IEnumerable<IInventoryEntry> items, string questionKey, Action confirmed)
    {
        var valuable = items.Where(ItemHelper.IsValuable).ToList();
        if (valuable.Count > 0) Confirm(valuable, questionKey, confirmed);
        else confirmed();
    }

    /// <summary>Asks for confirmation with a list of the items, regardless of their value.</summary>
    /// <param name="questionKey">Key of a text with a placeholder for the items.</param>
    public static void Confirm(IEnumerable<IInventoryEntry> items, string questionKey, Action confirmed) =>
        PopupManager.Instance.OpenNotification(UtilityGame.Format(questionKey.Localize(), ListItems(items)), confirmed, isYesNo: true);

    public static bool IsLargeAmount(IEnumerable<Money> price) =>
        price.Any(cost => Array.Exists(LargeAmounts, limit => cost.MoneyType == limit.MoneyType && cost.Value >= limit.Value));

    /// <summary>Asks for confirmation if the price is high. Otherwise, pays immediately.</summary>
    public static void ConfirmIfExpensive(IReadOnlyList<Money> price, Action pay)
    {
        if (!IsLargeAmount(price)) pay();
        else PopupManager.Instance.OpenNotification(
            UtilityGame.Format("spend_so_much".Localize(), CurrencyTexts.FormatAmount(price),
                DataAccountPlayer.Account.Info.GetMoney(price[0].MoneyType).Format()),
            pay, isYesNo: true);
    }

    /// <summary>Offers more slots for items or pets, or tells the player that there can't be more.</summary>
    /// <param name="questionKey">Key of a text with a placeholder for the price.</param>
    public static void OfferSlots(AccountChange enlargement, string questionKey, string maximumKey, Action buy)
    {
        if (!enlargement.IsPossible)
        {
            Toasts.Show(maximumKey.Localize());
            return;
        }
        var price = enlargement.Costs[0];
        PopupManager.Instance.OpenNotification(
            UtilityGame.Format(questionKey.Localize(), CurrencyTexts.FormatAmount((int)price.MoneyType, price.Value)), () =>
            {
                if (ResourcesUtil.Instance.CanAfford(price)) buy();
                else PopupManager.Instance.ShowLogicCode(LogicCode.NOT_ENOUGH_RESOURCES);
            }, isYesNo: true);
    }

    /// <summary>Lists the items with the rarest first. Equal items share a line.</summary>
    private static string ListItems(IEnumerable<IInventoryEntry> items)
    {
        var lines = items.OrderByDescending(item => ItemHelper.GetRarity(item.GetResourceType(), item.GetId()))
            .ThenByDescending(ItemHelper.GetLevel)
            .GroupBy(ItemHelper.GetTitle, item => item.GetAmount())
            .Select(equalItems => equalItems.Sum() is > 1 and var count ? $"{count} × {equalItems.Key}" : equalItems.Key).ToList();
        if (lines.Count > MaxNamedItems)
            lines = [.. lines.Take(MaxNamedItems - 1), UtilityGame.Format("and_others".Localize(), lines.Count - MaxNamedItems + 1)];
        return string.Join('\n', lines);
    }
}
