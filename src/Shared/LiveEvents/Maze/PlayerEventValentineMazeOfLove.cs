using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far the player is in the maze of love: hidden cards, and a great reward that he wishes for.</summary>
public sealed class PlayerEventValentineMazeOfLove
{
    public const int Cards = 16;

    public static readonly Money Key = new(MoneyType.ValentineKeyOfLove, 1);

    [JsonProperty("1")]
    public ValentineCardOpenData ValentineCardOpenData { get; set; } = new();

    /// <summary>In this run.</summary>
    [JsonProperty("2")]
    public int BoughtKey { get; set; }

    /// <summary>How many mazes are behind him.</summary>
    public int GetReachedRound() => ValentineCardOpenData.ReachedRound;

    /// <summary>The great reward that waits in this maze; -1 for none yet.</summary>
    public int GetWishCardSelected() => ValentineCardOpenData.WishCardSelected;

    public bool IsBigRewardIdClaimed(int id) => ValentineCardOpenData.WishedCard.Contains(id);

    /// <summary>A card can be opened for a key.</summary>
    public bool IsClosed(int cell) => cell is >= 0 and < Cards && !ValentineCardOpenData.RewardOpened.ContainsKey(cell);

    /// <summary>What can be wished for in this round.</summary>
    public IEnumerable<IEventStep> Wishes(EventMoment now) =>
        AllWishes(now).Where(wish => RoundOf(wish.Id) == GetReachedRound() + 1 && !IsBigRewardIdClaimed(wish.Id));

    /// <summary>All rounds are behind the player.</summary>
    public bool IsOver(EventMoment now) => GetReachedRound() >= RoundsOf(now);

    /// <summary>Enough cards are open.</summary>
    public bool HaveMet(EventMoment now) =>
        now.Get(Loaders.EventValentineMazeConfigData) is { } rules && ValentineCardOpenData.RewardOpened.Count >= rules.Content.NumberCard;

    /// <summary>What waits at the end of this round; null until enough cards are open and something is wished for.</summary>
    public IReadOnlyList<Resource>? GreatReward(EventMoment now) =>
        HaveMet(now) ? AllWishes(now).FirstOrDefault(wish => wish.Id == GetWishCardSelected())?.Rewards : null;

    /// <summary>The wish came true: the cards turn back, and a new round begins.</summary>
    public void EndRound()
    {
        var maze = ValentineCardOpenData;
        if (!maze.WishedCard.Contains(maze.WishCardSelected)) maze.WishedCard.Add(maze.WishCardSelected);
        maze.WishCardSelected = -1;
        maze.ReachedRound++;
        maze.RewardOpened.Clear();
    }

    /// <summary>Not more than are left in this run, and as fit into a request; none when there is nothing left to open.</summary>
    public int KeysLeft(EventMoment now) => IsOver(now) ? 0 : Math.Clamp(RulesOf(now).LimitBuy - BoughtKey, 0, byte.MaxValue);

    public Deal BuyKeys(int count, EventMoment now) => count < 1 || count > KeysLeft(now) ? LogicCode.INVALID_INPUT_DATA
        : new Deal([new Money(RulesOf(now).Price.MoneyType, RulesOf(now).Price.Value * count)], () => BoughtKey += count);

    public Deal OpenCard(int cell, EventMoment now) => IsOver(now) || !IsClosed(cell) ? LogicCode.INVALID_INPUT_DATA : new Deal([Key], static () => { });

    public static IReadOnlyList<RewardStep> AllWishes(EventMoment now) => now.Get(Loaders.MazeWishListData)?.Content.Steps ?? [];

    public static int RoundsOf(EventMoment now) => AllWishes(now).Select(wish => RoundOf(wish.Id)).Distinct().Count();

    private static MazeRules RulesOf(EventMoment now) => now.Get(Loaders.EventValentineMazeConfigData)!.Content;

    /// <summary>From 1 on: the thousands of a wish.</summary>
    public static int RoundOf(int wish) => wish / 1000;
}

public sealed class ValentineCardOpenData
{
    [JsonProperty("0")]
    public int ReachedRound { get; set; }

    /// <summary>Great rewards that were claimed.</summary>
    [JsonProperty("1")]
    public List<int> WishedCard { get; set; } = [];

    /// <summary>What lay under the open cards, by their place.</summary>
    [JsonProperty("3")]
    public Dictionary<int, int> RewardOpened { get; set; } = [];

    [JsonProperty("4")]
    public int WishCardSelected { get; set; } = -1;
}
