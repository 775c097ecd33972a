using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Days on which rewards come without their videos.</summary>
[StoredAs("PlayerSkipAdOffer")]
public sealed class PlayerSkipAdOffer
{
    /// <summary>Days after today, by the pack that brought them.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PackDurations { get; set; } = [];

    [JsonProperty("1")]
    public bool IsSkipAds { get; set; }

    [JsonIgnore]
    public int DaysLeft => PackDurations.Values.Sum();

    /// <summary>Whoever has none yet begins with today.</summary>
    public void Add(int pack, int days)
    {
        PackDurations.Change(pack, IsSkipAds ? days : days - 1);
        IsSkipAds = true;
    }

    public void Pass(long days)
    {
        foreach (var pack in PackDurations.Keys.ToList())
        {
            var used = (int)Math.Min(days, PackDurations[pack]);
            PackDurations.Change(pack, -used);
            days -= used;
        }
        IsSkipAds &= days <= 0;
    }
}
