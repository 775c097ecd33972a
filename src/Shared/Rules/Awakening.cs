namespace Eightfold;

/// <summary>Awakens gear. Each star raises the maximum level of the piece.</summary>
public static class Awakening
{
    /// <summary>Takes the next awakening step of a piece.</summary>
    /// <param name="drawBonus">Returns the bonus for the first star. The server draws it; the client passes the server's result.</param>
    public static AccountChange Awaken(IAccount account, ItemAwakenMessage message, RuleBook rules, Func<EquipmentPiece, RolledBonus> drawBonus)
    {
        if (account.FindGear(message.ItemUId) is not { } piece) return LogicCode.ITEM_NOT_FOUND;
        var (data, rarity) = (rules.Get(AssetPaths.AwakenData), rules.RarityOf(piece));
        if (data.GetNextStep(piece, rarity) is not { } next) return LogicCode.ITEM_ALREADY_AWAKEN;
        if (next.IsStar && piece.Level < rules.MaxLevelWithCurrentStars(piece)) return LogicCode.ITEM_NOT_ENOUGH_LEVEL;
        if (message.CopyItemUIds.Count != next.CopyCount) return LogicCode.INVALID_INPUT_DATA;
        if (ConsumedItems.FindInBag(account, message.CopyItemUIds) is not { } copies) return LogicCode.ITEM_NOT_FOUND;
        if (copies.Pieces.Any(copy => copy.Id != piece.Id || copy == piece)) return LogicCode.ITEM_MISMATCH;
        return new AccountChange(next.Costs, () =>
        {
            copies.Consume(account);
            (piece.AwakeningStars, piece.AwakeningSteps) = (next.StarNumber, next.StepNumber);
            piece.AwakeningBonus = piece.AwakeningBonus is { } bonus ? Grow(bonus) : drawBonus(piece);
            // A pending reroll gets the values of the new step, too.
            if (account.Bag.PendingRerolls.GetValueOrDefault(RerollKind.Awakening) is { } pending && pending.ItemUId == piece.UId)
                pending.Bonuses = pending.Bonuses.ConvertAll(Grow);
        });

        RolledBonus Grow(RolledBonus bonus) => RolledBonus.Create(bonus.Id, data.GetValue(bonus.Id, rarity, next.StarNumber, next.StepNumber));
    }
}
