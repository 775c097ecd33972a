namespace Eightfold;

/// <summary>Rerolls the bonuses of gear. Each reroll has to be paid for, even if the player rejects the result.</summary>
public static class Rerolling
{
    public static OpCode RerollOpCodeOf(RerollKind kind) => kind switch
    {
        RerollKind.Options => OpCode.ITEM_OPT_CHANGES_GENERATE,
        RerollKind.Values => OpCode.ITEM_VALUE_OPT_CHANGES_GENERATE,
        _ => OpCode.AWAKEN_OPT_CHANGES_GENERATE,
    };

    /// <summary>Returns the operation code for accepting or rejecting a reroll. It is the one after the code of the reroll itself.</summary>
    public static OpCode ChoiceOpCodeOf(RerollKind kind) => RerollOpCodeOf(kind) + 1;

    /// <summary>Rerolls bonuses. The piece keeps its bonuses until the player accepts the result. There is no time limit for that.</summary>
    /// <param name="drawBonuses">Returns the new bonuses. The server draws them; the client passes the server's result.</param>
    public static AccountChange Reroll(IAccount account, int uid, RerollKind kind, RuleBook rules, Func<EquipmentPiece, List<RolledBonus>> drawBonuses) =>
        account.FindGear(uid) is not { } piece ? LogicCode.ITEM_NOT_FOUND
        : !CanReroll(piece, kind, rules) ? LogicCode.ITEM_MISMATCH
        : kind == RerollKind.Values && !piece.HasReachedBaseMaxLevel ? LogicCode.ITEM_NOT_ENOUGH_LEVEL
        : new AccountChange(CostsOf(piece, kind, rules),
            () => account.Bag.PendingRerolls[kind] = new PendingReroll { ItemUId = uid, Bonuses = drawBonuses(piece) });

    /// <summary>Accepts or rejects the latest reroll.</summary>
    public static AccountChange AcceptOrReject(IAccount account, RerollKind kind, bool isAccepted)
    {
        var pendingRerolls = account.Bag.PendingRerolls;
        if (!pendingRerolls.TryGetValue(kind, out var reroll) || account.FindGear(reroll.ItemUId) is not { } piece) return LogicCode.ITEM_NOT_FOUND;
        return new AccountChange([], () =>
        {
            pendingRerolls.Remove(kind);
            if (!isAccepted) return;
            if (kind == RerollKind.Awakening)
            {
                piece.AwakeningBonus = reroll.Bonuses[0];
                return;
            }
            piece.Bonuses = reroll.Bonuses;
            // Other rerolls of this piece are based on its old bonuses, and would bring them back.
            foreach (var otherKind in (RerollKind[])[RerollKind.Options, RerollKind.Values])
                if (pendingRerolls.GetValueOrDefault(otherKind)?.ItemUId == piece.UId) pendingRerolls.Remove(otherKind);
        });
    }

    public static IReadOnlyList<Money> CostsOf(EquipmentPiece piece, RerollKind kind, RuleBook rules) => rules.Get(kind switch
    {
        RerollKind.Options => AssetPaths.BonusRerollCosts,
        RerollKind.Values => AssetPaths.ValueRerollCosts,
        _ => AssetPaths.AwakeningRerollCosts,
    }).GetCosts(rules.RarityOf(piece));

    /// <summary>Whether a piece has bonuses of this kind that can be rerolled. The awakening bonus of a weapon is permanent.</summary>
    public static bool CanReroll(EquipmentPiece piece, RerollKind kind, RuleBook rules) => kind == RerollKind.Awakening
        ? piece.AwakeningBonus is not null && rules.Find(ResourceType.Equipment, piece.Id)?.Slot != EquipmentType.Weapon
        : piece.Bonuses.Count > 0;
}
