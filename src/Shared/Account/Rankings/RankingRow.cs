using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One player on a board. Sorting puts the best first.</summary>
public abstract class RankingRow : PlayerCard;

/// <summary>The same with the heroes that brought him there.</summary>
public abstract class HeroRankingRow : RankingRow
{
    /// <summary>When he got there: of equals, the first is the better.</summary>
    [JsonProperty("6")]
    public long CreatedTime { get; set; }

    /// <summary>Null when they didn't come with it.</summary>
    [JsonProperty("7")]
    public List<PlayerHero>? HeroList { get; set; }

    /// <summary>The same with these heroes.</summary>
    public HeroRankingRow With(List<PlayerHero> heroes)
    {
        var row = (HeroRankingRow)MemberwiseClone();
        row.HeroList = heroes;
        return row;
    }
}

public sealed class ArenaRankingInBound : HeroRankingRow, IComparable<ArenaRankingInBound>
{
    [JsonProperty("5")]
    public long Elo { get; set; }

    public int CompareTo(ArenaRankingInBound? other) => (-Elo, CreatedTime).CompareTo((-other!.Elo, other.CreatedTime));
}

public sealed class SurvivalRankingInbound : HeroRankingRow, IComparable<SurvivalRankingInbound>
{
    [JsonProperty("5")]
    public long Score { get; set; }

    [JsonProperty("10")]
    public long Wave { get; set; }

    public int CompareTo(SurvivalRankingInbound? other) => (-Score, CreatedTime).CompareTo((-other!.Score, other.CreatedTime));
}

/// <summary>One player in the boss trial.</summary>
public sealed class EventBossTrialRanking : HeroRankingRow, IComparable<EventBossTrialRanking>
{
    /// <summary>In seconds.</summary>
    [JsonProperty("5")]
    public long BattleTime { get; set; }

    [JsonProperty("8")]
    public int FirstHeroId { get; set; }

    /// <summary>Combat power.</summary>
    [JsonProperty("9")]
    public double CpPoint { get; set; }

    [JsonProperty("10")]
    public int FirstHeroSkin { get; set; } = -1;

    /// <summary>Against which form of the boss; 0 where the server doesn't tell.</summary>
    [JsonProperty("11")]
    public DifficultLevel Difficulty { get; set; }

    /// <summary>The hardest form counts first, and then the time.</summary>
    public int CompareTo(EventBossTrialRanking? other) =>
        (-(int)Difficulty, BattleTime, CreatedTime).CompareTo((-(int)other!.Difficulty, other.BattleTime, other.CreatedTime));
}

public sealed class Survival2RankingInbound : RankingRow, IComparable<Survival2RankingInbound>
{
    [JsonProperty("5")]
    public int Wave { get; set; }

    [JsonProperty("6")]
    public long TotalClearTime { get; set; }

    /// <summary>Of equals, the fastest.</summary>
    public int CompareTo(Survival2RankingInbound? other) => (-Wave, TotalClearTime).CompareTo((-other!.Wave, other.TotalClearTime));
}
