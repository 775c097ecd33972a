namespace Eightfold.Server;

/// <summary>Adds resources to accounts and charges costs. Both are reported to quests and statistics.</summary>
public sealed class Treasury(GameServer server)
{
    public void Give(Account account, FullReward reward)
    {
        foreach (var resource in reward.Resources) Give(account, resource);
        account.AddItems(reward);
        foreach (var rarity in reward.Equipment.Select(piece => server.RuleBook.RarityOf(piece)).Distinct())
            server.CountAction(account, QuestType.ITEM_OWN_RARITY, account.AllGear().Count(piece => server.RuleBook.RarityOf(piece) == rarity), (int)rarity);
    }

    public void Give(Account account, Resource resource)
    {
        account.Add(resource, server.RuleBook);
        if (resource.Type == ResourceType.Money) server.CountAction(account, QuestType.EARN_MONEY, resource.Value, resource.Id);
        if (resource is { Type: ResourceType.Money, Id: (int)MoneyType.AccountExp })
            server.CountAction(account, QuestType.ACCOUNT_REACH_LEVEL, account.Info.Level);
        if (resource.Type == ResourceType.HeroExp && account.Heroes.FindExpRecipient(resource) is { } hero)
            server.CountAction(account, QuestType.HERO_REACH_LEVEL, hero.Level, hero.HeroId);
    }

    /// <summary>Charges a cost. Returns false, and changes nothing, if the account can't afford it.</summary>
    public bool TryPay(Account account, Money cost)
    {
        if (!account.Info.TryPay(cost, server.RuleBook)) return false;
        if (cost.Value > 0) server.CountAction(account, QuestType.SPEND_MONEY, cost.Value, (int)cost.MoneyType);
        return true;
    }

    /// <summary>Charges several costs: all of them, or none.</summary>
    public bool TryPay(Account account, IReadOnlyList<Money> costs)
    {
        account.Info.Regenerate(server.RuleBook);
        return costs.All(account.Info.CanAfford) && costs.All(cost => TryPay(account, cost));
    }

    /// <summary>Charges the costs of an account change and applies it, or returns why that isn't possible.</summary>
    public LogicCode Execute(Account account, AccountChange change)
    {
        if (!change.IsPossible) return change.Result;
        if (!TryPay(account, change.Costs)) return LogicCode.NOT_ENOUGH_RESOURCES;
        change.Apply();
        return LogicCode.SUCCESS;
    }

    /// <summary>Counts a rewarded ad that was watched to its end.</summary>
    public void CountAd(Account account)
    {
        server.CountAction(account, QuestType.WATCH_ADS);
        Give(account, new Resource(Wallet.AdVipPointPerAd));
        account.Get<PlayerAds>().RestartIfAllowed(account.Info, server.RuleBook);
    }
}
