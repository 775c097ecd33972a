/*
 * Turns gear and rune requests into account changes built by the shared rules, and passes them
 * through Execute, which hands them to the treasury and returns its result code. Handlers count
 * quests and fill the answer after success, so they see pieces in their changed state. Fusing is
 * the exception: it checks and applies its change itself, because the random draw has to happen in
 * between. A reroll spans two requests, linked by the pending result that the bag keeps under its
 * kind.
 */
namespace Eightfold.Server;

/// <summary>Upgrades gear and runes. Costs and effects follow the shared rules; random results are drawn here.</summary>
public sealed class ForgeFeature : Feature
{
    public ForgeFeature()
    {
        On(OpCode.ITEM_UPGRADE, Enhance);
        On(OpCode.ITEM_FUSE, Fuse);
        On(OpCode.AWAKEN_ITEM, Awaken);
        On(OpCode.ITEM_EQUIP_RUNE, InsertRune);
        On(OpCode.ITEM_REMOVE_RUNE, request =>
            Execute(request, Runes.Remove(request.Account, request.Body.GetInt(), request.Body.GetByteList(), Server.RuleBook)));
        On(OpCode.ITEM_COMBINE_RUNE, CombineRunes);
        On(OpCode.ITEM_UPGRADE_SLOT, request => Execute(request, BagCapacity.Enlarge(request.Account, Server.RuleBook)));
        // Registers two op codes for each enum value, so a new kind also needs its codes in
        // Rerolling.
        foreach (var kind in Enum.GetValues<RerollKind>()) RegisterReroll(kind);
    }

    private LogicCode Enhance(Request request)
    {
        var message = request.Body.GetJson<ItemUpgradeMessage>();
        var change = Enhancing.Enhance(request.Account, message, Server.RuleBook);
        var result = Execute(request, change);
        if (result != LogicCode.SUCCESS) return result;
        // Reports each cost separately, with its money type as the quest's detail, and only after
        // the treasury has accepted the change.
        foreach (var cost in change.Costs) Server.CountAction(request.Account, QuestType.SPEND_ON_ENHANCING, cost.Value, (int)cost.MoneyType);
        // Looked up after the change, so the level reported below is the one after enhancing.
        // Success implies that the piece exists.
        var piece = request.Account.FindGear(message.ItemUId)!;
        var item = ItemOf(piece);
        Server.CountAction(request.Account, QuestType.ITEM_ENHANCE_COUNT);
        Server.CountAction(request.Account, QuestType.ITEM_LEVEL_REACH, piece.Level, (int)item.Rarity);
        if (item.Rarity == RarityType.Unique) Server.CountAction(request.Account, QuestType.ITEM_ENHANCE_UNIQUE);
        // The "or" belongs to the rarity pattern, so the weapon test covers both rarities. A
        // unique weapon therefore counts for the general, the unique and the unique weapon quest;
        // a legendary one skips the unique quest.
        if (item.Slot == EquipmentType.Weapon && item.Rarity is RarityType.Unique or RarityType.Legendary)
            Server.CountAction(request.Account,
                item.Rarity == RarityType.Unique ? QuestType.ITEM_ENHANCE_WEAPON_UNIQUE : QuestType.ITEM_ENHANCE_WEAPON_LEGENDARY);
        return result;
    }

