using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchased days on which the player gets ad rewards without watching ads.</summary>
[StoredAs("PlayerSkipAdOffer")]
public sealed class PlayerSkipAdOffer
{
    /// <summary>Remaining days by pack, without today.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> RemainingDays { get; set; } = [];

    /// <summary>Whether the player gets ad rewards without watching ads today.</summary>
    [JsonProperty("1")]
    public bool SkipsAdsToday { get; set; }

    /// <summary>Remaining days of all packs, without today.</summary>
    [JsonIgnore]
    public int TotalRemainingDays => RemainingDays.Values.Sum();

    /// <summary>Adds the days of a pack. If no other pack is active, today counts as the first day.</summary>
    public void Add(int packId, int days)
    {
        RemainingDays.ChangeCount(packId, SkipsAdsToday ? days : days - 1);
        SkipsAdsToday = true;
    }

    public void SubtractDays(long days)
    {
        foreach (var packId in RemainingDays.Keys.ToList())
        {
            var used = (int)Math.Min(days, RemainingDays[packId]);
            RemainingDays.ChangeCount(packId, -used);
            days -= used;
        }
        SkipsAdsToday &= days <= 0;
    }
}
