using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One owned hero, or one of somebody else's.</summary>
public sealed class PlayerHero : IComparable<PlayerHero>
{
    public PlayerHero() { }

    public PlayerHero(int heroId) => HeroId = heroId;

    [JsonProperty("0")]
    public int HeroId { get; set; }

    /// <summary>The worn costume; below 1 it is the hero's own look.</summary>
    [JsonProperty("1")]
    public int Skin { get; set; } = -1;

    [JsonProperty("2")]
    public int Level { get; set; } = 1;

    /// <summary>Within the level.</summary>
    [JsonProperty("3")]
    public long Exp { get; set; }

    /// <summary>Level by skill id.</summary>
    [JsonProperty("4")]
    public Dictionary<int, int> Skills { get; set; } = [];

    /// <summary>By slot.</summary>
    [JsonProperty("5")]
    public Dictionary<int, PlayerEquipment> Equipment { get; set; } = [];

    /// <summary>Upgrade level by stat.</summary>
    [JsonProperty("6")]
    public Dictionary<int, int> StatsUpgrade { get; set; } = [];

    [JsonProperty("7")]
    public List<Pet> Pets { get; set; } = [];

    /// <summary>Before the latest experience; -1 when there was none.</summary>
    [JsonIgnore]
    public int OldLevel { get; set; } = -1;

    public int CompareTo(PlayerHero? other) => HeroId.CompareTo(other?.HeroId ?? -1);
}
