namespace Eightfold.Server;

/// <summary>What accounts gain and pay. It counts as the client does, so that both sides stay in step.</summary>
public sealed class Treasury(GameServer server)
{
    public BasicInfoConfig Config => server.Rules<BasicInfoConfig>(Loaders.BasicInfoConfig.Path);

    public SkillConfig Skills => server.Rules<SkillConfig>(Loaders.SkillConfig.Path);

    private ArenaConfigData Arena => server.Rules<ArenaConfigData>(Loaders.ArenaConfig.Path);

    /// <summary>Adds what has come back by itself since the last look.</summary>
    public void Regenerate(Account account)
    {
        var info = account.Get<PlayerBasicInfo>();
        Add(MoneyType.Stamina, Regeneration.Take(
            info, MoneyType.Stamina, server.Now, MostOf(info, MoneyType.Stamina), Config.StaminaIntervalTime, Config.StaminaIntervalValue));
        Add(MoneyType.PVPTicket, Regeneration.Take(
            info, MoneyType.PVPTicket, server.Now, MostOf(info, MoneyType.PVPTicket), Arena.TicketRegenInterval));

        void Add(MoneyType type, long gained) => info.Money[type] = info.GetMoney(type) + gained;
    }

    /// <summary>Up to where it comes back by itself; -1 for what doesn't.</summary>
    public int MostOf(PlayerBasicInfo info, MoneyType type) => type switch
    {
        MoneyType.Stamina => Config.GetMaxStamina(info.Level),
        MoneyType.PVPTicket => Arena.GetMaxTicket(server.Rules<VipData>(Loaders.VipData.Path), info.VipLevel),
        _ => -1,
    };

    public void Give(Account account, FullReward reward)
    {
        foreach (var resource in reward.Rewards) Give(account, resource);
        account.Get<PlayerInventory>().Equipments.AddRange(reward.Items);
        account.Get<PlayerInventory>().ItemMapExpeditions.AddRange(reward.PlayerItemMaps);
        account.Get<PlayerPets>().AllPets.AddRange(reward.Pets);
    }

    public void Give(Account account, Resource resource)
    {
        switch (resource.Type)
        {
            case TypeResources.Money:
                GiveMoney(account, (MoneyType)resource.Id, resource.Value);
                break;
            case TypeResources.Avatar:
                var avatars = account.Get<PlayerBasicInfo>().AvatarOwned;
                if (!avatars.Contains(resource.Id)) avatars.Add(resource.Id);
                break;
            case TypeResources.Hero:
                var heroes = account.Get<PlayerHeroes>();
                if (!heroes.IsUnlock(resource.Id)) AddHero(account, resource.Id);
                break;
            case TypeResources.HeroExp:
                var owned = account.Get<PlayerHeroes>();
                if (owned.GetPlayerHero(resource.Id == PlayerHeroes.MainHero ? owned.SelectedHero : resource.Id) is not { } hero) break;
                var levels = LevelsOf(hero.HeroId);
                (hero.Level, hero.Exp) = levels.Gain(hero.Level, hero.Exp, resource.Value);
                hero.LearnSkills(Skills);
                server.Count(account, QuestType.HERO_REACH_LEVEL, hero.Level, hero.HeroId);
                break;
            case TypeResources.PetEgg or TypeResources.FoodPet:
                account.Get<PlayerPets>().Change(resource.Type, resource.Id, resource.Value);
                break;
            default:
                account.Get<PlayerInventory>().Change(resource.Type, resource.Id, resource.Value);
                break;
        }
    }

    /// <summary>The same levels as <see cref="DataLevelConfig.Of"/>.</summary>
    public DataLevelConfig LevelsOf(int heroId) =>
        server.TryRules<DataLevelConfig>(Loaders.HeroDataLevelConfig.PathOf(ConnectionFeature.ServerId, heroId))
        ?? server.Rules<DataLevelConfig>(Loaders.HeroDataLevelConfig.PathOf(0, heroId));

    /// <summary>He comes with his first skills, and joins a hero who fights alone in the campaign.</summary>
    public void AddHero(Account account, int heroId)
    {
        var hero = new PlayerHero(heroId);
        hero.LearnSkills(Skills);
        var heroes = account.Get<PlayerHeroes>();
        heroes.AddHero(hero);
        if (heroes.GetOwnFormation(TypeMode.PVEMode) is [var alone] && alone != hero) heroes.AddOrReplaceFormation(TypeMode.PVEMode, [alone.HeroId, heroId]);
    }

    /// <summary>Pays when there is enough; otherwise nothing changes and the answer is false.</summary>
    public bool TryPay(Account account, Money cost)
    {
        if (cost.Value < 0) return false;
        Regenerate(account);
        var info = account.Get<PlayerBasicInfo>();
        if (!info.IsEnough(cost)) return false;
        if (cost.Value == 0) return true;
        // A full amount has no running clock: it begins now.
        if (info.GetMoney(cost.MoneyType) == MostOf(info, cost.MoneyType)) info.SetTimeRegen(cost.MoneyType, server.Now);
        info.Money[cost.MoneyType] -= cost.Value;
        server.Count(account, QuestType.SPEND_MONEY, cost.Value, (int)cost.MoneyType);
        return true;
    }

    private void GiveMoney(Account account, MoneyType type, long value)
    {
        var info = account.Get<PlayerBasicInfo>();
        server.Count(account, QuestType.EARN_MONEY, value, (int)type);
        if (type != MoneyType.AccountExp)
        {
            info.Money[type] = info.GetMoney(type) + value;
            if (type == MoneyType.VipPoint) info.VipLevel = server.Rules<VipData>(Loaders.VipData.Path).LevelFor(info.GetMoney(type), info.VipLevel);
            if (type == MoneyType.VipIaaPoint) info.VipIaaLevel = server.Rules<VipData>(Loaders.VipIaaData.Path).LevelFor(info.GetMoney(type), info.VipIaaLevel);
            return;
        }
        Regenerate(account);
        var before = info.Level;
        (info.Level, info.Money[type]) = Config.Gain(before, info.GetMoney(type), value);
        server.Count(account, QuestType.ACCOUNT_REACH_LEVEL, info.Level);
        var stamina = Config.GetMaxStamina(info.Level);
        if (info.Level == before || info.GetMoney(MoneyType.Stamina) >= stamina) return;
        info.Money[MoneyType.Stamina] = stamina;
        info.SetTimeRegen(MoneyType.Stamina, server.Now);
    }
}
