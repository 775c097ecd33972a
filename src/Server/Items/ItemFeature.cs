using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Turns things of the bag into others: fragments, chests, gifts of choice.</summary>
public sealed class ItemFeature : Feature
{
    private const int MostAtOnce = 10;

    public ItemFeature()
    {
        On(OpCode.ITEM_COMBINE_FRAGMENT, Combine);
        On(OpCode.SELECT_ITEM, Select);
        On(OpCode.OPEN_INVENTORY_CHEST_ITEM, OpenChests);
        On(OpCode.ITEM_DISMANTLE, Sell);
        On(OpCode.COSTUME_SELL, SellCostume);
        On(OpCode.ITEM_LOCK, Lock);
        On(OpCode.HERO_ITEM_EQUIP, Equip);
    }

    private LogicCode Combine(Request request)
    {
        var (type, id, count) = ((TypeResources)request.Body.GetByte(), request.Body.GetInt(), request.Body.GetInt());
        var inventory = request.Account.Bag;
        if (count is < 1 or > MostAtOnce || !FragmentNumbers.IsFragment(type) || Server.Book.Find(type, id) is not { } item)
            return LogicCode.INVALID_INPUT_DATA;
        // Nobody has a costume twice: the fragments would be lost.
        if (type == TypeResources.CostumeFragment && (count > 1 || inventory.ListCostume.Contains(id))) return LogicCode.INVALID_INPUT_DATA;
        var needed = count * Server.Rules(Loaders.FragmentNumbers).Of(item.Rarity);
        if (needed == 0 || inventory.GetCount(type, id) < needed) return LogicCode.NOT_ENOUGH_RESOURCES;
        if (inventory.Room(Server.Book) < count) return LogicCode.ITEM_FULL_SLOT;
        inventory.Change(type, id, -needed);
        Grant(request, Enumerable.Range(0, count).Select(_ => type switch
        {
            TypeResources.EquipmentFragment => new Resource(TypeResources.Equipment, id, 1),
            TypeResources.CostumeFragment => new Resource(TypeResources.Costume, id, 1),
            _ => Server.Rewards.Draw(request.Account, item.Pack),
        }));
        return LogicCode.SUCCESS;
    }

    /// <summary>What the client sends only says which ones it means.</summary>
    private LogicCode Select(Request request)
    {
        var id = request.Body.GetInt();
        var inventory = request.Account.Bag;
        if (Server.Book.Find(TypeResources.ItemSelect, id, request.Account.Info.Server) is not { } gift || inventory.GetCount(TypeResources.ItemSelect, id) < 1)
            return LogicCode.ITEM_NOT_FOUND;
        if (ReadChoices(request.Body.GetString(isShortString: false)) is not { } choices || choices.Count != gift.MaxItemSelect)
            return LogicCode.INVALID_INPUT_DATA;
        var left = gift.Rewards.FindAll(reward => !IsOwned(request.Account, reward));
        var chosen = new List<Resource>();
        foreach (var choice in choices)
        {
            if (left.Find(reward => reward.Type == choice?.Type && reward.Id == choice.Id && reward.Value == choice.Value) is not { } reward)
                return LogicCode.INVALID_INPUT_DATA;
            left.Remove(reward);
            chosen.Add(reward);
        }
        if (chosen.Count(reward => reward.Type == TypeResources.Equipment) > inventory.Room(Server.Book)) return LogicCode.ITEM_FULL_SLOT;
        inventory.Change(TypeResources.ItemSelect, id, -1);
        Grant(request, chosen);
        return LogicCode.SUCCESS;
    }

    private LogicCode OpenChests(Request request)
    {
        var (id, count) = (request.Body.GetInt(), request.Body.GetInt());
        var inventory = request.Account.Bag;
        if (count is < 1 or > MostAtOnce || Server.Book.Find(TypeResources.ChestItem, id) is not { } chest) return LogicCode.INVALID_INPUT_DATA;
        if (inventory.GetCount(TypeResources.ChestItem, id) < count) return LogicCode.NOT_ENOUGH_RESOURCES;
        if (inventory.Room(Server.Book) < count && Server.Rewards.PackFor(request.Account, chest.Pack).HoldsGear) return LogicCode.ITEM_FULL_SLOT;
        inventory.Change(TypeResources.ChestItem, id, -count);
        Grant(request, Enumerable.Range(0, count).Select(_ => Server.Rewards.Draw(request.Account, chest.Pack)));
        request.Answer.PutInt(id);
        request.Answer.PutInt(count);
        return LogicCode.SUCCESS;
    }

