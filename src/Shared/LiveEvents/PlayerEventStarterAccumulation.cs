using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Event for new players with two reward trees: one is unlocked by any purchase, the other by VIP points. Each unlocked
/// tree grants one more reward every day.
/// </summary>
public sealed class PlayerEventStarterAccumulation : IEventDaily
{
    private const int Claimed = 2;

    /// <summary>Start time of the event; 0 until the player has reached its stage.</summary>
    [JsonProperty("0")]
    public long TimeOpenPack { get; set; }

    /// <summary>State by reward id; 2 is claimed.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> StarterAccumulationPack { get; set; } = [];

    [JsonProperty("2")]
    public int NumberPackPurchase { get; set; }

    [JsonProperty("3")]
    public int TotalVipPoint { get; set; }

    /// <summary>Number of unlocked days of the purchase tree; 0 while the tree is locked.</summary>
    [JsonProperty("4")]
    public int DayClaim { get; set; }

    /// <summary>Number of unlocked days of the VIP tree; 0 while the tree is locked.</summary>
    [JsonProperty("5")]
    public int DayClaimVipPoint { get; set; }

    public void BeginDay(int day, int daysPassed)
    {
        if (DayClaim > 0) DayClaim += daysPassed;
        if (DayClaimVipPoint > 0) DayClaimVipPoint += daysPassed;
    }

    public StepState StateOf(RewardStep gift) =>
        StarterAccumulationPack.Of(gift.Id) == Claimed ? StepState.Claimed : gift.Day <= DaysOf(gift.Group) ? StepState.Ready : StepState.NotReached;

    public void Claim(int gift) => StarterAccumulationPack[gift] = Claimed;

    public int DaysOf(int tree) => tree == 1 ? DayClaim : DayClaimVipPoint;

    /// <summary>Unlocks each tree whose condition is met. Returns whether any was unlocked.</summary>
    internal bool Grow(TreeConditions conditions)
    {
        var (first, second) = (DayClaim == 0 && NumberPackPurchase >= conditions.Purchases, DayClaimVipPoint == 0 && TotalVipPoint >= conditions.VipPoints);
        if (first) DayClaim = 1;
        if (second) DayClaimVipPoint = 1;
        return first || second;
    }
}

/// <summary>Campaign stage that starts the event, its duration in seconds, and the purchases and VIP points that unlock the trees.</summary>
public sealed class TreeConditions : SheetAsset<TreeConditions>
{
    public int Stage { get; private set; }

    public long Duration { get; private set; }

    public int Purchases { get; private set; }

    public int VipPoints { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => (Stage, Duration, Purchases, VipPoints) =
        (rows[0].Int("condition_value"), rows[0].Long("duration"), rows[0].Int("purchase"), rows[0].Int("vip_point_required"));
}

/// <summary>Daily rewards of the two trees.</summary>
public sealed class TreeClaim() : EventClaim(OpCode.EVENT_STARTER_ACCUMULATION_CLAIM, new ClaimWire(IdWidth.Int))
{
    public override bool IsCounting => true;

    public override bool IsMailedAtEnd => true;

    public override IReadOnlyList<IEventStep> Steps(EventContext context) => context.Get(Loaders.StarterAccumulationRewardData)?.Content.Steps ?? [];

    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        ((PlayerEventStarterAccumulation)progress).StateOf((RewardStep)step);

    public override QuestState? Count(object progress, QuestType done, long amount, int target, EventContext context)
    {
        var trees = (PlayerEventStarterAccumulation)progress;
        if (done == QuestType.BUY_PACK) trees.NumberPackPurchase++;
        else if (done == QuestType.EARN_MONEY && target == (int)MoneyType.VipPoint) trees.TotalVipPoint += (int)amount;
        else return null;
        return context.Get(Loaders.StarterAccumulationRequestData) is { } conditions && trees.Grow(conditions.Content) ? QuestState.Done : null;
    }

    protected override void Claim(object progress, IEventStep step, EventContext context) => ((PlayerEventStarterAccumulation)progress).Claim(step.Id);
}
