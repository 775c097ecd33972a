namespace Eightfold.Server;

/// <summary>What accounts gain and pay, by the rules; quests and statistics hear of it.</summary>
public sealed class Treasury(GameServer server)
{
    public void Give(Account account, FullReward reward)
    {
        foreach (var resource in reward.Rewards) Give(account, resource);
        account.AddThings(reward);
        foreach (var rarity in reward.Items.Select(piece => server.Book.RarityOf(piece)).Distinct())
            server.Count(account, QuestType.ITEM_OWN_RARITY, account.Pieces().Count(piece => server.Book.RarityOf(piece) == rarity), (int)rarity);
    }

    public void Give(Account account, Resource resource)
    {
        account.Add(resource, server.Book);
        if (resource.Type == TypeResources.Money) server.Count(account, QuestType.EARN_MONEY, resource.Value, resource.Id);
        if (resource is { Type: TypeResources.Money, Id: (int)MoneyType.AccountExp }) server.Count(account, QuestType.ACCOUNT_REACH_LEVEL, account.Info.Level);
        if (resource.Type == TypeResources.HeroExp && account.Heroes.WhoLearns(resource) is { } hero)
            server.Count(account, QuestType.HERO_REACH_LEVEL, hero.Level, hero.HeroId);
    }

    /// <summary>Pays when there is enough; otherwise nothing changes and the answer is false.</summary>
    public bool TryPay(Account account, Money cost)
    {
        if (!account.Info.TryPay(cost, server.Book)) return false;
        if (cost.Value > 0) server.Count(account, QuestType.SPEND_MONEY, cost.Value, (int)cost.MoneyType);
        return true;
    }

    /// <summary>The same for several costs: all of them, or none.</summary>
    public bool TryPay(Account account, IReadOnlyList<Money> costs)
    {
        account.Info.Regenerate(server.Book);
        return costs.All(account.Info.IsEnough) && costs.All(cost => TryPay(account, cost));
    }

    /// <summary>Pays and does it, or says why not.</summary>
    public LogicCode Settle(Account account, Deal deal)
    {
        if (!deal.IsPossible) return deal.Refusal;
        if (!TryPay(account, deal.Costs)) return LogicCode.NOT_ENOUGH_RESOURCES;
        deal.Do();
        return LogicCode.SUCCESS;
    }

    /// <summary>A video was watched to its end.</summary>
    public void CountAdvert(Account account)
    {
        server.Count(account, QuestType.WATCH_ADS);
        Give(account, new Resource(Purse.Advert));
        account.Get<PlayerAds>().GoOn(account.Info, server.Book);
    }
}
