/*
 * Answers requests to equip, unequip, feed, hatch and sell pets, and to enlarge their inventory.
 * PetCare and PetFeeding turn a request into a change, which most handlers pass to the treasury to
 * execute. Hatch and Sell instead check and apply the change themselves, because they grant
 * something in return afterwards.
 */
namespace Eightfold.Server;

/// <summary>Assigns, feeds, hatches and sells pets.</summary>
public sealed class PetFeature : Feature
{
    public PetFeature()
    {
        On(OpCode.EQUIP_PET, Assign);
        On(OpCode.UNEQUIP_PET, Unassign);
        On(OpCode.OPEN_PET_EGG, Hatch);
        On(OpCode.PET_INVENTORY_UPGRADE_SLOT, request => Server.Treasury.Execute(request.Account, PetCare.Enlarge(request.Account, Server.RuleBook)));
        On(OpCode.PET_UPGRADE, request =>
            Server.Treasury.Execute(request.Account, PetFeeding.Feed(request.Account, request.Body.GetJson<PetUpgradeMessage>(), Server.RuleBook)));
        On(OpCode.PET_THINGS_SELL, Sell);
    }

    /// <summary>Assigns a pet to a hero. The request contains a list, although a hero can only have one.</summary>
    private LogicCode Assign(Request request)
    {
        // The tuple is evaluated from left to right, so the hero's id is read before the count.
        // Swapping the two would misread the request.
        var (heroId, count) = (request.Body.GetByte(), request.Body.GetByte());
        if (count != 1) return LogicCode.INVALID_INPUT_DATA;
        var petUid = request.Body.GetInt();
        request.Answer.PutShort(heroId);
        request.Answer.PutShort((short)petUid);
        return Server.Treasury.Execute(request.Account, PetCare.AssignToHero(request.Account, heroId, petUid));
    }

    private LogicCode Unassign(Request request)
    {
        var heroId = request.Body.GetByte();
        request.Answer.PutShort(heroId);
        return Server.Treasury.Execute(request.Account, PetCare.RemoveFromHero(request.Account, heroId, Server.RuleBook));
    }

    private LogicCode Hatch(Request request)
    {
        var (eggId, count) = (request.Body.GetInt(), request.Body.GetInt());
        var change = PetCare.Hatch(request.Account, eggId, count, Server.RuleBook);
        // Leaves before anything is drawn or granted, so a refused change costs and yields
        // nothing.
        if (!change.IsPossible) return change.Result;
        change.Apply();
        var kind = Server.RuleBook.Find(ResourceType.PetEgg, eggId)!;
        // One draw for each egg, so a count of 3 gives three separate results. Without a loot
        // table, the egg gives its first reward. The sequence is lazy: the draws happen while
        // Grant enumerates it, and enumerating it again would draw anew.
        var hatched = Enumerable.Range(0, count)
            .Select(_ => Server.GetTable(AssetPaths.PetLootTables)[kind.LootTableId]?.Draw(Server.Random) ?? kind.Rewards[0]);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, hatched));
        request.Answer.PutInt(eggId);
        request.Answer.PutInt(count);
        return LogicCode.SUCCESS;
    }

    private LogicCode Sell(Request request)
    {
        var soldPetUids = request.Body.GetJson<PetSellMessage>().PetUIds;
        var change = PetCare.Sell(request.Account, soldPetUids);
        if (!change.IsPossible) return change.Result;
        // Prices are worked out before the change is applied, while the pets can still be found in
        // the account. ConvertAll fills the list at once, so nothing is looked up after the sale.
        var price = soldPetUids.ConvertAll(uid => PetCare.PriceOf(request.Account.FindPet(uid)!, Server.RuleBook));
        change.Apply();
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, price));
        return LogicCode.SUCCESS;
    }
}
