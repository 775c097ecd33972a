namespace Eightfold.Server;

/// <summary>Rerolls the land of an expedition map.</summary>
public sealed class ExpeditionFeature : Feature
{
    /// <summary>Id of the unidentified map item. Its loot table contains all lands.</summary>
    private const int UnidentifiedMapId = 1;

    public ExpeditionFeature() => On(OpCode.RE_ROLL_ITEM_MAP, Reroll);

    /// <summary>Draws another land for a map, and keeps the rest, such as the remaining tries.</summary>
    private LogicCode Reroll(Request request)
    {
        var (account, uid) = (request.Account, request.Body.GetInt());
        if (Server.Treasury.Execute(account, ExpeditionBattles.Reroll(Server.ContextOf(account), uid)) is var code and not LogicCode.SUCCESS) return code;
        var map = account.Bag.ExpeditionMaps.Find(map => map.UId == uid)!;
        var previousLand = map.Id;
        while (map.Id == previousLand) map.Id = Server.Rewards.DrawLand(UnidentifiedMapId);
        return LogicCode.SUCCESS;
    }
}
