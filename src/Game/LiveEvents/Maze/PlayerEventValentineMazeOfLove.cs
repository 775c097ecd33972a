using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far the player is in the maze of love: hidden cards, and a great reward that he wishes for.</summary>
public sealed class PlayerEventValentineMazeOfLove
{
    [JsonProperty("1")]
    public ValentineCardOpenData ValentineCardOpenData { get; set; } = new();

    /// <summary>How many mazes are behind him.</summary>
    public int GetReachedRound() => ValentineCardOpenData.ReachedRound;

    /// <summary>The great reward that waits in this maze; -1 for none yet.</summary>
    public int GetWishCardSelected() => ValentineCardOpenData.WishCardSelected;

    public bool IsBigRewardIdClaimed(int id) => ValentineCardOpenData.WishedCard.Contains(id);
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
