namespace Eightfold.Server;

/// <summary>Unfolds the maps of expeditions, and folds them anew for who wants to go elsewhere.</summary>
public sealed class ExpeditionFeature : Feature
{
    /// <summary>All maps are folded alike.</summary>
    private const int Folded = 1;

    public ExpeditionFeature() => On(OpCode.RE_ROLL_ITEM_MAP, Reroll);

    /// <summary>The map stays the same, with its tries; only its land is another one.</summary>
    private LogicCode Reroll(Request request)
    {
        var (account, uid) = (request.Account, request.Body.GetInt());
        if (Server.Treasury.Settle(account, ExpeditionBattles.Reroll(Server.BuyerOf(account), uid)) is var refusal and not LogicCode.SUCCESS) return refusal;
        var map = account.Bag.ItemMapExpeditions.Find(map => map.UId == uid)!;
        var before = map.Id;
        while (map.Id == before) map.Id = Server.Rewards.Unfold(Folded);
        return LogicCode.SUCCESS;
    }
}
