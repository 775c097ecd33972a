namespace Eightfold;

/// <summary>Raises gear above its last level, star by star.</summary>
public static class Awakening
{
    /// <summary>The next step of a piece.</summary>
    /// <param name="drawn">The option that the first star brings; the client hears of it.</param>
    public static Deal Awaken(IAccount account, ItemAwakenMessage message, RuleBook rules, Func<PlayerEquipment, PlayerItemOpt> drawn)
    {
        if (account.FindPiece(message.ItemUId) is not { } piece) return LogicCode.ITEM_NOT_FOUND;
        var (data, rarity) = (rules.Get(Loaders.AwakenData), rules.RarityOf(piece));
        if (data.GetNext(piece, rarity) is not { } next) return LogicCode.ITEM_ALREADY_AWAKEN;
        if (next.IsStar && piece.Level < rules.MaxLevelOf(piece)) return LogicCode.ITEM_NOT_ENOUGH_LEVEL;
        if (message.CopyItemUIds.Count != next.Copies) return LogicCode.INVALID_INPUT_DATA;
        if (Offering.Of(account, message.CopyItemUIds) is not { } copies) return LogicCode.ITEM_NOT_FOUND;
        if (copies.Pieces.Any(copy => copy.Id != piece.Id || copy == piece)) return LogicCode.ITEM_MISMATCH;
        return new Deal(next.Costs, () =>
        {
            copies.UseUp(account);
            (piece.AwakenStar, piece.AwakenPreUpLevel) = (next.Star, next.Steps);
            piece.AwakenOpt = piece.AwakenOpt is { } option ? Grow(option) : drawn(piece);
            // What waits to take its place grows with it.
            if (account.Bag.Drawn.GetValueOrDefault(RollKind.Awakening) is { } waiting && waiting.Piece == piece.UId)
                waiting.Options = waiting.Options.ConvertAll(Grow);
        });

        PlayerItemOpt Grow(PlayerItemOpt option) => PlayerItemOpt.Of(option.Id, data.GetValue(option.Id, rarity, next.Star, next.Steps));
    }
}