    private LogicCode Sell(Request request)
    {
        var sold = request.Body.GetJson<ItemSellMessage>();
        var deal = Selling.Sell(request.Account, sold);
        if (!deal.IsPossible) return deal.Refusal;
        var price = Selling.Price(request.Account, sold, Server.Book).ToList();
        deal.Do();
        Server.Count(request.Account, QuestType.SELL_GEAR_QUEST, sold.ListItemsUIds.Count);
        Grant(request, price);
        return LogicCode.SUCCESS;
    }

    /// <summary>Not while somebody wears it, nor what a hero came in.</summary>
    private LogicCode SellCostume(Request request)
    {
        var id = request.Body.GetShort();
        var inventory = request.Account.Bag;
        if (!inventory.ListCostume.Contains(id)) return LogicCode.ITEM_NOT_FOUND;
        if (request.Account.Heroes.Heroes.Exists(hero => hero.Skin == id) || Server.Book.Find(TypeResources.Costume, id) is not { Rewards: [var price, ..] })
            return LogicCode.INVALID_INPUT_DATA;
        inventory.Change(TypeResources.Costume, id, -1);
        Grant(request, [price]);
        request.Answer.PutShort(id);
        return LogicCode.SUCCESS;
    }

    /// <summary>Worn pieces too.</summary>
    private static LogicCode Lock(Request request)
    {
        var (uid, isLock) = (request.Body.GetInt(), request.Body.GetBool());
        if (request.Account.FindPiece(uid) is not { } piece) return LogicCode.ITEM_NOT_FOUND;
        piece.LockState = isLock ? 1 : 0;
        request.Answer.PutInt(uid);
        request.Answer.PutBool(isLock);
        return LogicCode.SUCCESS;
    }

    /// <summary>All of it, or nothing where one thing isn't there or doesn't fit.</summary>
    private LogicCode Equip(Request request)
    {
        var (heroId, count) = (request.Body.GetByte(), request.Body.GetByte());
        var (bag, hero) = (request.Account.Bag, request.Account.Heroes.GetPlayerHero(heroId));
        if (hero is null) return LogicCode.HERO_NOT_FOUND;
        var changes = new (EquipmentType Slot, int Id)[count];
        for (var i = 0; i < count; i++) changes[i] = ((EquipmentType)request.Body.GetByte(), request.Body.GetInt());
        foreach (var (slot, id) in changes)
        {
            if (id == Wearing.Nothing) continue;
            var thing = slot == EquipmentType.Skin
                ? bag.ListCostume.Contains(id) ? Server.Book.Find(TypeResources.Costume, id) : null
                : bag.GetEquipment(id) is { } piece ? Server.Book.Find(TypeResources.Equipment, piece.Id) : null;
            if (thing is null) return LogicCode.ITEM_NOT_FOUND;
            if (!thing.Fits(heroId, slot)) return LogicCode.ITEM_HERO_FORBIDDEN;
        }
        if (changes.Count(change => change.Id == Wearing.Nothing && hero.Equipment.ContainsKey((int)change.Slot)) > bag.Room(Server.Book))
            return LogicCode.ITEM_FULL_SLOT;
        foreach (var (slot, id) in changes) Wearing.Wear(bag, hero, slot, id);
        if (heroId == DeraZududedFeature.HeroId) Server.Feature<DeraZududedFeature>().JudgeWeapon(request.Account);
        return LogicCode.SUCCESS;
    }

    private void Grant(Request request, IEnumerable<Resource> promised) =>
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, promised));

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

    private static bool IsOwned(Account account, Resource reward) => reward.Type switch
    {
        TypeResources.Hero => account.Heroes.IsUnlock(reward.Id),
        TypeResources.Costume => account.Bag.ListCostume.Contains(reward.Id),
        _ => false,
    };
}
