namespace Eightfold.Server;

/// <summary>Sends what cards and packs for life bring each day; the first time with the purchase.</summary>
public sealed class SubscriptionFeature : Feature
{
    /// <summary>What is bought for life waits for so long: who stays away for longer finds no more.</summary>
    private const int DaysKept = 30, WeeksKept = 4;

    public SubscriptionFeature() => Sends<PlayerLifetimePack>(PlayerDataType.LIFETIME_PACK);

    protected internal override void BeginDay(Account account)
    {
        var (day, shop) = (account.Get<LastDay>(), account.Get<PlayerShop>());
        var cards = Server.Rules(Loaders.ShopPremiumCard).Packs;
        foreach (var card in cards) Send(Server, account, card, card.RewardDaily, Math.Min(day.Passed, shop.SubscriptionDurations.Of(card.Id)));
        shop.IsSkipAds = cards.Exists(card => card.IsSkipAds && shop.SubscriptionDurations.Of(card.Id) >= day.Passed);
        foreach (var card in shop.SubscriptionDurations.Keys) shop.SubscriptionDurations.Change(card, -day.Passed);
        SendSpringGifts(account, day);
        if (!account.Get<PlayerLifetimePack>().BoughtState) return;
        var (pack, gifts) = Lifetime(Server);
        Send(Server, account, pack, gifts.RewardDaily, Math.Min(day.Passed, DaysKept));
        Send(Server, account, pack, gifts.RewardWeekly, Math.Min(day.NewWeeks, WeeksKept));
    }

    /// <summary>Who has the card of the spring feast gets something for each day after that, until the feast is over. He may come again later.</summary>
    private void SendSpringGifts(Account account, LastDay day)
    {
        var feast = LiveEvents.EasterCard;
        if (account.Get(feast.Type, feast.Begin) is not PlayerEventEasterCard { IsBought: true } bought) return;
        if (EventCalendar.Of(Server, account).GetEventTime(feast.Type) is not { } run) return;
        // It is another one by now, a year later.
        if (bought.BoughtTime < run.StartTime && Server.Calendar.At(bought.BoughtTime).GetEventTime(feast.Type) is { } then) run = then;
        foreach (var card in Server.Rules(Loaders.EventEasterPremiumCard).GetEventCollection(run.DataId)?.Content.Packs ?? [])
            Send(Server, account, card, card.RewardDaily, day.PassedBefore(run.EndTime));
    }

    internal static void Begin(GameServer server, Account account, PurchaseFamily family, PurchasePack pack)
    {
        if (family == PurchaseFamily.Cards) Send(server, account, pack, pack.RewardDaily, 1);
        if (family != PurchaseFamily.Lifetime) return;
        var (_, gifts) = Lifetime(server);
        Send(server, account, pack, [.. gifts.RewardDaily, .. gifts.RewardWeekly], 1);
    }

    private static (PurchasePack Pack, PurchasePack Gifts) Lifetime(GameServer server) =>
        (server.Rules(Loaders.LifeTimePack).Packs[0], server.Rules(Loaders.LifeTimeRewardPack).Packs[0]);

    private static void Send(GameServer server, Account account, PurchasePack pack, List<Resource> gifts, long days)
    {
        if (days < 1) return;
        server.Mails.Send(account, new PlayerMail
        {
            Subject = pack.PackName, Content = "subscription_mail", SenderName = "Eightfold",
            ResourcesRewards = gifts.ConvertAll(gift => Reward.Of(gift, days)),
        });
    }
}
