using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchased days on which the player gets ad rewards without watching ads.</summary>
[StoredAs("PlayerSkipAdOffer")]
public sealed class PlayerSkipAdOffer
{
    /// <summary>Remaining days by pack, without today.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PackDurations { get; set; } = [];

    /// <summary>Whether the player gets ad rewards without watching ads today.</summary>
    [JsonProperty("1")]
    public bool IsSkipAds { get; set; }

    /// <summary>Remaining days of all packs, without today.</summary>
    [JsonIgnore]
    public int DaysLeft => PackDurations.Values.Sum();

    /// <summary>Adds the days of a pack. If no other pack is active, today counts as the first day.</summary>
    public void Add(int pack, int days)
    {
        PackDurations.ChangeCount(pack, IsSkipAds ? days : days - 1);
        IsSkipAds = true;
    }

    public void SubtractDays(long days)
    {
        foreach (var pack in PackDurations.Keys.ToList())
        {
            var used = (int)Math.Min(days, PackDurations[pack]);
            PackDurations.ChangeCount(pack, -used);
            days -= used;
        }
        IsSkipAds &= days <= 0;
    }
}
