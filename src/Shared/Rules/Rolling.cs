namespace Eightfold;

/// <summary>Draws the bonuses of gear anew. Each draw is paid, whether it is taken or not.</summary>
public static class Rolling
{
    /// <summary>What the server is asked for it.</summary>
    public static OpCode DrawOf(RollKind kind) => kind switch
    {
        RollKind.Options => OpCode.ITEM_OPT_CHANGES_GENERATE,
        RollKind.Values => OpCode.ITEM_VALUE_OPT_CHANGES_GENERATE,
        _ => OpCode.AWAKEN_OPT_CHANGES_GENERATE,
    };

    /// <summary>Each draw is followed by its choice.</summary>
    public static OpCode ChoiceOf(RollKind kind) => DrawOf(kind) + 1;

    /// <summary>Nothing changes before the player has chosen, and he may take his time.</summary>
    /// <param name="drawn">By the server; the client hears of it.</param>
    public static Deal Roll(IAccount account, int uid, RollKind kind, RuleBook rules, Func<PlayerEquipment, List<PlayerItemOpt>> drawn) =>
        account.FindPiece(uid) is not { } piece ? LogicCode.ITEM_NOT_FOUND
        : !CanRoll(piece, kind, rules) ? LogicCode.ITEM_MISMATCH
        : kind == RollKind.Values && !piece.IsMaxBasicLevel ? LogicCode.ITEM_NOT_ENOUGH_LEVEL
        : new Deal(CostsOf(piece, kind, rules), () => account.Bag.Drawn[kind] = new DrawnBonuses { Piece = uid, Options = drawn(piece) });

    /// <summary>Takes the latest draw, or leaves all as it was.</summary>
    public static Deal Choose(IAccount account, RollKind kind, bool isTaken)
    {
        var all = account.Bag.Drawn;
        if (!all.TryGetValue(kind, out var drawn) || account.FindPiece(drawn.Piece) is not { } piece) return LogicCode.ITEM_NOT_FOUND;
        return new Deal([], () =>
        {
            all.Remove(kind);
            if (!isTaken) return;
            if (kind == RollKind.Awakening)
            {
                piece.AwakenOpt = drawn.Options[0];
                return;
            }
            piece.ListOpt = drawn.Options;
            // What was drawn for the bonuses that it had before would bring them back.
            foreach (var other in (RollKind[])[RollKind.Options, RollKind.Values])
                if (all.GetValueOrDefault(other)?.Piece == piece.UId) all.Remove(other);
        });
    }

    public static IReadOnlyList<Money> CostsOf(PlayerEquipment piece, RollKind kind, RuleBook rules) => rules.Get(kind switch
    {
        RollKind.Options => Loaders.ResetOptDataAsset,
        RollKind.Values => Loaders.ResetValueItemDataAsset,
        _ => Loaders.ResetAwakenDataAsset,
    }).GetCosts(rules.RarityOf(piece));

    /// <summary>What weapons get with their first star is theirs for good.</summary>
    public static bool CanRoll(PlayerEquipment piece, RollKind kind, RuleBook rules) => kind == RollKind.Awakening
        ? piece.AwakenOpt is not null && rules.Find(TypeResources.Equipment, piece.Id)?.ItemType != EquipmentType.Weapon
        : piece.ListOpt.Count > 0;
}
