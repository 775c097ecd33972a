using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Player's record in an event for new players with two reward trees. Purchases unlock the first tree, VIP points the
/// second. An unlocked tree grants one more reward every day.
/// </summary>
public sealed class PlayerEventStarterAccumulation : IDailyEventProgress
{
    private const int Claimed = 2;

    /// <summary>Start time of the event; 0 until the player has completed the required campaign stage.</summary>
    [JsonProperty("0")]
    public long StartTime { get; set; }

    /// <summary>State by reward id; 2 is claimed.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> RewardStates { get; set; } = [];

    [JsonProperty("2")]
    public int PurchaseCount { get; set; }

    [JsonProperty("3")]
    public int TotalVipPoints { get; set; }

    /// <summary>Number of unlocked days of the purchase tree; 0 while the tree is locked.</summary>
    [JsonProperty("4")]
    public int PurchaseTreeDays { get; set; }

    /// <summary>Number of unlocked days of the VIP tree; 0 while the tree is locked.</summary>
    [JsonProperty("5")]
    public int VipTreeDays { get; set; }

    public void BeginDay(int day, int daysPassed)
    {
        if (PurchaseTreeDays > 0) PurchaseTreeDays += daysPassed;
        if (VipTreeDays > 0) VipTreeDays += daysPassed;
    }

    public StepState StateOf(RewardStep reward) =>
        RewardStates.GetValueOrDefault(reward.Id) == Claimed ? StepState.Claimed : reward.Day <= UnlockedDaysOf(reward.TrackNumber) ? StepState.Ready
            : StepState.NotReached;

    public void Claim(int reward) => RewardStates[reward] = Claimed;

    /// <summary>Returns the number of unlocked days of a tree: 1 is the purchase tree, 2 the VIP tree.</summary>
    public int UnlockedDaysOf(int treeNumber) => treeNumber == 1 ? PurchaseTreeDays : VipTreeDays;

    /// <summary>Unlocks each tree whose condition is met. Returns whether any was unlocked.</summary>
    internal bool UnlockTrees(TreeConditions conditions)
    {
        var unlocksPurchaseTree = PurchaseTreeDays == 0 && PurchaseCount >= conditions.RequiredPurchases;
        var unlocksVipTree = VipTreeDays == 0 && TotalVipPoints >= conditions.RequiredVipPoints;
        if (unlocksPurchaseTree) PurchaseTreeDays = 1;
        if (unlocksVipTree) VipTreeDays = 1;
        return unlocksPurchaseTree || unlocksVipTree;
    }
}

/// <summary>
/// Conditions of the event: the campaign stage that starts it, its duration in seconds, and the purchases and VIP
/// points that unlock the trees.
/// </summary>
public sealed class TreeConditions : SheetAsset<TreeConditions>
{
    public int RequiredStageId { get; private set; }

    public long Duration { get; private set; }

    public int RequiredPurchases { get; private set; }

    public int RequiredVipPoints { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => (RequiredStageId, Duration, RequiredPurchases, RequiredVipPoints) =
        (rows[0].Int("condition_value"), rows[0].Long("duration"), rows[0].Int("purchase"), rows[0].Int("vip_point_required"));
}

/// <summary>Daily rewards of the two trees.</summary>
public sealed class TreeClaim() : EventClaim(OpCode.EVENT_STARTER_ACCUMULATION_CLAIM, new ClaimFormat(IdWidth.Int))
{
    public override bool CountsActions => true;

    public override bool IsMailedAtEnd => true;

    public override IReadOnlyList<IEventStep> Steps(EventContext context) => context.Get(AssetPaths.StarterAccumulationRewards)?.Content.Steps ?? [];

    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        ((PlayerEventStarterAccumulation)progress).StateOf((RewardStep)step);

    public override QuestState? CountAction(object progress, QuestType actionType, long amount, int targetId, EventContext context)
    {
        var trees = (PlayerEventStarterAccumulation)progress;
        if (actionType == QuestType.BUY_PACK) trees.PurchaseCount++;
        else if (actionType == QuestType.EARN_MONEY && targetId == (int)MoneyType.VipPoint) trees.TotalVipPoints += (int)amount;
        else return null;
        return context.Get(AssetPaths.StarterAccumulationRequirements) is { } conditions && trees.UnlockTrees(conditions.Content) ? QuestState.Done : null;
    }

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) => ((PlayerEventStarterAccumulation)progress).Claim(step.Id);
}
