namespace Eightfold;

/// <summary>Additional rewards for the number of draws from a chest.</summary>
public sealed class ChestDrawRewards : SheetAsset<ChestDrawRewards>
{
    private readonly Dictionary<int, DrawRewardTrack> _tracks = [];

    /// <summary>Returns the rewards for the draws from a chest; null for none. Only the golden chests have them.</summary>
    public DrawRewardTrack? FindTrack(int chestId) => _tracks.GetValueOrDefault(chestId);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var track in Sheet.Group(rows, "gacha_id"))
            _tracks[track[0].Int("gacha_id")] = new DrawRewardTrack(new(Sheet.Group(track, "progress_milestone").ToDictionary(
                milestone => milestone[0].Int("progress_milestone"), milestone => milestone.SelectMany(row => row.Rewards()).ToList())));
    }
}

/// <summary>Rewards for the number of draws from one chest. Each draw counts as a point.</summary>
/// <param name="Milestones">Rewards by the number of points that they require.</param>
public sealed record DrawRewardTrack(SortedDictionary<int, List<Resource>> Milestones)
{
    /// <summary>Number of points that the last milestone requires. The rewards then start again with the first milestone.</summary>
    public int MaxMilestone { get; } = Milestones.Keys.Max();

    /// <summary>Whether the player's VIP level unlocks these rewards.</summary>
    public static bool IsOpenTo(PlayerContext player) =>
        player.Rules.Get(AssetPaths.VipData).GetLevelConfig(player.Info.VipLevel) is { HasChestProgressRewards: true };

    /// <summary>Whether the player reaches a milestone when the points increase from the old to the new number.</summary>
    public bool ReachesMilestone(int oldPoints, int newPoints) =>
        Math.Max(oldPoints, newPoints) >= MaxMilestone || Milestones.Keys.Any(milestone => oldPoints < milestone && milestone <= newPoints);

    /// <summary>
    /// Returns the rewards reached since the last claim, when the player had <paramref name="claimedPoints"/> points. After
    /// the last milestone, the points count towards the first one again.
    /// </summary>
    public List<Resource> GetRewards(int claimedPoints, int points)
    {
        var earned = new List<Resource>();
        for (; points >= MaxMilestone; (claimedPoints, points) = (0, points - MaxMilestone)) Take(MaxMilestone);
        Take(points);
        return earned;

        void Take(int reached) =>
            earned.AddRange(Milestones.Where(milestone => claimedPoints < milestone.Key && milestone.Key <= reached).SelectMany(milestone => milestone.Value));
    }
}
