using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>What events give for being there.</summary>
public static partial class LiveEvents
{
    public static readonly LiveEvent<PlayerEventOnline> Online = new(EVENT_ONLINE)
    {
        Claims = [new TrackClaim(OpCode.EVENT_ONLINE_CLAIM, Loaders.EventOnlineData, IdWidth.Byte)],
    };
    public static readonly LiveEvent<PlayerEventAnyDays> NewServerCheckIn = AnyDays(
        EVENT_NEW_SERVER_CHECKIN, OpCode.EVENT_NEW_SERVER_CHECK_IN_CLAIM, Loaders.EventNewServerCheckInData, MoneyType.None);
    public static readonly LiveEvent<PlayerEventAnyDays> NewYearCheckIn = AnyDays(
        EVENT_NEW_YEAR_CHECK_IN, OpCode.EVENT_NEW_YEAR_CHECK_IN_CLAIM, Loaders.EventNewYearCheckInData, MoneyType.LunarLantern);
    public static readonly LiveEvent<PlayerEventAnyDays> ValentineCheckIn = AnyDays(
        EVENT_VALENTINE_CHECK_IN, OpCode.EVENT_VALENTINE_CHECK_IN_CLAIM, Loaders.EventValentineCheckInData, MoneyType.ValentineKeyOfLove);
    public static readonly LiveEvent<PlayerEventFeastDays> LunarNewYearCheckIn = new(EVENT_LUNAR_NEW_YEAR_CHECK_IN)
    {
        Claims = InTurn(OpCode.EVENT_LUNAR_NEW_YEAR_CHECK_IN_CLAIM_FREE, OpCode.EVENT_LUNAR_NEW_YEAR_CHECK_IN_CLAIM_PAID, Loaders.EventLunarNewYearCheckInData),
        Money = MoneyType.LunarLantern,
    };
    public static readonly LiveEvent<PlayerEventFeastDays> HalloweenCheckIn = new(EVENT_HALLOWEEN_CHECK_IN)
    {
        Claims =
        [
            .. InTurn(OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_FREE, OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_PAID, Loaders.EventHalloweenCheckInData),
            new GiftClaim(OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_SPECIAL_GIFT, (standing, now) =>
                ((PlayerEventFeastDays)standing).TotalDayClaimed >= now.Get(Loaders.EventHalloweenCheckInData)?.Content.Steps.Count
                    ? now.Get(Loaders.EventHalloweenGiftData)!.Content.Steps[0].Rewards
                    : null)
            {
                Promise = now => now.Get(Loaders.EventHalloweenGiftData)!.Content.Steps[0].Rewards,
                IsTaken = standing => ((PlayerEventFeastDays)standing).IsClaimSpecialGift,
                Note = standing => ((PlayerEventFeastDays)standing).IsClaimSpecialGift = true,
            },
        ],
    };
    public static readonly LiveEvent<PlayerEventEasterCheckIn> EasterCheckIn = new(EVENT_EASTER_CHECKIN)
    {
        Claims =
        [
            .. InTurn(OpCode.EVENT_EASTER_CHECK_IN_CLAIM_FREE, OpCode.EVENT_EASTER_CHECK_IN_CLAIM_PAID, Loaders.EventEasterCheckInData),
            new GiftClaim(OpCode.EVENT_EASTER_CHECK_IN_CLAIM_PREMIUM,
                (standing, _) => standing is PlayerEventEasterCheckIn { IsBought: true } days ? days.PremiumReward : null)
            {
                IsKept = true, IsTaken = standing => ((PlayerEventEasterCheckIn)standing).PremiumReward.Count == 0,
                Note = standing => ((PlayerEventEasterCheckIn)standing).PremiumReward = [],
            },
        ],
        // With the pack comes all that was claimed so far.
        Shop = Packs(EVENT_EASTER_CHECKIN, Loaders.EventEasterCheckInBundleData, OpCode.EVENT_EASTER_CHECK_IN_BUNDLE_PURCHASE) with
        {
            Limits = [], IsHad = (buyer, _) => Of<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, buyer).IsBought,
            Holds = (buyer, pack) => [.. pack.GetRewards(), .. Of<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, buyer).PremiumReward],
            Also = (buyer, _) =>
            {
                var days = Of<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, buyer);
                (days.IsBought, days.PremiumReward) = (true, []);
            },
        },
        Money = MoneyType.ChocolateBunny,
    };
    public static readonly LiveEvent<PlayerEventChristmasCheckIn> ChristmasCheckIn = new(EVENT_CHRISTMAS_CHECK_IN)
    {
        Claims = [new TrackClaim(OpCode.EVENT_CHRISTMAS_CHECK_IN_CLAIM, Loaders.EventChristmasCheckInData, IdWidth.Int)], Money = MoneyType.FrozenKey,
    };

    /// <summary>Today's gift is free, a missed one costs something.</summary>
    private static EventClaim[] InTurn(OpCode free, OpCode paid, Loader<EventData<RewardTrack>> days) =>
        [new TrackClaim(free, days, IdWidth.None), new TrackClaim(paid, days, IdWidth.None) { Road = PurchaseRoad.Money }];

    private static LiveEvent<PlayerEventAnyDays> AnyDays(GameEventType type, OpCode claim, Loader<EventData<RewardTrack>> days, MoneyType money) =>
        new(type) { Claims = [new TrackClaim(claim, days, IdWidth.None)], Money = money };
}
