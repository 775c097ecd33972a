/*
 * Defines the check-in events and one for time online. None of them has ScoredActions, so
 * CountAction returns false for them and progress doesn't come through it. Two helpers build the
 * usual claims: a single one, or a free and a paid one on the same table. Halloween adds a gift
 * after the last day, and Easter a pack that doubles the rewards.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Events that reward logins and time online.</summary>
public static partial class LiveEvents
{
    public static readonly LiveEvent<PlayerEventOnlineTime> OnlineTime = new(EVENT_ONLINE)
    {
        Claims = [new TrackClaim(OpCode.EVENT_ONLINE_CLAIM, AssetPaths.EventOnlineData, IdWidth.Byte)],
    };
    public static readonly LiveEvent<PlayerEventFlexibleCheckIn> NewServerCheckIn = CreateFlexibleCheckIn(
        EVENT_NEW_SERVER_CHECKIN, OpCode.EVENT_NEW_SERVER_CHECK_IN_CLAIM, AssetPaths.EventNewServerCheckInData, MoneyType.None);
    public static readonly LiveEvent<PlayerEventFlexibleCheckIn> NewYearCheckIn = CreateFlexibleCheckIn(
        EVENT_NEW_YEAR_CHECK_IN, OpCode.EVENT_NEW_YEAR_CHECK_IN_CLAIM, AssetPaths.EventNewYearCheckInData, MoneyType.LunarLantern);
    public static readonly LiveEvent<PlayerEventFlexibleCheckIn> ValentineCheckIn = CreateFlexibleCheckIn(
        EVENT_VALENTINE_CHECK_IN, OpCode.EVENT_VALENTINE_CHECK_IN_CLAIM, AssetPaths.EventValentineCheckInData, MoneyType.ValentineKeyOfLove);
    public static readonly LiveEvent<PlayerEventFestivalCheckIn> LunarNewYearCheckIn = new(EVENT_LUNAR_NEW_YEAR_CHECK_IN)
    {
        Claims = CreateSequentialClaims(OpCode.EVENT_LUNAR_NEW_YEAR_CHECK_IN_CLAIM_FREE, OpCode.EVENT_LUNAR_NEW_YEAR_CHECK_IN_CLAIM_PAID,
            AssetPaths.EventLunarNewYearCheckInData),
        EventCurrency = MoneyType.LunarLantern,
    };
    /// <summary>
    /// The gift is due when as many days are claimed as the check-in table has steps: with 7 steps,
    /// 6 days give null and 7 give the gift. Without table content for the run the comparison with
    /// null is false, so there is no gift.
    /// </summary>
    public static readonly LiveEvent<PlayerEventFestivalCheckIn> HalloweenCheckIn = new(EVENT_HALLOWEEN_CHECK_IN)
    {
        Claims =
        [
            .. CreateSequentialClaims(OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_FREE, OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_PAID,
                AssetPaths.EventHalloweenCheckInData),
            new GiftClaim(OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_SPECIAL_GIFT, (progress, context) =>
                ((PlayerEventFestivalCheckIn)progress).ClaimedDayCount >= context.Get(AssetPaths.EventHalloweenCheckInData)?.Content.Steps.Count
                    ? context.Get(AssetPaths.HalloweenCheckInGifts)!.Content.Steps[0].Rewards
                    : null)
            {
                // The preview doesn't look at progress, so it works before the gift is due. A
                // separate flag records the claim, because the count of claimed days still meets
                // the condition afterwards.
                PreviewRewards = context => context.Get(AssetPaths.HalloweenCheckInGifts)!.Content.Steps[0].Rewards,
                IsClaimed = progress => ((PlayerEventFestivalCheckIn)progress).IsSpecialGiftClaimed,
                MarkClaimed = progress => ((PlayerEventFestivalCheckIn)progress).IsSpecialGiftClaimed = true,
            },
        ],
    };
    public static readonly LiveEvent<PlayerEventEasterCheckIn> EasterCheckIn = new(EVENT_EASTER_CHECKIN)
    {
        Claims =
        [
            .. CreateSequentialClaims(OpCode.EVENT_EASTER_CHECK_IN_CLAIM_FREE, OpCode.EVENT_EASTER_CHECK_IN_CLAIM_PAID, AssetPaths.EventEasterCheckInData),
            new GiftClaim(OpCode.EVENT_EASTER_CHECK_IN_CLAIM_PREMIUM,
                (progress, _) => progress is PlayerEventEasterCheckIn { IsBought: true } checkIn ? checkIn.PremiumRewards : null)
            {
                // An empty list counts as claimed, so the claim opens again when a later day adds
                // rewards. MarkClaimed assigns a new list instead of clearing the old one, which
                // is the very list that the claim returned.
                IsMailedAtEnd = true, IsClaimed = progress => ((PlayerEventEasterCheckIn)progress).PremiumRewards.Count == 0,
                MarkClaimed = progress => ((PlayerEventEasterCheckIn)progress).PremiumRewards = [],
            },
        ],
        // The pack pays all rewards claimed so far a second time.
        Shop = CreatePacks(EVENT_EASTER_CHECKIN, AssetPaths.EventEasterCheckInBundleData, OpCode.EVENT_EASTER_CHECK_IN_BUNDLE_PURCHASE) with
        {
            Limits = [], IsPurchaseBlocked = (player, _) => RecordOf<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, player).IsBought,
            VariableRewards = (player, pack) => [.. pack.GetRewards(), .. RecordOf<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, player).PremiumRewards],
            OnPurchase = (player, _) =>
            {
                // VariableRewards has to be read before this step, which empties the list. With 3
                // days claimed before the purchase, the pack pays those 3 again, and what is added
                // later goes through the premium claim.
                var checkIn = RecordOf<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, player);
                (checkIn.IsBought, checkIn.PremiumRewards) = (true, []);
            },
        },
        EventCurrency = MoneyType.ChocolateBunny,
    };
    public static readonly LiveEvent<PlayerEventChristmasCheckIn> ChristmasCheckIn = new(EVENT_CHRISTMAS_CHECK_IN)
    {
        Claims = [new TrackClaim(OpCode.EVENT_CHRISTMAS_CHECK_IN_CLAIM, AssetPaths.EventChristmasCheckInData, IdWidth.Int)],
        EventCurrency = MoneyType.FrozenKey,
    };

    /// <summary>Creates the claims of a check-in event: today's reward is free, a missed one costs money.</summary>
    private static EventClaim[] CreateSequentialClaims(OpCode freeRequest, OpCode paidRequest, AssetPath<EventData<RewardTrack>> checkIn) =>
        [new TrackClaim(freeRequest, checkIn, IdWidth.None), new TrackClaim(paidRequest, checkIn, IdWidth.None) { PaymentMethod = PaymentMethod.GameCurrency }];

    /// <summary>
    /// Creates one claim without a PaymentMethod, so unlike CreateSequentialClaims it offers no
    /// request to pay for a missed day. With MoneyType.None, as for the new server, the event gets
    /// no badge for affordable offers.
    /// </summary>
    private static LiveEvent<PlayerEventFlexibleCheckIn> CreateFlexibleCheckIn(GameEventType type, OpCode claim, AssetPath<EventData<RewardTrack>> checkIn,
        MoneyType eventCurrency) =>
        new(type) { Claims = [new TrackClaim(claim, checkIn, IdWidth.None)], EventCurrency = eventCurrency };
}
