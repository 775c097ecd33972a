using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Progress in the maze of love. In each round, the player chooses a main reward, and then opens hidden cards for keys
/// until the main reward is unlocked.
/// </summary>
public sealed class PlayerEventValentineMazeOfLove
{
    public const int CardCount = 16;

    public static readonly Money CardCost = new(MoneyType.ValentineKeyOfLove, 1);

    [JsonProperty("1")]
    public MazeProgress MazeProgress { get; set; } = new();

    /// <summary>Keys bought in this run of the event.</summary>
    [JsonProperty("2")]
    public int BoughtKeyCount { get; set; }

    /// <summary>Number of completed rounds.</summary>
    public int GetCompletedRounds() => MazeProgress.CompletedRounds;

    /// <summary>Id of the main reward chosen for this round; -1 for none yet.</summary>
    public int GetSelectedMainRewardId() => MazeProgress.SelectedMainRewardId;

    public bool IsMainRewardClaimed(int id) => MazeProgress.ClaimedMainRewardIds.Contains(id);

    /// <summary>Whether a card is still hidden.</summary>
    public bool IsHidden(int cell) => cell is >= 0 and < CardCount && !MazeProgress.OpenedRewardIds.ContainsKey(cell);

    /// <summary>Returns the main rewards that the player can choose from in this round.</summary>
    public IEnumerable<IEventStep> AvailableMainRewards(EventContext context) =>
        AllMainRewards(context).Where(mainReward => RoundOf(mainReward.Id) == GetCompletedRounds() + 1 && !IsMainRewardClaimed(mainReward.Id));

    /// <summary>Whether all rounds are completed.</summary>
    public bool IsCompleted(EventContext context) => GetCompletedRounds() >= CountRounds(context);

    /// <summary>Whether enough cards are open for the main reward.</summary>
    public bool HasOpenedEnoughCards(EventContext context) =>
        context.Get(AssetPaths.MazeRules) is { } rules && MazeProgress.OpenedRewardIds.Count >= rules.Content.CardsPerRound;

    /// <summary>Returns the main reward of this round; null until enough cards are open and a reward is chosen.</summary>
    public IReadOnlyList<Resource>? MainReward(EventContext context) =>
        HasOpenedEnoughCards(context) ? AllMainRewards(context).FirstOrDefault(mainReward => mainReward.Id == GetSelectedMainRewardId())?.Rewards : null;

    /// <summary>Marks the main reward as claimed, hides all cards and starts the next round.</summary>
    public void EndRound()
    {
        var maze = MazeProgress;
        if (!maze.ClaimedMainRewardIds.Contains(maze.SelectedMainRewardId)) maze.ClaimedMainRewardIds.Add(maze.SelectedMainRewardId);
        maze.SelectedMainRewardId = -1;
        maze.CompletedRounds++;
        maze.OpenedRewardIds.Clear();
    }

    /// <summary>Returns the number of keys that can still be bought in this run with one request; 0 after the last round.</summary>
    public int RemainingKeys(EventContext context) => IsCompleted(context) ? 0 : Math.Clamp(RulesOf(context).MaxBoughtKeys - BoughtKeyCount, 0, byte.MaxValue);

    public AccountChange BuyKeys(int count, EventContext context) => count < 1 || count > RemainingKeys(context) ? LogicCode.INVALID_INPUT_DATA
        : new AccountChange([new Money(RulesOf(context).KeyPrice.MoneyType, RulesOf(context).KeyPrice.Value * count)], () => BoughtKeyCount += count);

    public AccountChange OpenCard(int cell, EventContext context) =>
        IsCompleted(context) || !IsHidden(cell) ? LogicCode.INVALID_INPUT_DATA : new AccountChange([CardCost], static () => { });

    public static IReadOnlyList<RewardStep> AllMainRewards(EventContext context) => context.Get(AssetPaths.MazeMainRewards)?.Content.Steps ?? [];

    public static int CountRounds(EventContext context) => AllMainRewards(context).Select(mainReward => RoundOf(mainReward.Id)).Distinct().Count();

    private static MazeRules RulesOf(EventContext context) => context.Get(AssetPaths.MazeRules)!.Content;

    /// <summary>Returns the round in which a main reward can be chosen, starting at 1. The thousands of the reward's id contain it.</summary>
    public static int RoundOf(int mainRewardId) => mainRewardId / 1000;
}

public sealed class MazeProgress
{
    [JsonProperty("0")]
    public int CompletedRounds { get; set; }

    /// <summary>Ids of the main rewards claimed so far.</summary>
    [JsonProperty("1")]
    public List<int> ClaimedMainRewardIds { get; set; } = [];

    /// <summary>Ids of the rewards found under the open cards, by cell.</summary>
    [JsonProperty("3")]
    public Dictionary<int, int> OpenedRewardIds { get; set; } = [];

    [JsonProperty("4")]
    public int SelectedMainRewardId { get; set; } = -1;
}
