namespace Eightfold;

/// <summary>What many draws from a chest earn on top.</summary>
public sealed class GachaProgressData : SheetAsset<GachaProgressData>
{
    private readonly Dictionary<int, GachaProgressDetail> _tracks = [];

    /// <summary>Null for a chest that counts nothing: all but the golden ones.</summary>
    public GachaProgressDetail? GetGachaProgressDetail(int gachaId) => _tracks.GetValueOrDefault(gachaId);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var track in Sheet.Group(rows, "gacha_id"))
            _tracks[track[0].Int("gacha_id")] = new GachaProgressDetail(new(Sheet.Group(track, "progress_milestone").ToDictionary(
                landmark => landmark[0].Int("progress_milestone"), landmark => landmark.SelectMany(row => row.Rewards()).ToList())));
    }
}

/// <param name="Landmarks">Rewards by the points that they take.</param>
public sealed record GachaProgressDetail(SortedDictionary<int, List<Resource>> Landmarks)
{
    /// <summary>After that many points the track begins anew.</summary>
    public int MaxLandmark { get; } = Landmarks.Keys.Max();

    /// <summary>From some VIP level on.</summary>
    public static bool IsOpenTo(Buyer buyer) => buyer.Rules.Get(Loaders.VipData).GetVipConfigData(buyer.Info.VipLevel) is { GachaAccumulationUnlock: true };

    /// <summary>Whether a reward was reached on the way from the one number to the other.</summary>
    public bool IsCanClaimReward(int oldPoint, int newPoint) =>
        Math.Max(oldPoint, newPoint) >= MaxLandmark || Landmarks.Keys.Any(landmark => oldPoint < landmark && landmark <= newPoint);

    /// <summary>All that was reached since the last claim. Points beyond the end count on the next way.</summary>
    public List<Resource> Earned(int claimed, int points)
    {
        var earned = new List<Resource>();
        for (; points >= MaxLandmark; (claimed, points) = (0, points - MaxLandmark)) Take(MaxLandmark);
        Take(points);
        return earned;

        void Take(int reached) =>
            earned.AddRange(Landmarks.Where(landmark => claimed < landmark.Key && landmark.Key <= reached).SelectMany(landmark => landmark.Value));
    }
}
