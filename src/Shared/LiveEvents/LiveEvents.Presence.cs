/*
 * Declares the events for logins and time online as static LiveEvent fields, each tying an event
 * type to the claims that pay its rewards. SequentialClaims pairs a free request with a paid one
 * over the same reward table, while FlexibleCheckIn builds events that differ just in type,
 * request, table and money. Halloween and Easter add a gift whose lambdas decide from the player's
 * record whether it is due and whether it was taken. Those lambdas cast the record, so its type
 * must match the type argument of the field.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Events that reward logins and time online.</summary>
public static partial class LiveEvents
{
    public static readonly LiveEvent<PlayerEventOnline> Online = new(EVENT_ONLINE)
    {
        Claims = [new TrackClaim(OpCode.EVENT_ONLINE_CLAIM, Loaders.EventOnlineData, IdWidth.Byte)],
    };
    public static readonly LiveEvent<PlayerEventFlexibleCheckIn> NewServerCheckIn = FlexibleCheckIn(
        EVENT_NEW_SERVER_CHECKIN, OpCode.EVENT_NEW_SERVER_CHECK_IN_CLAIM, Loaders.EventNewServerCheckInData, MoneyType.None);
    public static readonly LiveEvent<PlayerEventFlexibleCheckIn> NewYearCheckIn = FlexibleCheckIn(
        EVENT_NEW_YEAR_CHECK_IN, OpCode.EVENT_NEW_YEAR_CHECK_IN_CLAIM, Loaders.EventNewYearCheckInData, MoneyType.LunarLantern);
    public static readonly LiveEvent<PlayerEventFlexibleCheckIn> ValentineCheckIn = FlexibleCheckIn(
        EVENT_VALENTINE_CHECK_IN, OpCode.EVENT_VALENTINE_CHECK_IN_CLAIM, Loaders.EventValentineCheckInData, MoneyType.ValentineKeyOfLove);
    public static readonly LiveEvent<PlayerEventFestivalCheckIn> LunarNewYearCheckIn = new(EVENT_LUNAR_NEW_YEAR_CHECK_IN)
    {
        Claims = SequentialClaims(OpCode.EVENT_LUNAR_NEW_YEAR_CHECK_IN_CLAIM_FREE, OpCode.EVENT_LUNAR_NEW_YEAR_CHECK_IN_CLAIM_PAID,
            Loaders.EventLunarNewYearCheckInData),
        Money = MoneyType.LunarLantern,
    };
    /// <summary>
    /// The special gift is due once the claimed days reach the number of steps in the check-in
    /// table: with 7 steps, 6 days give null and 7 give the rewards. If the check-in table is
    /// missing, the comparison with null is false and no gift is due. The gift table is read
    /// without such a check, so it must exist with at least one step.
    /// </summary>
    public static readonly LiveEvent<PlayerEventFestivalCheckIn> HalloweenCheckIn = new(EVENT_HALLOWEEN_CHECK_IN)
    {
        Claims =
        [
            .. SequentialClaims(OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_FREE, OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_PAID, Loaders.EventHalloweenCheckInData),
            new GiftClaim(OpCode.EVENT_HALLOWEEN_CHECK_IN_CLAIM_SPECIAL_GIFT, (progress, context) =>
                ((PlayerEventFestivalCheckIn)progress).TotalDayClaimed >= context.Get(Loaders.EventHalloweenCheckInData)?.Content.Steps.Count
                    ? context.Get(Loaders.EventHalloweenGiftData)!.Content.Steps[0].Rewards
                    : null)
            {
                // Shows the gift without testing the claimed days, so players can see it before it
                // is due.
                Preview = context => context.Get(Loaders.EventHalloweenGiftData)!.Content.Steps[0].Rewards,
                IsTaken = progress => ((PlayerEventFestivalCheckIn)progress).IsClaimSpecialGift,
                MarkTaken = progress => ((PlayerEventFestivalCheckIn)progress).IsClaimSpecialGift = true,
            },
        ],
    };
    /// <summary>
    /// PremiumReward holds the rewards still owed to buyers of the pack. Buying pays its content at
    /// once, and the premium claim pays what it holds after that. Without the pack the claim
    /// returns null.
    /// </summary>
    public static readonly LiveEvent<PlayerEventEasterCheckIn> EasterCheckIn = new(EVENT_EASTER_CHECKIN)
    {
        Claims =
        [
            .. SequentialClaims(OpCode.EVENT_EASTER_CHECK_IN_CLAIM_FREE, OpCode.EVENT_EASTER_CHECK_IN_CLAIM_PAID, Loaders.EventEasterCheckInData),
            new GiftClaim(OpCode.EVENT_EASTER_CHECK_IN_CLAIM_PREMIUM,
                (progress, _) => progress is PlayerEventEasterCheckIn { IsBought: true } days ? days.PremiumReward : null)
            {
                // An empty list counts as taken, so no separate flag is needed and the claim opens
                // again when rewards are put in. Marking assigns a new list instead of clearing
                // the old one, because the old one was handed out as the reward.
                IsMailedAtEnd = true, IsTaken = progress => ((PlayerEventEasterCheckIn)progress).PremiumReward.Count == 0,
                MarkTaken = progress => ((PlayerEventEasterCheckIn)progress).PremiumReward = [],
            },
        ],
        // The pack pays all rewards claimed so far a second time.
        Shop = Packs(EVENT_EASTER_CHECKIN, Loaders.EventEasterCheckInBundleData, OpCode.EVENT_EASTER_CHECK_IN_BUNDLE_PURCHASE) with
        {
            Limits = [], IsSoldOut = (player, _) => Of<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, player).IsBought,
            VariableRewards = (player, pack) => [.. pack.GetRewards(), .. Of<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, player).PremiumReward],
            OnPurchase = (player, _) =>
            {
                // VariableRewards must be read before this runs, since emptying the list removes
                // the rewards that it adds to the pack.
                var days = Of<PlayerEventEasterCheckIn>(EVENT_EASTER_CHECKIN, player);
                (days.IsBought, days.PremiumReward) = (true, []);
            },
        },
        Money = MoneyType.ChocolateBunny,
    };
    public static readonly LiveEvent<PlayerEventChristmasCheckIn> ChristmasCheckIn = new(EVENT_CHRISTMAS_CHECK_IN)
    {
        Claims = [new TrackClaim(OpCode.EVENT_CHRISTMAS_CHECK_IN_CLAIM, Loaders.EventChristmasCheckInData, IdWidth.Int)], Money = MoneyType.FrozenKey,
    };

    /// <summary>Creates the claims of a check-in event: today's reward is free, a missed one costs money.</summary>
    private static EventClaim[] SequentialClaims(OpCode free, OpCode paid, Loader<EventData<RewardTrack>> days) =>
        [new TrackClaim(free, days, IdWidth.None), new TrackClaim(paid, days, IdWidth.None) { PaymentMethod = PaymentMethod.Money }];

    /// <summary>
    /// The single claim carries no id, so the request alone does not say which day is meant.
    /// </summary>
    private static LiveEvent<PlayerEventFlexibleCheckIn> FlexibleCheckIn(GameEventType type, OpCode claim, Loader<EventData<RewardTrack>> days,
        MoneyType money) =>
        new(type) { Claims = [new TrackClaim(claim, days, IdWidth.None)], Money = money };
}
