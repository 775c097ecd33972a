namespace Eightfold.Server;

/// <summary>Mails the daily gifts of premium cards and lifetime packs. The first gifts are mailed with the purchase.</summary>
public sealed class SubscriptionFeature : Feature
{
    /// <summary>Maximum number of days and weeks for which a returning player gets the missed gifts of the lifetime pack.</summary>
    private const int MaxMissedDays = 30, MaxMissedWeeks = 4;

    public SubscriptionFeature() => RegisterPart<PlayerLifetimePack>(PlayerDataType.LIFETIME_PACK);

    protected internal override void BeginDay(Account account)
    {
        var (lastDay, shop) = (account.Get<LastDay>(), account.Get<PlayerShop>());
        var cards = Server.GetTable(AssetPaths.ShopPremiumCard).Packs;
        foreach (var card in cards)
            MailGifts(Server, account, card, card.DailyRewards, Math.Min(lastDay.DaysPassed, shop.RemainingSubscriptionDays.GetValueOrDefault(card.Id)));
        shop.SkipsAds = cards.Exists(card => card.SkipsAds && shop.RemainingSubscriptionDays.GetValueOrDefault(card.Id) >= lastDay.DaysPassed);
        foreach (var cardId in shop.RemainingSubscriptionDays.Keys) shop.RemainingSubscriptionDays.ChangeCount(cardId, -lastDay.DaysPassed);
        MailEasterGifts(account, lastDay);
        if (!account.Get<PlayerLifetimePack>().IsBought) return;
        var (pack, gifts) = GetLifetimePacks(Server);
        MailGifts(Server, account, pack, gifts.DailyRewards, Math.Min(lastDay.DaysPassed, MaxMissedDays));
        MailGifts(Server, account, pack, gifts.WeeklyRewards, Math.Min(lastDay.NewWeeks, MaxMissedWeeks));
    }

    /// <summary>Mails the gifts of the Easter card, one for each day until the end of the event, even if the player only returns after it.</summary>
    private void MailEasterGifts(Account account, LastDay lastDay)
    {
        var easterEvent = LiveEvents.EasterCard;
        if (account.Get(easterEvent.Type, easterEvent.CreateRecord) is not PlayerEventEasterCard { IsBought: true } easterCard) return;
        if (EventCalendar.Of(Server, account).GetRun(easterEvent.Type) is not { } run) return;
        // The current run may be that of the next year.
        if (easterCard.PurchaseTime < run.StartTime && Server.Calendar.GetEventTimes(easterCard.PurchaseTime).GetRun(easterEvent.Type) is { } purchaseRun)
            run = purchaseRun;
        foreach (var card in Server.GetTable(AssetPaths.EventEasterPremiumCard).GetEventCollection(run.DataId)?.Content.Packs ?? [])
            MailGifts(Server, account, card, card.DailyRewards, lastDay.DaysPassedBefore(run.EndTime));
    }

    internal static void MailFirstGifts(GameServer server, Account account, PackFamily family, PurchasePack pack)
    {
        if (family == PackFamily.SubscriptionCards) MailGifts(server, account, pack, pack.DailyRewards, 1);
        if (family != PackFamily.LifetimePacks) return;
        var (_, gifts) = GetLifetimePacks(server);
        MailGifts(server, account, pack, [.. gifts.DailyRewards, .. gifts.WeeklyRewards], 1);
    }

    private static (PurchasePack Pack, PurchasePack Gifts) GetLifetimePacks(GameServer server) =>
        (server.GetTable(AssetPaths.LifetimePacks).Packs[0], server.GetTable(AssetPaths.LifetimePackGifts).Packs[0]);

    private static void MailGifts(GameServer server, Account account, PurchasePack pack, List<Resource> gifts, long giftCount)
    {
        if (giftCount < 1) return;
        server.Mails.Send(account, new PlayerMail
        {
            SubjectKey = pack.NameKey, ContentKey = "subscription_mail", SenderName = "Eightfold",
            ResourceRewards = gifts.ConvertAll(gift => MailAttachment.Of(gift, giftCount)),
        });
    }
}
