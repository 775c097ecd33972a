using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Two trees that grow from what a beginner buys: one from any pack, one from VIP points. Each bears a gift more every day.</summary>
public sealed class PlayerEventStarterAccumulation : IEventDaily
{
    private const int Claimed = 2;

    /// <summary>When they were planted; 0 before the player has come so far.</summary>
    [JsonProperty("0")]
    public long TimeOpenPack { get; set; }

    /// <summary>By the gift: 2 was claimed.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> StarterAccumulationPack { get; set; } = [];

    [JsonProperty("2")]
    public int NumberPackPurchase { get; set; }

    [JsonProperty("3")]
    public int TotalVipPoint { get; set; }

    /// <summary>How many days of the first tree are open.</summary>
    [JsonProperty("4")]
    public int DayClaim { get; set; }

    /// <summary>The same of the second.</summary>
    [JsonProperty("5")]
    public int DayClaimVipPoint { get; set; }

    public void BeginDay(int day, int passed)
    {
        if (DayClaim > 0) DayClaim += passed;
        if (DayClaimVipPoint > 0) DayClaimVipPoint += passed;
    }

    public StepState StateOf(RewardStep gift) =>
        StarterAccumulationPack.Of(gift.Id) == Claimed ? StepState.Claimed : gift.Day <= DaysOf(gift.Group) ? StepState.Ready : StepState.Later;

    public void Claim(int gift) => StarterAccumulationPack[gift] = Claimed;

    public int DaysOf(int tree) => tree == 1 ? DayClaim : DayClaimVipPoint;

    /// <summary>Whether one of them bears from today on.</summary>
    internal bool Grow(TreeTerms terms)
    {
        var (first, second) = (DayClaim == 0 && NumberPackPurchase >= terms.Purchases, DayClaimVipPoint == 0 && TotalVipPoint >= terms.VipPoints);
        if (first) DayClaim = 1;
        if (second) DayClaimVipPoint = 1;
        return first || second;
    }
}

/// <summary>When the trees are planted, for how long they stand, and what makes each of them grow.</summary>
public sealed class TreeTerms : SheetAsset<TreeTerms>
{
    public int Stage { get; private set; }

    public long Duration { get; private set; }

    public int Purchases { get; private set; }

    public int VipPoints { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => (Stage, Duration, Purchases, VipPoints) =
        (rows[0].Int("condition_value"), rows[0].Long("duration"), rows[0].Int("purchase"), rows[0].Int("vip_point_required"));
}

/// <summary>What hangs on the trees.</summary>
public sealed class TreeClaim() : EventClaim(OpCode.EVENT_STARTER_ACCUMULATION_CLAIM, new ClaimWire(IdWidth.Int))
{
    public override bool IsCounting => true;

    public override bool IsKept => true;

    public override IReadOnlyList<IEventStep> Steps(EventMoment now) => now.Get(Loaders.StarterAccumulationRewardData)?.Content.Steps ?? [];

    public override StepState StateOf(object standing, IEventStep step, EventMoment now) =>
        ((PlayerEventStarterAccumulation)standing).StateOf((RewardStep)step);

    public override QuestState? Count(object standing, QuestType done, long amount, int target, EventMoment now)
    {
        var trees = (PlayerEventStarterAccumulation)standing;
        if (done == QuestType.BUY_PACK) trees.NumberPackPurchase++;
        else if (done == QuestType.EARN_MONEY && target == (int)MoneyType.VipPoint) trees.TotalVipPoint += (int)amount;
        else return null;
        return now.Get(Loaders.StarterAccumulationRequestData) is { } terms && trees.Grow(terms.Content) ? QuestState.Done : null;
    }

    protected override void Claim(object standing, IEventStep step, EventMoment now) => ((PlayerEventStarterAccumulation)standing).Claim(step.Id);
}
