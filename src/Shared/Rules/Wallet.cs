namespace Eightfold;

/// <summary>Currencies of an account: earning, paying and regeneration.</summary>
public static class Wallet
{
    /// <summary>
    /// Reward for each ad that is watched to the end. These points raise a VIP level of their own, separate from the
    /// one for purchases.
    /// </summary>
    public static readonly Money AdVipPointPerAd = new(MoneyType.VipIaaPoint, 1);

    public static int MaxStamina(this PlayerBasicInfo info, RuleBook rules) => rules.AccountRules.GetMaxStamina(info.Level);

    public static int MaxArenaTickets(this PlayerBasicInfo info, RuleBook rules) =>
        rules.Get(AssetPaths.ArenaConfig).GetMaxTickets(rules.Get(AssetPaths.VipData), info.VipLevel);

    /// <summary>Price of the next name change. The first one is free.</summary>
    public static Money NameChangeCost(this PlayerBasicInfo info, RuleBook rules) =>
        info.NameChangeCount == 0 ? new Money(MoneyType.Gem, 0) : rules.AccountRules.ChangeNameCost;

    /// <summary>Regeneration of stamina or arena tickets: maximum, interval in seconds, and amount per interval.</summary>
    public static (int Max, int Seconds, int Amount) RegenerationOf(this PlayerBasicInfo info, MoneyType type, RuleBook rules) => type == MoneyType.PVPTicket
        ? (info.MaxArenaTickets(rules),
            rules.Now < info.ArenaCardEnd && info.ArenaCardInterval > 0 ? info.ArenaCardInterval : rules.Get(AssetPaths.ArenaConfig).TicketRegenInterval, 1)
        : (info.MaxStamina(rules), rules.AccountRules.StaminaRegenSeconds, rules.AccountRules.StaminaRegenAmount);

    /// <summary>Adds the stamina and arena tickets that have regenerated since the last call.</summary>
    public static void Regenerate(this PlayerBasicInfo info, RuleBook rules)
    {
        info.Regenerate(MoneyType.Stamina, rules);
        // An arena card shortens the regeneration interval of tickets. If it has expired since the last call, the time
        // until then is calculated first, with the short interval.
        var lastTicketRegenTime = info.LastRegenTimes?.GetValueOrDefault(MoneyType.PVPTicket);
        if (lastTicketRegenTime < info.ArenaCardEnd && info.ArenaCardEnd <= rules.Now)
            info.Regenerate(MoneyType.PVPTicket, rules with { Now = info.ArenaCardEnd - 1 });
        info.Regenerate(MoneyType.PVPTicket, rules);
    }

    public static void Earn(this PlayerBasicInfo info, MoneyType type, long amount, RuleBook rules)
    {
        // Must come first: the new amount may fill up the currency, which would discard the pending regeneration.
        info.Regenerate(rules);
        if (type == MoneyType.AccountExp)
        {
            info.GainAccountExp(amount, rules);
            return;
        }
        var balance = info.Money[type] = info.GetMoney(type) + amount;
        if (type == MoneyType.VipPoint)
        {
            info.VipLevel = rules.Get(AssetPaths.VipData).GetLevel(balance, info.VipLevel);
            info.UpdateVipBenefits(rules);
        }
        if (type == MoneyType.VipIaaPoint) info.VipIaaLevel = rules.Get(AssetPaths.VipIaaData).GetLevel(balance, info.VipIaaLevel);
    }

    /// <summary>Updates the VIP benefits, which can change or expire without a new level.</summary>
    public static void UpdateVipBenefits(this PlayerBasicInfo info, RuleBook rules) =>
        info.CanSkipAds = rules.Get(AssetPaths.VipData).CanSkipAds(info.VipLevel, rules.Now);

    /// <summary>Pays a price. Returns false if there isn't enough money, and changes nothing then.</summary>
    public static bool TryPay(this PlayerBasicInfo info, Money cost, RuleBook rules)
    {
        if (cost.Value < 0) return false;
        info.Regenerate(rules);
        if (!info.CanAfford(cost)) return false;
        if (cost.Value == 0) return true;
        // A currency that was full starts to regenerate now.
        if (cost.MoneyType is MoneyType.Stamina or MoneyType.PVPTicket && info.GetMoney(cost.MoneyType) >= info.RegenerationOf(cost.MoneyType, rules).Max)
            info.SetLastRegenTime(cost.MoneyType, rules.Now);
        info.Money[cost.MoneyType] -= cost.Value;
        return true;
    }

    /// <summary>Adds account experience. A new level refills the stamina.</summary>
    private static void GainAccountExp(this PlayerBasicInfo info, long gained, RuleBook rules)
    {
        var previousLevel = info.Level;
        (info.Level, info.Money[MoneyType.AccountExp]) = rules.AccountRules.AddExp(previousLevel, info.GetMoney(MoneyType.AccountExp), gained);
        var maxStamina = info.MaxStamina(rules);
        if (info.Level == previousLevel || info.GetMoney(MoneyType.Stamina) >= maxStamina) return;
        info.Money[MoneyType.Stamina] = maxStamina;
        info.SetLastRegenTime(MoneyType.Stamina, rules.Now);
    }

    private static void Regenerate(this PlayerBasicInfo info, MoneyType type, RuleBook rules)
    {
        var (max, seconds, amount) = info.RegenerationOf(type, rules);
        var lastTime = info.LastRegenTimes is { } times ? times.GetValueOrDefault(type) : rules.Now;
        var (gained, time) = Regeneration.Calculate(rules.Now, lastTime, info.GetMoney(type), max, seconds, amount);
        info.SetLastRegenTime(type, time);
        if (gained > 0) info.Money[type] = info.GetMoney(type) + gained;
    }
}
