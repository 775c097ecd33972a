using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Another player and the heroes with whom he fights.</summary>
public class CompactPlayerInfo : PlayerCard
{
    [JsonProperty("5")]
    public List<PlayerHero>? Heroes { get; set; }

    [JsonProperty("6")]
    public int VipIapLevel { get; set; }

    [JsonProperty("7")]
    public bool IsShowVipIap { get; set; }

    [JsonProperty("8")]
    public int VipIaaLevel { get; set; }

    [JsonProperty("9")]
    public bool IsShowVipIaa { get; set; }
}

/// <summary>One player's share of a battle.</summary>
public sealed class PlayerInfoMessage
{
    [JsonProperty("0")]
    public int Elo { get; set; }

    [JsonProperty("1")]
    public int BattleTime { get; set; }

    /// <summary>By hero.</summary>
    [JsonProperty("6")]
    public Dictionary<int, long> HeroesDamageDeal { get; set; } = [];

    [JsonProperty("7")]
    public Dictionary<int, long> HeroesDamageReceived { get; set; } = [];

    [JsonProperty("8")]
    public int CurrentHeroID { get; set; }

    public long GetDameDeal() => HeroesDamageDeal.Values.Sum();
}