    /// <summary>Fuses each group of gear into one new piece, based on a random piece of the group.</summary>
    private LogicCode Fuse(Request request)
    {
        // Skips the number of groups, which is redundant: three pieces are one group, any other number consists of pairs.
        request.Body.GetByte();
        // The ids fill the rest of the body, so their number follows from its length: 12 bytes are
        // three pieces and one group, 16 bytes are four pieces and two groups.
        var pieceUids = new List<int>();
        while (request.Body.UnreadByteCount >= sizeof(int)) pieceUids.Add(request.Body.GetInt());
        var change = Fusing.Fuse(request.Account, pieceUids, Server.RuleBook);
        if (!change.IsPossible) return change.Result;
        // One index is drawn per group, 0 or 1 for a pair and 0 to 2 for three pieces, and picks
        // the result at that position. The groups are looked up in the account, so ToList must
        // finish the draw before Apply changes it.
        var results = Fusing.GetGroups(request.Account, pieceUids)
            .Select(group => Fusing.GetResults(group, Server.RuleBook)[Server.Random.Next(group.Count)].Id).ToList();
        change.Apply();
        Server.CountAction(request.Account, QuestType.ITEM_FUSE, results.Count);
        // Only the equipment part of the granted reward is sent, not the whole reward object.
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, results.Select(id => new Resource(ResourceType.Equipment, id, 1))).Equipment);
        return LogicCode.SUCCESS;
    }

    private LogicCode Awaken(Request request)
    {
        var message = request.Body.GetJson<ItemAwakenMessage>();
        // The rules call the delegate to obtain the bonus, which keeps the random source on this
        // side.
        var result = Execute(request,
            Awakening.Awaken(request.Account, message, Server.RuleBook, piece => Server.Rewards.DrawAwakeningBonus(piece, Server.Random)));
        if (result != LogicCode.SUCCESS) return result;
        var piece = request.Account.FindGear(message.ItemUId)!;
        Server.CountAction(request.Account, QuestType.ITEM_AWAKEN);
        if (ItemOf(piece) is { Slot: EquipmentType.Weapon, Rarity: RarityType.Legendary })
            Server.CountAction(request.Account, QuestType.ITEM_AWAKEN_WEAPON_LEGENDARY);
        // Nothing is granted here: the piece already belongs to the account and is only wrapped as
        // a reward to show its new state.
        request.Answer.PutJson(new FullReward { Equipment = [piece] });
        return LogicCode.SUCCESS;
    }

    private LogicCode InsertRune(Request request)
    {
        var (pieceUId, runeId) = (request.Body.GetInt(), request.Body.GetShort());
        return Execute(request, Runes.Insert(request.Account, pieceUId, runeId, Server.RuleBook), QuestType.ITEM_RUNE_EQUIP);
    }

    private LogicCode CombineRunes(Request request)
    {
        var runeId = request.Body.GetShort();
        var result = Execute(request, Runes.Combine(request.Account, runeId, Server.RuleBook));
        // The quest counts the rarity of the rune produced, not of those used up. Its id is the
        // source id plus a fixed offset, so rune ids must keep that spacing between rarities.
        if (result == LogicCode.SUCCESS)
            Server.CountAction(request.Account, QuestType.COLLECT_RUNE_RARITY, 1,
                (int)Server.RuleBook.Find(ResourceType.Rune, runeId + Runes.NextRarityIdOffset)!.Rarity);
        return result;
    }

    /// <summary>Registers the two steps of a reroll: the first one is paid for and shows the result, the second one accepts or rejects it.</summary>
    private void RegisterReroll(RerollKind kind)
    {
        // The handlers capture the kind, so one pair of lambdas serves all kinds without sending
        // the kind in the body.
        On(Rerolling.RerollOpCodeOf(kind), request =>
        {
            var change = Rerolling.Reroll(request.Account, request.Body.GetInt(), kind, Server.RuleBook,
                piece => Server.Rewards.Reroll(piece, kind, Server.Random));
            var result = Execute(request, change);
            if (result != LogicCode.SUCCESS) return result;
            // Execute has stored the new bonuses under this kind by now. The choice request sends
            // just a yes or no, so this entry is what tells it which reroll is meant.
            var bonuses = request.Account.Bag.PendingRerolls[kind].Bonuses;
            // Awakening answers with a single bonus object, the other kinds with a list; the
            // client has to parse them differently.
            request.Answer.PutJson(kind == RerollKind.Awakening ? bonuses[0] : bonuses);
            return result;
        });
        On(Rerolling.ChoiceOpCodeOf(kind), request => Execute(request, Rerolling.AcceptOrReject(request.Account, kind, request.Body.GetBool())));
    }

    /// <summary>
    /// Counts the optional quest once, and only on success. Handlers that need an amount or a
    /// detail leave it out and count for themselves.
    /// </summary>
    private LogicCode Execute(Request request, AccountChange change, QuestType? action = null)
    {
        var result = Server.Treasury.Execute(request.Account, change);
        if (result == LogicCode.SUCCESS && action is { } quest) Server.CountAction(request.Account, quest);
        return result;
    }

    /// <summary>
    /// Expects the piece's id to be in the rule book; an unknown id would give null and fail in the
    /// callers.
    /// </summary>
    private ItemRecord ItemOf(EquipmentPiece piece) => Server.RuleBook.Find(ResourceType.Equipment, piece.Id)!;
}
