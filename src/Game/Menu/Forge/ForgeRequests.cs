namespace Eightfold;

/// <summary>Sends the forge's requests. Once the server has accepted one, the change is applied to the local account by the same rules.</summary>
public static class ForgeRequests
{
    private static IAccount Account => DataAccountPlayer.Own;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    public static void Enhance(ItemUpgradeMessage fed, Action done) => Ask(OpCode.ITEM_UPGRADE, fed, () =>
    {
        var deal = Enhancing.Enhance(Account, fed, Rules);
        foreach (var cost in deal.Costs) QuestSignals.Done.Post(new QuestEvent(QuestType.SPEND_AT_FORGE, cost.Value, (int)cost.MoneyType));
        return deal;
    }, done);

    public static void SetRune(int piece, int rune, Action done) =>
        Ask(OpCode.ITEM_EQUIP_RUNE, new UnknownOutbound().PutInt(piece).PutShort(rune), () => Runes.Insert(Account, piece, rune, Rules), done);

    /// <param name="sockets">Socket indices in the piece.</param>
    public static void TakeOutRunes(int piece, List<int> sockets, Action done) =>
        Ask(OpCode.ITEM_REMOVE_RUNE, new UnknownOutbound().PutInt(piece).PutByteList(sockets), () => Runes.TakeOut(Account, piece, sockets, Rules), done);

    public static void CombineRunes(int rune, Action done) =>
        Ask(OpCode.ITEM_COMBINE_RUNE, new UnknownOutbound().PutShort(rune), () => Runes.Combine(Account, rune, Rules), done);

    public static void EnlargeBag(Action done) => Ask(OpCode.ITEM_UPGRADE_SLOT, null, () => BagCapacity.Enlarge(Account, Rules), done);

    /// <param name="pieces">Unique ids of three pieces, or of any number of pairs; see <see cref="Fusing.Fuse"/>.</param>
    public static void Fuse(List<int> pieces, Action<List<PlayerEquipment>> done) => Requests.Ask<ItemFuseInBound>(
        OpCode.ITEM_FUSE, pieces.Aggregate(new UnknownOutbound().PutByte(pieces.Count / 2), (body, piece) => body.PutInt(piece)), answer =>
        {
            ResourcesUtil.Instance.Settle(Fusing.Fuse(Account, pieces, Rules));
            ResourcesUtil.Instance.AddItem(answer.ResultItems);
            done(answer.ResultItems);
        });

    public static void Awaken(ItemAwakenMessage message, Action done) => Requests.Ask<FullRewardInbound>(OpCode.AWAKEN_ITEM, message, answer =>
    {
        ResourcesUtil.Instance.Settle(Awakening.Awaken(Account, message, Rules, _ => answer.FullReward.Items[0].AwakenOpt!));
        done();
    });

    /// <summary>Pays for a reroll. The piece doesn't change until the player accepts the result.</summary>
    public static void Roll(int piece, RollKind kind, Action drawn)
    {
        var body = new UnknownOutbound().PutInt(piece);
        if (kind == RollKind.Awakening)
            Requests.Ask<AwakenOptChangesGenerateInbound>(Rerolling.RerollRequestOf(kind), body, answer => ApplyReroll([answer.Option!]));
        else Requests.Ask<ItemOptChangesGenerateInbound>(Rerolling.RerollRequestOf(kind), body, answer => ApplyReroll(answer.ListOpt));

        void ApplyReroll(List<PlayerItemOpt> options)
        {
            ResourcesUtil.Instance.Settle(Rerolling.Reroll(Account, piece, kind, Rules, _ => options));
            drawn();
        }
    }

    /// <summary>Accepts or rejects the latest reroll.</summary>
    public static void Choose(RollKind kind, bool isTaken, Action done) =>
        Ask(Rerolling.ChoiceRequestOf(kind), new UnknownOutbound().PutBool(isTaken), () => Rerolling.Choose(Account, kind, isTaken), done);

    private static void Ask(OpCode opCode, Outbound? body, Func<AccountChange> deal, Action done) => Requests.Ask(opCode, body, () =>
    {
        ResourcesUtil.Instance.Settle(deal());
        done();
    });
}
