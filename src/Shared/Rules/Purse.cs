namespace Eightfold;

/// <summary>The money of an account: what it earns and pays, and what comes back by itself.</summary>
public static class Purse
{
    /// <summary>A video that was watched to its end, on the ladder of adverts.</summary>
    public static readonly Money Advert = new(MoneyType.VipIaaPoint, 1);

    public static int MaxStamina(this PlayerBasicInfo info, RuleBook rules) => rules.Account.GetMaxStamina(info.Level);

    public static int MaxTickets(this PlayerBasicInfo info, RuleBook rules) =>
        rules.Get(Loaders.ArenaConfig).GetMaxTicket(rules.Get(Loaders.VipData), info.VipLevel);

    /// <summary>What another name costs now: the first change is free.</summary>
    public static Money NameCost(this PlayerBasicInfo info, RuleBook rules) =>
        info.NumberChangeName == 0 ? new Money(MoneyType.Gem, 0) : rules.Account.ChangeNameCost;

    /// <summary>Of stamina and tickets: up to how many come back by themselves, after how many seconds, and how many at a time.</summary>
    public static (int Most, int Seconds, int Step) ReturnOf(this PlayerBasicInfo info, MoneyType type, RuleBook rules) => type == MoneyType.PVPTicket
        ? (info.MaxTickets(rules),
            rules.Now < info.ArenaCardEnd && info.ArenaCardInterval > 0 ? info.ArenaCardInterval : rules.Get(Loaders.ArenaConfig).TicketRegenInterval, 1)
        : (info.MaxStamina(rules), rules.Account.StaminaIntervalTime, rules.Account.StaminaIntervalValue);

    /// <summary>Adds what has come back since the last look.</summary>
    public static void Regenerate(this PlayerBasicInfo info, RuleBook rules)
    {
        info.Regenerate(MoneyType.Stamina, rules);
        // As long as the arena's card lasts they come sooner, also for who looks only when it is over.
        var lastTicket = info.TimeRegenMoney?.GetValueOrDefault(MoneyType.PVPTicket);
        if (lastTicket < info.ArenaCardEnd && info.ArenaCardEnd <= rules.Now) info.Regenerate(MoneyType.PVPTicket, rules with { Now = info.ArenaCardEnd - 1 });
        info.Regenerate(MoneyType.PVPTicket, rules);
    }

    public static void Earn(this PlayerBasicInfo info, MoneyType type, long amount, RuleBook rules)
    {
        // What has come back until now doesn't give way to what arrives.
        info.Regenerate(rules);
        if (type == MoneyType.AccountExp)
        {
            info.Learn(amount, rules);
            return;
        }
        var held = info.Money[type] = info.GetMoney(type) + amount;
        if (type == MoneyType.VipPoint)
        {
            info.VipLevel = rules.Get(Loaders.VipData).LevelFor(held, info.VipLevel);
            info.RenewVipRights(rules);
        }
        if (type == MoneyType.VipIaaPoint) info.VipIaaLevel = rules.Get(Loaders.VipIaaData).LevelFor(held, info.VipIaaLevel);
    }

    /// <summary>What a VIP level allows, and for how long, can change while nobody climbs.</summary>
    public static void RenewVipRights(this PlayerBasicInfo info, RuleBook rules) =>
        info.IsSkipAdsIAP = rules.Get(Loaders.VipData).IsSkipAds(info.VipLevel, rules.Now);

    /// <summary>Pays when there is enough; otherwise nothing changes and the answer is false.</summary>
    public static bool TryPay(this PlayerBasicInfo info, Money cost, RuleBook rules)
    {
        if (cost.Value < 0) return false;
        info.Regenerate(rules);
        if (!info.IsEnough(cost)) return false;
        if (cost.Value == 0) return true;
        // What was full begins to come back now.
        if (cost.MoneyType is MoneyType.Stamina or MoneyType.PVPTicket && info.GetMoney(cost.MoneyType) >= info.ReturnOf(cost.MoneyType, rules).Most)
            info.SetTimeRegen(cost.MoneyType, rules.Now);
        info.Money[cost.MoneyType] -= cost.Value;
        return true;
    }

    /// <summary>A new level comes with as much stamina as it holds.</summary>
    private static void Learn(this PlayerBasicInfo info, long gained, RuleBook rules)
    {
        var before = info.Level;
        (info.Level, info.Money[MoneyType.AccountExp]) = rules.Account.Gain(before, info.GetMoney(MoneyType.AccountExp), gained);
        var stamina = info.MaxStamina(rules);
        if (info.Level == before || info.GetMoney(MoneyType.Stamina) >= stamina) return;
        info.Money[MoneyType.Stamina] = stamina;
        info.SetTimeRegen(MoneyType.Stamina, rules.Now);
    }

    private static void Regenerate(this PlayerBasicInfo info, MoneyType type, RuleBook rules)
    {
        var (most, seconds, step) = info.ReturnOf(type, rules);
        var since = info.TimeRegenMoney is { } times ? times.GetValueOrDefault(type) : rules.Now;
        var (gained, time) = Regeneration.Until(rules.Now, since, info.GetMoney(type), most, seconds, step);
        info.SetTimeRegen(type, time);
        if (gained > 0) info.Money[type] = info.GetMoney(type) + gained;
    }
}
