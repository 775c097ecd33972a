using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Another player's profile, with the heroes of the formation.</summary>
public class CompactPlayerInfo : PlayerCard
{
    [JsonProperty("5")]
    public List<PlayerHero>? Heroes { get; set; }

    /// <summary>VIP level by in-app purchases.</summary>
    [JsonProperty("6")]
    public int VipIapLevel { get; set; }

    [JsonProperty("7")]
    public bool IsVipIapVisible { get; set; }

    /// <summary>VIP level by in-app ads watched.</summary>
    [JsonProperty("8")]
    public int VipIaaLevel { get; set; }

    [JsonProperty("9")]
    public bool IsVipIaaVisible { get; set; }
}

/// <summary>Unused. One player's result in a battle, with damage totals.</summary>
public sealed class PlayerBattleResult
{
    [JsonProperty("0")]
    public int Elo { get; set; }

    /// <summary>In seconds.</summary>
    [JsonProperty("1")]
    public int BattleTime { get; set; }

    /// <summary>By hero id.</summary>
    [JsonProperty("6")]
    public Dictionary<int, long> DamageDealtByHero { get; set; } = [];

    [JsonProperty("7")]
    public Dictionary<int, long> DamageReceivedByHero { get; set; } = [];

    [JsonProperty("8")]
    public int CurrentHeroID { get; set; }

    public long GetTotalDamageDealt() => DamageDealtByHero.Values.Sum();
}
