/*
 * Handles inventory requests in a common order: read the body, check it against the bag and the
 * rule book, take away what is used up, then grant what it yields. The checks come before the
 * first change because nothing here rolls one back, so a refused request must leave the account as
 * it was. Grant adds the rewards and writes them to the answer, and some handlers append ids
 * behind them. Locking and equipping change state without granting anything.
 */
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Inventory actions: fragments, chests, choice boxes, selling, locking and equipping.</summary>
public sealed class ItemFeature : Feature
{
    /// <summary>
    /// Limits how many fragment combinations or chests one request can ask for, and with it the
    /// number of loot draws.
    /// </summary>
    private const int MaxCountPerRequest = 10;

    public ItemFeature()
    {
        On(OpCode.ITEM_COMBINE_FRAGMENT, CombineFragments);
        On(OpCode.SELECT_ITEM, OpenChoiceBox);
        On(OpCode.OPEN_INVENTORY_CHEST_ITEM, OpenChests);
        On(OpCode.ITEM_DISMANTLE, Sell);
        On(OpCode.COSTUME_SELL, SellCostume);
        On(OpCode.ITEM_LOCK, SetLocked);
        On(OpCode.HERO_ITEM_EQUIP, Equip);
    }

    private LogicCode CombineFragments(Request request)
    {
        var (type, id, count) = ((ResourceType)request.Body.GetByte(), request.Body.GetInt(), request.Body.GetInt());
        var inventory = request.Account.Bag;
        // The lower bound matters as much as the upper one: a negative count would turn the
        // deduction below into a gain.
        if (count is < 1 or > MaxCountPerRequest || !FragmentCosts.IsFragment(type) || Server.RuleBook.Find(type, id) is not { } item)
            return LogicCode.INVALID_INPUT_DATA;
        // A costume can't be owned twice: the fragments would be lost.
        if (type == ResourceType.CostumeFragment && (count > 1 || inventory.Costumes.Contains(id))) return LogicCode.INVALID_INPUT_DATA;
        // The cost grows with the count: at 20 fragments for a rarity, three items need 60. A cost
        // of 0 is refused below, since the items would otherwise be free.
        var requiredFragments = count * Server.GetTable(AssetPaths.FragmentCosts).GetFragmentCount(item.Rarity);
        if (requiredFragments == 0 || inventory.GetCount(type, id) < requiredFragments) return LogicCode.NOT_ENOUGH_RESOURCES;
        // Reserves one slot per result whatever its type, because a drawn reward isn't known yet.
        if (inventory.FreeSlots(Server.RuleBook) < count) return LogicCode.ITEM_FULL_SLOT;
        inventory.Change(type, id, -requiredFragments);
        // Equipment and costumes share their fragment's id, while other fragments draw from the
        // item's loot table. The sequence is lazy: each draw happens when Grant's callee
        // enumerates it, after the fragments have been deducted.
        Grant(request, Enumerable.Range(0, count).Select(_ => type switch
        {
            ResourceType.EquipmentFragment => new Resource(ResourceType.Equipment, id, 1),
            ResourceType.CostumeFragment => new Resource(ResourceType.Costume, id, 1),
            _ => Server.Rewards.Draw(request.Account, item.LootTableId),
        }));
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Opens a choice box. The rewards sent by the client only identify the choices; the amounts that are granted come
    /// from the table.
    /// </summary>
    private LogicCode OpenChoiceBox(Request request)
    {
        var id = request.Body.GetInt();
        var inventory = request.Account.Bag;
        if (Server.RuleBook.Find(ResourceType.ItemSelect, id, request.Account.Info.ServerId) is not { } choiceBox
            || inventory.GetCount(ResourceType.ItemSelect, id) < 1)
            return LogicCode.ITEM_NOT_FOUND;
        // Malformed JSON arrives here as null. The number of choices must match exactly, so
        // choosing fewer than the box allows is refused too.
        if (ReadChoices(request.Body.GetString(isShortString: false)) is not { } choices || choices.Count != choiceBox.MaxChoices)
            return LogicCode.INVALID_INPUT_DATA;
        // FindAll returns a new list, so removing entries from it below leaves the shared table
        // intact. Heroes and costumes already owned can't be chosen.
        var availableRewards = choiceBox.Rewards.FindAll(reward => !IsOwned(request.Account, reward));
        var chosen = new List<Resource>();
        foreach (var choice in choices)
        {
            // A null entry in the client's list matches nothing, because its type compares as
            // null, and so ends in a refusal.
            if (availableRewards.Find(reward => reward.Type == choice?.Type && reward.Id == choice.Id && reward.Value == choice.Value) is not { } reward)
                return LogicCode.INVALID_INPUT_DATA;
            // Each table entry can be taken once: choosing A twice from a box with A and B fails
            // on the second A.
            availableRewards.Remove(reward);
            chosen.Add(reward);
        }
        // Only gear needs free slots here; two pieces fit into exactly two free ones.
        if (chosen.Count(reward => reward.Type == ResourceType.Equipment) > inventory.FreeSlots(Server.RuleBook)) return LogicCode.ITEM_FULL_SLOT;
        // The box is used up only now, after every choice has been matched, so a refusal costs
        // nothing.
        inventory.Change(ResourceType.ItemSelect, id, -1);
        Grant(request, chosen);
        return LogicCode.SUCCESS;
    }

    private LogicCode OpenChests(Request request)
    {
        var (id, count) = (request.Body.GetInt(), request.Body.GetInt());
        var inventory = request.Account.Bag;
        if (count is < 1 or > MaxCountPerRequest || Server.RuleBook.Find(ResourceType.ChestItem, id) is not { } chest) return LogicCode.INVALID_INPUT_DATA;
        if (inventory.GetCount(ResourceType.ChestItem, id) < count) return LogicCode.NOT_ENOUGH_RESOURCES;
        // Assumes the worst case of one piece of gear per chest. Five chests with three free slots
        // are refused, but only if the loot table contains equipment at all.
        if (inventory.FreeSlots(Server.RuleBook) < count && Server.Rewards.GetLootTable(request.Account, chest.LootTableId).HasEquipment)
            return LogicCode.ITEM_FULL_SLOT;
        inventory.Change(ResourceType.ChestItem, id, -count);
        Grant(request, Enumerable.Range(0, count).Select(_ => Server.Rewards.Draw(request.Account, chest.LootTableId)));
        // The id and count follow the rewards' JSON, and the client has to read them in this
        // order.
        request.Answer.PutInt(id);
        request.Answer.PutInt(count);
        return LogicCode.SUCCESS;
    }

    private LogicCode Sell(Request request)
    {
        var message = request.Body.GetJson<ItemSellMessage>();
        var change = Selling.Sell(request.Account, message);
        if (!change.IsPossible) return change.Result;
        // ToList fixes the price while the sold items are still in the account; a lazy sequence
        // would be evaluated after Apply.
        var price = Selling.GetSaleRewards(request.Account, message, Server.RuleBook).ToList();
        change.Apply();
        Server.CountAction(request.Account, QuestType.SELL_GEAR_QUEST, message.EquipmentUIds.Count);
        Grant(request, price);
        return LogicCode.SUCCESS;
    }

    /// <summary>Sells a costume. Costumes that a hero wears, and the heroes' original ones, can't be sold.</summary>
    private LogicCode SellCostume(Request request)
    {
        var id = request.Body.GetShort();
        var inventory = request.Account.Bag;
        if (!inventory.Costumes.Contains(id)) return LogicCode.ITEM_NOT_FOUND;
        // The list pattern takes the first reward as the price and ignores further ones. A costume
        // without rewards has no price and is refused.
        if (request.Account.Heroes.Heroes.Exists(hero => hero.CostumeId == id)
            || Server.RuleBook.Find(ResourceType.Costume, id) is not { Rewards: [var price, ..] })
            return LogicCode.INVALID_INPUT_DATA;
        inventory.Change(ResourceType.Costume, id, -1);
        Grant(request, [price]);
        request.Answer.PutShort(id);
        return LogicCode.SUCCESS;
    }

    /// <summary>Locks or unlocks a piece of gear, also an equipped one.</summary>
    private static LogicCode SetLocked(Request request)
    {
        var (uid, isLocked) = (request.Body.GetInt(), request.Body.GetBool());
        if (request.Account.FindGear(uid) is not { } piece) return LogicCode.ITEM_NOT_FOUND;
        // Sets the requested state instead of toggling it, so repeating a request changes nothing
        // and still succeeds.
        piece.LockState = isLocked ? 1 : 0;
        request.Answer.PutInt(uid);
        request.Answer.PutBool(isLocked);
        return LogicCode.SUCCESS;
    }

    /// <summary>Changes a hero's equipment. If one item is missing or doesn't fit, nothing changes.</summary>
    private LogicCode Equip(Request request)
    {
        var (heroId, count) = (request.Body.GetByte(), request.Body.GetByte());
        var (bag, hero) = (request.Account.Bag, request.Account.Heroes.GetPlayerHero(heroId));
        if (hero is null) return LogicCode.HERO_NOT_FOUND;
        var changes = new (EquipmentType Slot, int Id)[count];
        // Reads all changes before the first check, so that they can be validated as a whole and
        // then applied. A count of 0 passes through and succeeds without effect.
        for (var i = 0; i < count; i++) changes[i] = ((EquipmentType)request.Body.GetByte(), request.Body.GetInt());
        foreach (var (slot, id) in changes)
        {
            // This id stands for emptying the slot, so there is no item to look up; the space it
            // needs is checked after the loop.
            if (id == Equipping.NoItem) continue;
            // The meaning of the id depends on the slot: for a skin it is the costume's rule book
            // id, otherwise the uid of a piece in the bag, whose own id leads to the rule book.
            var item = slot == EquipmentType.Skin
                ? bag.Costumes.Contains(id) ? Server.RuleBook.Find(ResourceType.Costume, id) : null
                : bag.GetEquipment(id) is { } piece ? Server.RuleBook.Find(ResourceType.Equipment, piece.Id) : null;
            if (item is null) return LogicCode.ITEM_NOT_FOUND;
            if (!item.CanBeWornBy(heroId, slot)) return LogicCode.ITEM_HERO_FORBIDDEN;
        }
        // Counts only slots that are emptied and hold something now. Emptying two filled slots and
        // a bare one needs two free slots; replacing a piece isn't counted.
        if (changes.Count(change => change.Id == Equipping.NoItem && hero.Equipment.ContainsKey((int)change.Slot)) > bag.FreeSlots(Server.RuleBook))
            return LogicCode.ITEM_FULL_SLOT;
        foreach (var (slot, id) in changes) Equipping.Equip(bag, hero, slot, id);
        // Runs after the loop so that the report is based on the new equipment.
        if (heroId == PlayerHeroes.DeraZududedId) Server.Feature<DeraZududedFeature>().ReportLevels(request.Account);
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Writes at the current end of the answer, so fields that a handler adds later come after the
    /// rewards.
    /// </summary>
    private void Grant(Request request, IEnumerable<Resource> resources) =>
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, resources));

    /// <summary>
    /// Turns unreadable JSON into null, so the caller can answer with a result code instead of an
    /// exception. Entries may be null as well.
    /// </summary>
    private static List<Resource?>? ReadChoices(string text)
    {
        try
        {
            return Json.Read<List<Resource?>>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>
    /// Only heroes and costumes are treated as unique; other types can be received repeatedly and
    /// never count as owned.
    /// </summary>
    private static bool IsOwned(Account account, Resource reward) => reward.Type switch
    {
        ResourceType.Hero => account.Heroes.IsUnlocked(reward.Id),
        ResourceType.Costume => account.Bag.Costumes.Contains(reward.Id),
        _ => false,
    };
}
