namespace Eightfold.Server;

/// <summary>Makes gear and runes better: what can be reckoned is done by the rules, what is left to chance is drawn here.</summary>
public sealed class ForgeFeature : Feature
{
    public ForgeFeature()
    {
        On(OpCode.ITEM_UPGRADE, Enhance);
        On(OpCode.ITEM_FUSE, Fuse);
        On(OpCode.AWAKEN_ITEM, Awaken);
        On(OpCode.ITEM_EQUIP_RUNE, SetRune);
        On(OpCode.ITEM_REMOVE_RUNE, request => Settle(request, Runes.TakeOut(request.Account, request.Body.GetInt(), request.Body.GetByteList(), Server.Book)));
        On(OpCode.ITEM_COMBINE_RUNE, CombineRunes);
        On(OpCode.ITEM_UPGRADE_SLOT, request => Settle(request, BagRoom.Enlarge(request.Account, Server.Book)));
        foreach (var kind in Enum.GetValues<RollKind>()) Roll(kind);
    }

    private LogicCode Enhance(Request request)
    {
        var fed = request.Body.GetJson<ItemUpgradeMessage>();
        var deal = Enhancing.Enhance(request.Account, fed, Server.Book);
        var result = Settle(request, deal);
        if (result != LogicCode.SUCCESS) return result;
        foreach (var cost in deal.Costs) Server.Count(request.Account, QuestType.SPEND_AT_FORGE, cost.Value, (int)cost.MoneyType);
        var piece = request.Account.FindPiece(fed.ItemUId)!;
        var item = KindOf(piece);
        Server.Count(request.Account, QuestType.ITEM_ENHANCE_COUNT);
        Server.Count(request.Account, QuestType.ITEM_LEVEL_REACH, piece.Level, (int)item.Rarity);
        if (item.Rarity == RarityType.Unique) Server.Count(request.Account, QuestType.ITEM_ENHANCE_UNIQUE);
        if (item.ItemType == EquipmentType.Weapon && item.Rarity is RarityType.Unique or RarityType.Legendary)
            Server.Count(request.Account, item.Rarity == RarityType.Unique ? QuestType.ITEM_ENHANCE_WEAPON_UNIQUE : QuestType.ITEM_ENHANCE_WEAPON_LEGENDARY);
        return result;
    }

    /// <summary>Of each group one piece comes, of the kind of one of them.</summary>
    private LogicCode Fuse(Request request)
    {
        // The first byte only says how many pairs there are, and three aren't any.
        request.Body.GetByte();
        var pieces = new List<int>();
        while (request.Body.Left >= sizeof(int)) pieces.Add(request.Body.GetInt());
        var deal = Fusing.Fuse(request.Account, pieces, Server.Book);
        if (!deal.IsPossible) return deal.Refusal;
        var results = Fusing.Groups(request.Account, pieces).Select(group => Fusing.Results(group, Server.Book)[Server.Random.Next(group.Count)].Id).ToList();
        deal.Do();
        Server.Count(request.Account, QuestType.ITEM_FUSE, results.Count);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, results.Select(id => new Resource(TypeResources.Equipment, id, 1))).Items);
        return LogicCode.SUCCESS;
    }

    private LogicCode Awaken(Request request)
    {
        var message = request.Body.GetJson<ItemAwakenMessage>();
        var result = Settle(request, Awakening.Awaken(request.Account, message, Server.Book, piece => Server.Rewards.DrawAwakening(piece, Server.Random)));
        if (result != LogicCode.SUCCESS) return result;
        var piece = request.Account.FindPiece(message.ItemUId)!;
        Server.Count(request.Account, QuestType.ITEM_AWAKEN);
        if (KindOf(piece) is { ItemType: EquipmentType.Weapon, Rarity: RarityType.Legendary })
            Server.Count(request.Account, QuestType.ITEM_AWAKEN_WEAPON_LEGENDARY);
        request.Answer.PutJson(new FullReward { Items = [piece] });
        return LogicCode.SUCCESS;
    }

    private LogicCode SetRune(Request request)
    {
        var (piece, rune) = (request.Body.GetInt(), request.Body.GetShort());
        return Settle(request, Runes.Set(request.Account, piece, rune, Server.Book), QuestType.ITEM_RUNE_EQUIP);
    }

    private LogicCode CombineRunes(Request request)
    {
        var rune = request.Body.GetShort();
        var result = Settle(request, Runes.Combine(request.Account, rune, Server.Book));
        if (result == LogicCode.SUCCESS)
            Server.Count(request.Account, QuestType.COLLECT_RUNE_RARITY, 1, (int)Server.Book.Find(TypeResources.Rune, rune + Runes.NextRarity)!.Rarity);
        return result;
    }

    /// <summary>Whoever draws pays and sees; whoever confirms takes the latest draw or leaves it.</summary>
    private void Roll(RollKind kind)
    {
        On(Rolling.DrawOf(kind), request =>
        {
            var deal = Rolling.Roll(request.Account, request.Body.GetInt(), kind, Server.Book, piece => Server.Rewards.DrawAnew(piece, kind, Server.Random));
            var result = Settle(request, deal);
            if (result != LogicCode.SUCCESS) return result;
            var drawn = request.Account.Bag.Drawn[kind].Options;
            request.Answer.PutJson(kind == RollKind.Awakening ? drawn[0] : drawn);
            return result;
        });
        On(Rolling.ChoiceOf(kind), request => Settle(request, Rolling.Choose(request.Account, kind, request.Body.GetBool())));
    }

    private LogicCode Settle(Request request, Deal deal, QuestType? done = null)
    {
        var result = Server.Treasury.Settle(request.Account, deal);
        if (result == LogicCode.SUCCESS && done is { } quest) Server.Count(request.Account, quest);
        return result;
    }

    private ItemRecord KindOf(PlayerEquipment piece) => Server.Book.Find(TypeResources.Equipment, piece.Id)!;
}
