using System.Numerics;

namespace Eightfold;

/// <summary>Track of the daily quest points, with the reward chests. The hero runs to the current number of points.</summary>
public sealed class QuestRoad : SceneComponent
{
    private const float SecondsToRun = 0.6f;

    /// <summary>Start of the track, and its length up to the last chest, as fractions of the total width.</summary>
    private const float Beginning = 0.12f, Length = 0.81f;

    private CellList<QuestChest> _chests = null!;
    private float _points = -1;

    /// <summary>Height profile of the ground, sampled at equal distances from the left edge to the right one.</summary>
    public float[] Ground { get; set; } = [];

    [FromTemplate] private Template ChestTemplate { get; set; } = null!;
    [FromTemplate] private Transform Chests { get; set; } = null!;

    /// <summary>Clips the line at the hero's position.</summary>
    [FromTemplate] private UiTransform Walked { get; set; } = null!;

    [FromTemplate] private UiTransform Line { get; set; } = null!;

    /// <summary>Follows the hero along the track.</summary>
    [FromTemplate] private UiTransform Sun { get; set; } = null!;

    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;

    /// <summary>Shows the current number of points.</summary>
    [FromTemplate] private UiTransform Sign { get; set; } = null!;

    [FromTemplate] private Text Points { get; set; } = null!;

    private static MultiQuestData Quests => Loaders.QuestData.Get()!;

    /// <summary>First chest that can be claimed; null if there is none.</summary>
    internal static QuestLandmarkData? Ready => DataAccountPlayer.PlayerQuest is { } player
        ? Quests.QuestLandmark.Find(chest => Earned >= chest.PointRequired && !player.LandmarkClaimed.Contains(chest.Id)) : null;

    private static long Earned => DataAccountPlayer.Own.Info.GetMoney(MoneyType.QuestPoint);

    private Skeleton Figure => Hero.Object.Get<Skeleton>()!;

    /// <param name="isAtOnce">Whether to place the hero at once, instead of letting him run there.</param>
    public void Show(PlayerQuest player, bool isAtOnce)
    {
        var points = Earned;
        _chests.Show(Quests.QuestLandmark, (chest, landmark) =>
        {
            chest.Show(landmark, points, player.LandmarkClaimed.Contains(landmark.Id));
            Place(chest.Rect, landmark.PointRequired);
        });
        Hero.Show(DataAccountPlayer.PlayerHeroes?.SelectedHero ?? 0);
        Points.Content = $"{points}";
        if (isAtOnce || _points < 0) Stand(points);
        else if (points != (long)_points)
        {
            Figure.Set(0, "run", loop: true);
            Object.Count(_points, points, SecondsToRun, Stand).OnComplete(() => Figure.Set(0, Hero.Stance, loop: true));
        }
    }

    protected override void OnCreated() => _chests = new CellList<QuestChest>(ChestTemplate, Chests);

    private void Stand(float points)
    {
        _points = points;
        var way = Place(Hero.Rect, points);
        // The line has the length of the whole track. Its parent clips it at the hero's position.
        (Walked.AnchorMax, Line.AnchorMax) = (new Vector2(way, 1), new Vector2(1 / way, 1));
        Sun.AnchorMin = Sun.AnchorMax = Sign.AnchorMin = Sign.AnchorMax = new Vector2(way, 1);
    }

    private float Place(UiTransform what, float points)
    {
        var way = Beginning + Length * Math.Min(1, points / Quests.PointMaxReward);
        what.AnchorMin = what.AnchorMax = new Vector2(way, 1);
        var place = way * (Ground.Length - 1);
        what.AnchoredPosition = new Vector2(0, -float.Lerp(Ground[(int)place], Ground[(int)place + 1], place % 1));
        return way;
    }
}
