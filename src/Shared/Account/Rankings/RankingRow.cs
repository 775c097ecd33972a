using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One player on a leaderboard. Sorting puts the best first.</summary>
public abstract class RankingRow : PlayerCard;

/// <summary>A row with the heroes that achieved the result.</summary>
public abstract class HeroRankingRow : RankingRow
{
    /// <summary>Time of the result. Of equal results, the earlier one ranks higher.</summary>
    [JsonProperty("6")]
    public long CreatedTime { get; set; }

    /// <summary>Null if the server didn't send them.</summary>
    [JsonProperty("7")]
    public List<PlayerHero>? HeroList { get; set; }

    /// <summary>Copies the row with these heroes.</summary>
    public HeroRankingRow WithHeroes(List<PlayerHero> heroes)
    {
        var row = (HeroRankingRow)MemberwiseClone();
        row.HeroList = heroes;
        return row;
    }
}

public sealed class ArenaRankingRow : HeroRankingRow, IComparable<ArenaRankingRow>
{
    [JsonProperty("5")]
    public long Elo { get; set; }

    public int CompareTo(ArenaRankingRow? other) => (-Elo, CreatedTime).CompareTo((-other!.Elo, other.CreatedTime));
}

public sealed class SurvivalRankingRow : HeroRankingRow, IComparable<SurvivalRankingRow>
{
    [JsonProperty("5")]
    public long Score { get; set; }

    [JsonProperty("10")]
    public long Wave { get; set; }

    public int CompareTo(SurvivalRankingRow? other) => (-Score, CreatedTime).CompareTo((-other!.Score, other.CreatedTime));
}

/// <summary>One player on the leaderboard of the boss trial.</summary>
public sealed class BossTrialRankingRow : HeroRankingRow, IComparable<BossTrialRankingRow>
{
    /// <summary>In seconds.</summary>
    [JsonProperty("5")]
    public long BattleTime { get; set; }

    [JsonProperty("8")]
    public int FirstHeroId { get; set; }

    [JsonProperty("9")]
    public double CombatPower { get; set; }

    [JsonProperty("10")]
    public int FirstHeroCostumeId { get; set; } = -1;

    /// <summary>Difficulty of the boss; 0 if the server doesn't send it.</summary>
    [JsonProperty("11")]
    public DifficultyLevel Difficulty { get; set; }

    /// <summary>Sorts by difficulty, then by time.</summary>
    public int CompareTo(BossTrialRankingRow? other) =>
        (-(int)Difficulty, BattleTime, CreatedTime).CompareTo((-(int)other!.Difficulty, other.BattleTime, other.CreatedTime));
}

/// <summary>One player on the leaderboard of the survival event.</summary>
public sealed class Survival2RankingRow : RankingRow, IComparable<Survival2RankingRow>
{
    [JsonProperty("5")]
    public int Wave { get; set; }

    /// <summary>Total time for all waves, in seconds.</summary>
    [JsonProperty("6")]
    public long TotalClearTime { get; set; }

    /// <summary>Sorts by wave, then by time.</summary>
    public int CompareTo(Survival2RankingRow? other) => (-Wave, TotalClearTime).CompareTo((-other!.Wave, other.TotalClearTime));
}
