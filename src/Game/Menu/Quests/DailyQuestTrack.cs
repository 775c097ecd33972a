using System.Numerics;

namespace Eightfold;

/// <summary>Track of the daily quest points, with the reward chests. The hero runs to the current number of points.</summary>
public sealed class DailyQuestTrack : SceneComponent
{
    private const float RunSeconds = 0.6f;

    /// <summary>Fractions of the total width: where the track starts, and its length up to the last chest.</summary>
    private const float StartX = 0.12f, TrackLength = 0.81f;

    private CellList<QuestChest> _chests = null!;
    private float _shownPoints;

    /// <summary>Number of points at which the hero stands, or to which he is running.</summary>
    private long _points;

    /// <summary>Height profile of the ground, sampled at equal distances from the left edge to the right one.</summary>
    public float[] GroundHeights { get; set; } = [];

    [FromTemplate] private Template ChestTemplate { get; set; } = null!;
    [FromTemplate] private Transform Chests { get; set; } = null!;

    /// <summary>Parent of the golden line, which it clips at the hero's position.</summary>
    [FromTemplate] private UiTransform ReachedArea { get; set; } = null!;

    [FromTemplate] private UiTransform Line { get; set; } = null!;

    /// <summary>Sun that follows the hero along the track.</summary>
    [FromTemplate] private UiTransform Sun { get; set; } = null!;

    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;

    /// <summary>Sign with the current number of points.</summary>
    [FromTemplate] private UiTransform PointsSign { get; set; } = null!;

    [FromTemplate] private Text PointsText { get; set; } = null!;

    private static DailyQuestTable Quests => AssetPaths.DailyQuests.Get()!;

    /// <summary>Chests that can be claimed, beginning with the first one on the track.</summary>
    internal static List<QuestMilestone> ClaimableChests => DataAccountPlayer.PlayerQuest is { } dailyProgress
        ? Quests.Milestones.FindAll(chest => PlayerPoints >= chest.RequiredPoints && !dailyProgress.ClaimedMilestoneIds.Contains(chest.Id)) : [];

    private static long PlayerPoints => DataAccountPlayer.Account.Info.GetMoney(MoneyType.QuestPoint);

    private Skeleton Figure => Hero.Object.Get<Skeleton>()!;

    /// <param name="isInstant">Whether to place the hero at once, instead of letting him run there.</param>
    public void Show(PlayerQuest dailyProgress, bool isInstant)
    {
        var points = PlayerPoints;
        _chests.Show(Quests.Milestones, (chest, milestone) =>
        {
            chest.Show(milestone, points, dailyProgress.ClaimedMilestoneIds.Contains(milestone.Id));
            PlaceOnTrack(chest.Rect, milestone.RequiredPoints);
        });
        PointsText.Content = $"{points}";
        if (points == _points && !isInstant) return;
        Object.KillTweens();
        Hero.Show(DataAccountPlayer.PlayerHeroes?.SelectedHeroId ?? 0);
        if (isInstant) ShowPoints(points);
        else
        {
            Figure.Play(0, "run", loop: true);
            Object.AnimateNumber(_shownPoints, points, RunSeconds, ShowPoints).OnComplete(() => Figure.Play(0, Hero.IdleAnimation, loop: true));
        }
        _points = points;
    }

    protected override void OnCreated() => _chests = new CellList<QuestChest>(ChestTemplate, Chests);

    private void ShowPoints(float points)
    {
        _shownPoints = points;
        var x = PlaceOnTrack(Hero.Rect, points);
        // The line has the length of the whole track. Its parent clips it at the hero's position.
        (ReachedArea.AnchorMax, Line.AnchorMax) = (new Vector2(x, 1), new Vector2(1 / x, 1));
        Sun.AnchorMin = Sun.AnchorMax = PointsSign.AnchorMin = PointsSign.AnchorMax = new Vector2(x, 1);
    }

    private float PlaceOnTrack(UiTransform element, float points)
    {
        var x = StartX + TrackLength * Math.Min(1, points / Quests.MaxMilestonePoints);
        element.AnchorMin = element.AnchorMax = new Vector2(x, 1);
        var groundIndex = x * (GroundHeights.Length - 1);
        element.AnchoredPosition = new Vector2(0, -float.Lerp(GroundHeights[(int)groundIndex], GroundHeights[(int)groundIndex + 1], groundIndex % 1));
        return x;
    }
}
