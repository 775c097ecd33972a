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
    }

    private LogicCode Combine(Request request)
    {
        var (type, id, count) = ((TypeResources)request.Body.GetByte(), request.Body.GetInt(), request.Body.GetInt());
        var inventory = request.Account.Get<PlayerInventory>();
        if (count is < 1 or > MostAtOnce || !FragmentNumbers.IsFragment(type) || Server.Rewards.Find(type, id) is not { } item)
            return LogicCode.INVALID_INPUT_DATA;
        // Nobody has a costume twice: the fragments would be lost.
        if (type == TypeResources.CostumeFragment && (count > 1 || inventory.ListCostume.Contains(id))) return LogicCode.INVALID_INPUT_DATA;
        var needed = count * Server.Rules<FragmentNumbers>(Loaders.FragmentNumbers.Path).Of(item.Rarity);
        if (needed == 0 || inventory.GetCount(type, id) < needed) return LogicCode.NOT_ENOUGH_RESOURCES;
        var room = Server.Rules<InventorySlotData>(Loaders.InventorySlotData.Path).GetCapacity(inventory.Level);
        if (room - inventory.Equipments.Count < count) return LogicCode.ITEM_FULL_SLOT;
        inventory.Change(type, id, -needed);
        Grant(request, Enumerable.Range(0, count).Select(_ => type switch
        {
            TypeResources.EquipmentFragment => new Resource(TypeResources.Equipment, id, 1),
            TypeResources.CostumeFragment => new Resource(TypeResources.Costume, id, 1),
            _ => Server.Rewards.Draw(item.Pack),
        }));
        return LogicCode.SUCCESS;
    }

    /// <summary>What the client sends only says which ones it means.</summary>
    private LogicCode Select(Request request)
    {
        var id = request.Body.GetInt();
        var inventory = request.Account.Get<PlayerInventory>();
        if (Server.Rewards.Find(TypeResources.ItemSelect, id) is not { } gift || inventory.GetCount(TypeResources.ItemSelect, id) < 1)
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
        inventory.Change(TypeResources.ItemSelect, id, -1);
        Grant(request, chosen);
        return LogicCode.SUCCESS;
    }

    private LogicCode OpenChests(Request request)
    {
        var (id, count) = (request.Body.GetInt(), request.Body.GetInt());
        var inventory = request.Account.Get<PlayerInventory>();
        if (count is < 1 or > MostAtOnce || Server.Rewards.Find(TypeResources.ChestItem, id) is not { } chest) return LogicCode.INVALID_INPUT_DATA;
        if (inventory.GetCount(TypeResources.ChestItem, id) < count) return LogicCode.NOT_ENOUGH_RESOURCES;
        inventory.Change(TypeResources.ChestItem, id, -count);
        Grant(request, Enumerable.Range(0, count).Select(_ => Server.Rewards.Draw(chest.Pack)));
        request.Answer.PutInt(id);
        request.Answer.PutInt(count);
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
        TypeResources.Hero => account.Get<PlayerHeroes>().IsUnlock(reward.Id),
        TypeResources.Costume => account.Get<PlayerInventory>().ListCostume.Contains(reward.Id),
        _ => false,
    };
}
