/*
 * Sends the data of the shop, offers, ads and daily login, and renews it in BeginDay. Daily
 * counters are cleared at each call, weekly ones only if LastDay reports a new week. Prepare sets
 * the start time of the starter weapon offer.
 */
namespace Eightfold.Server;

/// <summary>Counts what is bought and watched, by the day and by the week, and opens offers for their time.</summary>
public sealed class OfferFeature : Feature
{
    public OfferFeature()
    {
        Sends<PlayerShop>(PlayerDataType.SHOP);
        Sends<PlayerSpecialOffer>(PlayerDataType.SPECIAL_OFFER);
        Sends<PlayerStarterWeapon>(PlayerDataType.STARTER_WEAPON);
        Sends<PlayerAds>(PlayerDataType.ADS_MAIN);
        Sends<PlayerDailyLogin>(PlayerDataType.DAILY_LOGIN);
    }

    protected internal override void Prepare(Account account) => account.Get<PlayerStarterWeapon>().TimeStart = Server.Now;

    protected internal override void BeginDay(Account account)
    {
        account.Get<PlayerDailyLogin>().CanClaim = true;
        var ads = account.Get<PlayerAds>();
        (ads.AdCurrent, ads.AdsViewCycle) = (0, 0);
        var shop = account.Get<PlayerShop>();
        foreach (var counter in (Dictionary<int, int>[])[shop.CurrencyDailyBought, shop.BundleDailyBought, shop.PetGemBoughtDaily, shop.AdsViewLimit])
            counter.Clear();
        var day = account.Get<LastDay>();
        // Subtracts the days that have passed rather than one, so 3 days of absence take 3 from
        // each subscription.
        foreach (var subscription in shop.SubscriptionDurations.Keys) shop.SubscriptionDurations.Change(subscription, -day.Passed);
        // What follows is for a new week only, so daily resets belong above this line.
        if (!day.IsNewWeek) return;
        shop.BundleWeeklyBought.Clear();
        shop.PetGemBoughtWeekly.Clear();
    }
}
