namespace Eightfold;

/// <summary>Availability of offers for the local player.</summary>
public static class OfferExtensions
{
    extension(PlayerShop)
    {
        /// <summary>
        /// Returns the current pack of the first purchase offer. Its packs follow one another from the day on which the
        /// account was created. Null if the offer has ended, or if another purchase or the player's possessions rule it
        /// out.
        /// </summary>
        /// <param name="end">Time when the next pack replaces this one.</param>
        public static PurchasePack? GetCurrentFirstPurchasePack(out long end)
        {
            end = DataAccountPlayer.Account.Info.CreatedTime;
            foreach (var pack in AssetPaths.ShopFirstPurchaseData.Get()!.Packs)
                if ((end += pack.Duration) > GameManager.GetCurrentTime())
                    return PackFamily.FirstPurchase.IsPurchaseBlocked(PlayerContext.Local, pack) ? null : pack;
            return null;
        }

        /// <summary>Whether the player has reached the last reward for VIP points.</summary>
        /// <param name="excludedPoints">VIP points to leave out of the count.</param>
        public static bool HasReachedLastVipReward(long excludedPoints = 0) =>
            ResourcesUtil.Instance.GetVipPoints() - excludedPoints >= AssetPaths.VipPointRewards.Get()!.Steps[^1].RequiredAmount;
    }

    extension(PlayerSpecialOffer offers)
    {
        public bool IsPurchasable(PurchasePack pack) =>
            offers.OpeningTimes.TryGetValue(pack.Id, out var opened) && GameManager.GetCurrentTime() < opened + pack.Duration;

        /// <summary>Whether a special offer can be bought, or the event with Ruziro's chest is running.</summary>
        public bool HasActiveSpecialOffer() => AssetPaths.SpecialOfferData.Get()!.Packs.Exists(offers.IsPurchasable)
            || DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_RUZIRO_GACHA);
    }

    extension(PlayerAds ads)
    {
        /// <summary>Whether there are ads left in the current series of rewarded ads on the home screen.</summary>
        public bool HasAdsLeft() => ads.ClaimedRewardCount < AssetPaths.HomeAdRewards.Get()!.Steps.Count;
    }
}
