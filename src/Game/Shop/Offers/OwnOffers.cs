namespace Eightfold;

/// <summary>What is open to the player now, by his clock and his tables.</summary>
public static class OwnOffers
{
    extension(PlayerShop)
    {
        /// <summary>
        /// What somebody is offered who has hardly bought anything yet: pack after pack, from the day on which his account began.
        /// Null once that is over.
        /// </summary>
        /// <param name="end">When the next one takes its place.</param>
        public static PurchasePack? GetFirstPurchase(out long end)
        {
            end = DataAccountPlayer.Own.Info.CreatedTime;
            foreach (var pack in Loaders.ShopFirstPurchaseData.Get()!.Packs)
                if ((end += pack.Duration) > GameManager.GetCurrentTime())
                    return PurchaseFamily.FirstPurchase.IsSoldOut(PlayerContext.Local, pack) ? null : pack;
            return null;
        }

        /// <summary>Nothing more can be earned by spending.</summary>
        /// <param name="vipPoint">Points that don't count yet.</param>
        public static bool IsMaxAccumulationProcess(long vipPoint = 0) =>
            ResourcesUtil.Instance.GetResourceVipPoint() - vipPoint >= Loaders.ShopAccumulateData.Get()!.Steps[^1].Required;
    }

    extension(PlayerSpecialOffer offers)
    {
        public bool IsPurchasable(PurchasePack pack) =>
            offers.PackActiveTime.TryGetValue(pack.Id, out var opened) && GameManager.GetCurrentTime() < opened + pack.Duration;

        public bool IsActiveAnySpecialOffer() => Loaders.SpecialOfferData.Get()!.Packs.Exists(offers.IsPurchasable)
            || DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_RUZIRO_GACHA);
    }

    extension(PlayerAds ads)
    {
        /// <summary>One more waits in this cycle.</summary>
        public bool CanShowFeatures() => ads.AdCurrent < Loaders.HomeAdsData.Get()!.Steps.Count;
    }
}
