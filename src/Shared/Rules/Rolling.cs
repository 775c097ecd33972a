namespace Eightfold;

/// <summary>What of a piece is drawn anew.</summary>
public enum RollKind
{
    /// <summary>Other bonuses.</summary>
    Options,

    /// <summary>The same ones with other numbers.</summary>
    Values,

    /// <summary>What the first star has brought.</summary>
    Awakening,
}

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

    /// <summary>The server draws; nothing changes before the player has chosen.</summary>
    public static Deal Roll(IAccount account, int uid, RollKind kind, RuleBook rules) => account.FindPiece(uid) is not { } piece ? LogicCode.ITEM_NOT_FOUND
        : !CanRoll(piece, kind, rules) ? LogicCode.ITEM_MISMATCH
        : kind == RollKind.Values && !piece.IsMaxBasicLevel ? LogicCode.ITEM_NOT_ENOUGH_LEVEL
        : new Deal(CostsOf(piece, kind, rules), () => { });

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

    public static void Take(PlayerEquipment piece, RollKind kind, List<PlayerItemOpt> drawn)
    {
        if (kind == RollKind.Awakening) piece.AwakenOpt = drawn[0];
        else piece.ListOpt = drawn;
    }
}
