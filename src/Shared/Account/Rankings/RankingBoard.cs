using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A leaderboard, with the player's own position if there is one.</summary>
public abstract class RankingBoard : ExpiringData
{
    /// <summary>The player's rank from 1 on, but from 0 on in the boss trial; −1 if unranked.</summary>
    [JsonProperty("1")]
    public int Rank { get; set; }

    /// <summary>The player's rank as a percentage of all ranked players.</summary>
    [JsonProperty("2")]
    public int RankPercent { get; set; }

    /// <summary>Heroes of a player on the leaderboard. Null if the player isn't on it, and on leaderboards without heroes.</summary>
    public abstract List<PlayerHero>? GetHeroes(long playerId);
}

public sealed class RankingBoard<TRow> : RankingBoard where TRow : RankingRow
{
    [JsonProperty("0")]
    public List<TRow> RankingList { get; set; } = [];

    public override List<PlayerHero>? GetHeroes(long playerId) => (RankingList.Find(row => row.PlayerId == playerId) as HeroRankingRow)?.HeroList;
}
