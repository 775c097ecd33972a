/*
 * Pairs each forge operation with its op code, request body and rule computation. Plain operations
 * go through Send; fusing, awakening and rerolling have random results, so they take these from
 * the server's answer. Either way the change is applied before the caller's callback runs, so the
 * callback can show the new state. Fuse puts half the number of pieces, rounded down, before their
 * ids: 1 for three pieces, 2 for two pairs.
 */
namespace Eightfold;

/// <summary>Sends the forge's requests. Once the server has accepted one, the change is applied to the local account by the same rules.</summary>
public static class ForgeRequests
{
    private static IAccount Account => DataAccountPlayer.Account;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    public static void Enhance(ItemUpgradeMessage message, Action done) => Send(OpCode.ITEM_UPGRADE, message, () =>
    {
        var change = Enhancing.Enhance(Account, message, Rules);
        // Posts one event per cost, with amount and currency. This happens while the change is
        // being computed, before Send applies it to the account.
        foreach (var cost in change.Costs) QuestSignals.QuestActionDone.Post(new QuestEvent(QuestType.SPEND_ON_ENHANCING, cost.Value, (int)cost.MoneyType));
        return change;
    }, done);

    public static void InsertRune(int pieceUId, int runeId, Action done) =>
        Send(OpCode.ITEM_EQUIP_RUNE, new OutboundBuilder().PutInt(pieceUId).PutShort(runeId), () => Runes.Insert(Account, pieceUId, runeId, Rules), done);

    /// <param name="sockets">Socket indices in the piece.</param>
    public static void RemoveRunes(int pieceUId, List<int> sockets, Action done) =>
        Send(OpCode.ITEM_REMOVE_RUNE, new OutboundBuilder().PutInt(pieceUId).PutByteList(sockets), () => Runes.Remove(Account, pieceUId, sockets, Rules), done);

    public static void CombineRunes(int runeId, Action done) =>
        Send(OpCode.ITEM_COMBINE_RUNE, new OutboundBuilder().PutShort(runeId), () => Runes.Combine(Account, runeId, Rules), done);

    public static void EnlargeBag(Action done) => Send(OpCode.ITEM_UPGRADE_SLOT, null, () => BagCapacity.Enlarge(Account, Rules), done);

    /// <param name="pieceUIds">Unique ids of three pieces, or of any number of pairs; see <see cref="Fusing.Fuse"/>.</param>
    public static void Fuse(List<int> pieceUIds, Action<List<EquipmentPiece>> done) => Requests.Ask<ItemFuseInBound>(
        OpCode.ITEM_FUSE, pieceUIds.Aggregate(new OutboundBuilder().PutByte(pieceUIds.Count / 2), (body, pieceUId) => body.PutInt(pieceUId)), answer =>
        {
            // The computed change is applied first, then the pieces that the server rolled are
            // added. The callback gets the same list, so it can present them.
            ResourcesUtil.Instance.ApplyChange(Fusing.Fuse(Account, pieceUIds, Rules));
            ResourcesUtil.Instance.AddGear(answer.ResultItems);
            done(answer.ResultItems);
        });

    public static void Awaken(ItemAwakenMessage message, Action done) => Requests.Ask<FullRewardInbound>(OpCode.AWAKEN_ITEM, message, answer =>
    {
        // The rule asks its last argument for the bonus instead of rolling one, so the account
        // gets what the server rolled. The answer must hold at least one piece of equipment with
        // an awakening bonus.
        ResourcesUtil.Instance.ApplyChange(Awakening.Awaken(Account, message, Rules, _ => answer.FullReward.Equipment[0].AwakeningBonus!));
        done();
    });

    /// <summary>Pays for a reroll. The piece doesn't change until the player accepts the result.</summary>
    public static void Reroll(int pieceUId, RerollKind kind, Action onRerolled)
    {
        var body = new OutboundBuilder().PutInt(pieceUId);
        // The two kinds of answer differ: awakening returns a single bonus, the others a list. The
        // single one is wrapped in a list so that ApplyReroll can handle both.
        if (kind == RerollKind.Awakening)
            Requests.Ask<AwakenOptChangesGenerateInbound>(Rerolling.RerollOpCodeOf(kind), body, answer => ApplyReroll([answer.Bonus!]));
        else Requests.Ask<ItemOptChangesGenerateInbound>(Rerolling.RerollOpCodeOf(kind), body, answer => ApplyReroll(answer.Bonuses));

        void ApplyReroll(List<RolledBonus> bonuses)
        {
            ResourcesUtil.Instance.ApplyChange(Rerolling.Reroll(Account, pieceUId, kind, Rules, _ => bonuses));
            onRerolled();
        }
    }

    /// <summary>Accepts or rejects the latest reroll.</summary>
    public static void AcceptOrReject(RerollKind kind, bool isAccepted, Action done) =>
        Send(Rerolling.ChoiceOpCodeOf(kind), new OutboundBuilder().PutBool(isAccepted), () => Rerolling.AcceptOrReject(Account, kind, isAccepted), done);

    /// <summary>
    /// The change is passed as a function, not as a finished value, so that it is computed from the
    /// account as it is when the server answers, not as it was when the request was sent.
    /// </summary>
    private static void Send(OpCode opCode, Outbound? body, Func<AccountChange> change, Action done) => Requests.Ask(opCode, body, () =>
    {
        ResourcesUtil.Instance.ApplyChange(change());
        done();
    });
}
