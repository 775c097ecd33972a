using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A board of the best, and the player's own place on it where there is one.</summary>
public abstract class RankingBoard : BaseDataScheduler
{
    /// <summary>From 1 on, 0 for who isn't on it. Only the boss trial counts from 0, and -1 is nobody there.</summary>
    [JsonProperty("1")]
    public int RankOrder { get; set; }

    /// <summary>The place as a share of the whole board, in percent.</summary>
    [JsonProperty("2")]
    public int RankPercent { get; set; }

    /// <summary>Null for who isn't on it, and where no heroes are shown.</summary>
    public abstract List<PlayerHero>? HeroesOf(long playerId);
}

public sealed class RankingBoard<TRow> : RankingBoard where TRow : RankingRow
{
    [JsonProperty("0")]
    public List<TRow> RankingList { get; set; } = [];

    public override List<PlayerHero>? HeroesOf(long playerId) => (RankingList.Find(row => row.PlayerId == playerId) as HeroRankingRow)?.HeroList;
}
