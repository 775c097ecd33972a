namespace Eightfold.Server;

/// <summary>Hands out what the tables promise: draws what is left to chance, and makes each piece of gear.</summary>
public sealed class Rewards(GameServer server)
{
    /// <summary>Gives it to the account, and answers what the player is to be told. Gear that no bag can hold any more is taken apart at once.</summary>
    public FullReward Grant(Account account, IEnumerable<Resource> promised)
    {
        var reward = Make(account, promised);
        if (TakeOut(account, reward) is { Count: > 0 } left)
            reward.Rewards = Resource.Combine([
                .. reward.Rewards, .. left.SelectMany(piece => server.Rules(Loaders.AwakenData).GetSellItemReward(piece, server.Book.RarityOf(piece)))
            ]);
        server.Treasury.Give(account, reward);
        return reward;
    }

    /// <summary>The same for what was paid, and for the steps of passes and the like: such gear comes by mail, and waits there.</summary>
    public FullReward Deliver(Account account, IEnumerable<Resource> paid)
    {
        var reward = Make(account, paid);
        if (TakeOut(account, reward) is { Count: > 0 } left)
            server.Mails.Send(account, new PlayerMail
            {
                Subject = "mail_no_room", Content = "mail_no_room_content", SenderName = "Eightfold", EquipmentRewards = left
            });
        server.Treasury.Give(account, reward);
        return reward;
    }

    /// <summary>The same for what the account gets later.</summary>
    internal FullReward Make(Account account, IEnumerable<Resource> promised)
    {
        var reward = new FullReward();
        foreach (var resource in promised) Add(account, account.Promise(resource), reward);
        reward.Rewards = Resource.Combine(reward.Rewards);
        return reward;
    }

    public Resource Draw(Account account, int pack) => PackFor(account, pack).Draw(server.Random);

    /// <summary>What the same chest holds can differ from server to server.</summary>
    public ItemRatePack PackFor(Account account, int pack) => server.Rules(Loaders.ItemRatePacks, account.Info.Server)[pack]!;

    private void Add(Account account, Resource promised, FullReward reward)
    {
        if (promised.Type == TypeResources.Pet)
        {
            for (var i = 0; i < promised.Value; i++) reward.Pets.Add(Hatch(promised.Id, ++account.Bag.UniqueIdCurrent, server.Random));
            return;
        }
        if (promised.Type is TypeResources.EventExpeditionMap or TypeResources.EventExpeditionMapRandom)
        {
            for (var i = 0; i < promised.Value; i++)
                reward.PlayerItemMaps.Add(DrawMap(promised.Type == TypeResources.EventExpeditionMap ? promised.Id : Unfold(promised.Id),
                    ++account.Bag.UniqueIdCurrent));
            return;
        }
        if (promised.Type is not (TypeResources.Equipment or TypeResources.RandomItem))
        {
            reward.Rewards.Add(promised);
            return;
        }
        for (var i = 0; i < promised.Value; i++)
            if (promised.Type == TypeResources.Equipment) reward.Items.Add(Make(promised.Id, ++account.Bag.UniqueIdCurrent, server.Random));
            else Add(account, Draw(account, server.Book.Find(TypeResources.RandomItem, promised.Id)!.Pack), reward);
    }

    /// <summary>Where a folded map turns out to lead.</summary>
    internal int Unfold(int folded) =>
        server.Rules(Loaders.ExpeditionRatePacks)[server.Book.Find(TypeResources.EventExpeditionMapRandom, folded)!.Pack]!.Draw(server.Random).Id;

    private PlayerItemMap DrawMap(int land, int uid) =>
        new() { UId = uid, Id = land, NumberTry = server.Rules(Loaders.EventExpeditionMapRewardData).Collections[0].Content[land]!.Retry };

    /// <summary>The pieces that no bag can hold any more.</summary>
    private static List<PlayerEquipment> TakeOut(Account account, FullReward reward)
    {
        var places = Math.Clamp(BagRoom.Most - account.Bag.Equipments.Count, 0, reward.Items.Count);
        var left = reward.Items[places..];
        reward.Items.RemoveRange(places, left.Count);
        return left;
    }

    /// <summary>A new piece, with a main stat and options as good as luck has it.</summary>
    internal PlayerEquipment Make(int id, int uid, Random random)
    {
        var item = server.Book.Find(TypeResources.Equipment, id)!;
        return new PlayerEquipment
        {
            UId = uid,
            Id = id,
            MainValue = server.Rules(Loaders.MainOpts).Find((int)item.ItemType, item.Rarity)!.Value.Draw(random),
            ListOpt = DrawOptions(item, server.Rules(Loaders.OptionNumbers).Draw(item.Rarity, random), random),
            ListSocket = [.. Enumerable.Repeat(-1, server.Rules(Loaders.SocketNumbers).Draw(item.Rarity, random))],
        };
    }

    /// <summary>
    /// A young pet: what it always does for its hero and what wakes up in it later are left to luck. The rarer it is, the more there is in it.
    /// </summary>
    internal Pet Hatch(int id, int uid, Random random)
    {
        var rarity = server.Book.Find(TypeResources.Pet, id)!.Rarity;
        var options = server.Rules(Loaders.PetOptData).Of(rarity);
        return new Pet
        {
            UId = uid,
            PetId = id,
            Level = 1,
            PassiveSkillId = server.Rules(Loaders.PetPassiveSkillDataAsset).Draw(random),
            ListOpt = [.. Enumerable.Range(0, (int)rarity).Select(_ => options[random.Next(options.Count)]).Select(option => option.Draw(random))],
        };
    }

    /// <summary>What a piece could have instead; nothing changes.</summary>
    internal List<PlayerItemOpt> DrawAnew(PlayerEquipment piece, RollKind kind, Random random)
    {
        var item = server.Book.Find(TypeResources.Equipment, piece.Id)!;
        return kind switch
        {
            RollKind.Options => DrawOptions(item, piece.ListOpt.Count, random),
            RollKind.Values => piece.ListOpt.ConvertAll(option => DrawValue(item, option.Id, random)),
            _ => [DrawAwakening(piece, random)],
        };
    }

    /// <summary>Fewer where there aren't so many for such a piece.</summary>
    private List<PlayerItemOpt> DrawOptions(ItemRecord item, int count, Random random)
    {
        var (rates, drawn) = (server.Rules(Loaders.OptionRates).Of(item.ItemType), new List<PlayerItemOpt>());
        while (drawn.Count < count && OptionRates.Draw(rates, drawn, (int)item.Rarity, random) is >= 0 and var id) drawn.Add(DrawValue(item, id, random));
        return drawn;
    }

    /// <summary>What a first star brings, as strong as the stars of the piece make it.</summary>
    internal PlayerItemOpt DrawAwakening(PlayerEquipment piece, Random random)
    {
        var (awakening, rarity) = (server.Rules(Loaders.AwakenData), server.Book.RarityOf(piece));
        var options = awakening.OptionsOf(rarity);
        var id = options[random.Next(options.Count)];
        return PlayerItemOpt.Of(id, awakening.GetValue(id, rarity, piece.AwakenStar, piece.AwakenPreUpLevel));
    }

    private PlayerItemOpt DrawValue(ItemRecord item, int id, Random random) =>
        server.Rules(Loaders.SubOpts).Find(id, item.Rarity)!.Draw(random);
}
