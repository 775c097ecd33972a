namespace Eightfold.Server;

/// <summary>Grants rewards to accounts. Draws random rewards, and creates gear, pets and expedition maps.</summary>
public sealed class Rewards(GameServer server)
{
    /// <summary>Maximum pieces of gear in a mail. They can only be claimed together, so they have to fit into the smallest bag.</summary>
    private const int MaxGearPerMail = 50;

    /// <summary>Grants rewards, and returns what to show to the player. Gear beyond the maximum size of the bag is mailed instead.</summary>
    public FullReward Grant(Account account, IEnumerable<Resource> resources)
    {
        var reward = Create(account, resources);
        var space = Math.Clamp(BagCapacity.MaxPieces - account.Bag.Equipments.Count, 0, reward.Equipment.Count);
        if (reward.Equipment[space..] is { Count: > 0 } excess)
        {
            reward.Equipment.RemoveRange(space, excess.Count);
            foreach (var pieces in excess.Chunk(MaxGearPerMail))
                server.Mails.Send(account, new PlayerMail
                {
                    SubjectKey = "mail_no_room", ContentKey = "mail_no_room_content", SenderName = "Eightfold", EquipmentRewards = [.. pieces]
                });
        }
        server.Treasury.Give(account, reward);
        return reward;
    }

    /// <summary>Draws and creates rewards without adding them to the account.</summary>
    internal FullReward Create(Account account, IEnumerable<Resource> resources)
    {
        var reward = new FullReward();
        foreach (var resource in resources) Add(account, account.ReplaceDuplicateCostume(resource), reward);
        reward.Resources = Resource.Combine(reward.Resources);
        return reward;
    }

    public Resource Draw(Account account, int lootTableId) => GetLootTable(account, lootTableId).Draw(server.Random);

    /// <summary>Returns the loot table of a chest or random item. It can differ between servers.</summary>
    public LootTable GetLootTable(Account account, int lootTableId) => server.GetTable(AssetPaths.LootTables, account.Info.ServerId)[lootTableId]!;

    private void Add(Account account, Resource resource, FullReward reward)
    {
        if (resource.Type == ResourceType.Pet)
        {
            for (var i = 0; i < resource.Value; i++) reward.Pets.Add(CreatePet(resource.Id, ++account.Bag.LastUniqueId, server.Random));
            return;
        }
        if (resource.Type is ResourceType.EventExpeditionMap or ResourceType.EventExpeditionMapRandom)
        {
            for (var i = 0; i < resource.Value; i++)
                reward.ExpeditionMaps.Add(DrawMap(resource.Type == ResourceType.EventExpeditionMap ? resource.Id : DrawLand(resource.Id),
                    ++account.Bag.LastUniqueId));
            return;
        }
        if (resource.Type is not (ResourceType.Equipment or ResourceType.RandomItem))
        {
            reward.Resources.Add(resource);
            return;
        }
        for (var i = 0; i < resource.Value; i++)
            if (resource.Type == ResourceType.Equipment) reward.Equipment.Add(CreateGear(resource.Id, ++account.Bag.LastUniqueId, server.Random));
            else Add(account, Draw(account, server.RuleBook.Find(ResourceType.RandomItem, resource.Id)!.LootTableId), reward);
    }

    /// <summary>Draws the land of an unidentified expedition map.</summary>
    internal int DrawLand(int unidentifiedMapId)
    {
        var map = server.RuleBook.Find(ResourceType.EventExpeditionMapRandom, unidentifiedMapId)!;
        return server.GetTable(AssetPaths.ExpeditionMapLootTables)[map.LootTableId]!.Draw(server.Random).Id;
    }

    private ExpeditionMap DrawMap(int landId, int uid) =>
        new() { UId = uid, Id = landId, TriesLeft = server.GetTable(AssetPaths.ExpeditionDestinations).Collections[0].Content[landId]!.TryCount };

    /// <summary>Creates a piece of gear with a random main stat, random bonuses and a random number of sockets.</summary>
    internal EquipmentPiece CreateGear(int id, int uid, Random random)
    {
        var item = server.RuleBook.Find(ResourceType.Equipment, id)!;
        return new EquipmentPiece
        {
            UId = uid,
            Id = id,
            MainStatValue = server.GetTable(AssetPaths.MainStatRanges).Find((int)item.Slot, item.Rarity)!.ValueRange.Roll(random),
            Bonuses = DrawBonuses(item, server.GetTable(AssetPaths.BonusCountChances).Draw(item.Rarity, random), random),
            Sockets = [.. Enumerable.Repeat(-1, server.GetTable(AssetPaths.SocketCountChances).Draw(item.Rarity, random))],
        };
    }

    /// <summary>
    /// Creates a pet of level 1 with a random passive skill and random bonuses, which unlock at later levels. Rarer
    /// pets have more bonuses.
    /// </summary>
    internal Pet CreatePet(int id, int uid, Random random)
    {
        var rarity = server.RuleBook.Find(ResourceType.Pet, id)!.Rarity;
        var candidates = server.GetTable(AssetPaths.PetBonusRanges).GetRanges(rarity);
        return new Pet
        {
            UId = uid,
            PetId = id,
            Level = 1,
            PassiveSkillId = server.GetTable(AssetPaths.PetPassiveSkills).Draw(random),
            Bonuses = [.. Enumerable.Range(0, (int)rarity).Select(_ => candidates[random.Next(candidates.Count)]).Select(bonus => bonus.Roll(random))],
        };
    }

    /// <summary>Draws new bonuses for a piece of gear, or only new values for its bonuses, without changing the piece.</summary>
    internal List<RolledBonus> Reroll(EquipmentPiece piece, RerollKind kind, Random random)
    {
        var item = server.RuleBook.Find(ResourceType.Equipment, piece.Id)!;
        return kind switch
        {
            RerollKind.Options => DrawBonuses(item, piece.Bonuses.Count, random),
            RerollKind.Values => piece.Bonuses.ConvertAll(bonus => RollBonus(item, bonus.Id, random)),
            _ => [DrawAwakeningBonus(piece, random)],
        };
    }

    /// <summary>Draws the bonuses of a piece of gear. Returns fewer than requested if not enough different ones exist for it.</summary>
    private List<RolledBonus> DrawBonuses(ItemRecord item, int count, Random random)
    {
        var (rates, drawn) = (server.GetTable(AssetPaths.BonusRates).GetWeights(item.Slot), new List<RolledBonus>());
        while (drawn.Count < count && BonusRates.Draw(rates, drawn, (int)item.Rarity, random) is >= 0 and var id) drawn.Add(RollBonus(item, id, random));
        return drawn;
    }

    /// <summary>Draws the bonus that a piece of gear gets by awakening. Its value depends on the piece's stars.</summary>
    internal RolledBonus DrawAwakeningBonus(EquipmentPiece piece, Random random)
    {
        var (awakening, rarity) = (server.GetTable(AssetPaths.AwakenData), server.RuleBook.RarityOf(piece));
        var candidates = awakening.GetBonusIds(rarity);
        var id = candidates[random.Next(candidates.Count)];
        return RolledBonus.Create(id, awakening.GetValue(id, rarity, piece.AwakeningStars, piece.AwakeningSteps));
    }

    private RolledBonus RollBonus(ItemRecord item, int id, Random random) =>
        server.GetTable(AssetPaths.BonusRanges).Find(id, item.Rarity)!.Roll(random);
}
