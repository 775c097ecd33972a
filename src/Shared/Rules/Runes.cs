namespace Eightfold;

/// <summary>Inserts runes into the sockets of gear, removes them, and combines them into better ones.</summary>
public static class Runes
{
    public const int EmptySocket = -1, RunesPerCombination = 3;

    /// <summary>Difference between the id of a rune and that of the same rune in the next rarity.</summary>
    public const int NextRarityIdOffset = 1000;

    /// <summary>Whether a socket's value is the id of a rune. Otherwise the socket is empty.</summary>
    public static bool IsRune(int socket) => socket > 0;

    /// <summary>Inserts a rune into the first free socket.</summary>
    public static AccountChange Insert(IAccount account, int uid, int runeId, RuleBook rules)
    {
        if (account.FindGear(uid) is not { } piece
            || rules.Find(ResourceType.Rune, runeId) is null
            || ConsumedItems.FindInBag(account, [], new Resource(ResourceType.Rune, runeId, 1)) is not { } taken)
            return LogicCode.ITEM_NOT_FOUND;
        var freeSocket = piece.Sockets.FindIndex(socket => !IsRune(socket));
        if (freeSocket < 0) return LogicCode.ITEM_NOT_ENOUGH_SOCKET;
        return new AccountChange([], () =>
        {
            taken.Consume(account);
            piece.Sockets[freeSocket] = runeId;
        });
    }

    /// <param name="socketIndices">Indices of the sockets.</param>
    public static AccountChange Remove(IAccount account, int uid, IReadOnlyCollection<int> socketIndices, RuleBook rules)
    {
        if (account.FindGear(uid) is not { } piece) return LogicCode.ITEM_NOT_FOUND;
        var runes = socketIndices.Distinct().Select(socket => piece.Sockets.ElementAtOrDefault(socket)).ToList();
        if (runes.Count == 0 || runes.Count < socketIndices.Count || !runes.TrueForAll(IsRune)) return LogicCode.INVALID_INPUT_DATA;
        var prices = rules.Get(AssetPaths.RuneCosts);
        return new AccountChange(Money.Sum(runes.Select(runeId => prices.GetRemoveCost(rules.Find(ResourceType.Rune, runeId)?.Rarity ?? RarityType.None))),
            () =>
        {
            foreach (var runeId in runes) account.Bag.Change(ResourceType.Rune, runeId, 1);
            foreach (var socket in socketIndices) piece.Sockets[socket] = EmptySocket;
        });
    }

    /// <summary>Combines three equal runes into one of the next rarity.</summary>
    public static AccountChange Combine(IAccount account, int runeId, RuleBook rules)
    {
        if (rules.Find(ResourceType.Rune, runeId) is not { } kind || rules.Find(ResourceType.Rune, runeId + NextRarityIdOffset) is not { } next)
            return LogicCode.INVALID_INPUT_DATA;
        if (ConsumedItems.FindInBag(account, [], new Resource(ResourceType.Rune, runeId, RunesPerCombination)) is not { } used)
            return LogicCode.NOT_ENOUGH_RESOURCES;
        return new AccountChange([rules.Get(AssetPaths.RuneCosts).GetCombineCost(kind.Rarity)], () =>
        {
            used.Consume(account);
            account.Bag.Change(ResourceType.Rune, next.Id, 1);
        });
    }
}
