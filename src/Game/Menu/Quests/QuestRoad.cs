using System.Numerics;

namespace Eightfold;

/// <summary>The day as a road: the hero runs as far as its points, and the chests stand where they are earned.</summary>
public sealed class QuestRoad : SceneComponent
{
    private const float SecondsToRun = 0.6f;

    /// <summary>Of the road's width: where the day begins, and how far its last chest stands from there.</summary>
    private const float Beginning = 0.12f, Length = 0.81f;

    private CellList<QuestChest> _chests = null!;
    private float _points = -1;

    /// <summary>Its height at places of equal distance, from one edge to the other.</summary>
    public float[] Ground { get; set; } = [];

    [FromTemplate] private Template ChestTemplate { get; set; } = null!;
    [FromTemplate] private Transform Chests { get; set; } = null!;
    [FromTemplate] private UiTransform Walked { get; set; } = null!;
    [FromTemplate] private UiTransform Line { get; set; } = null!;
    [FromTemplate] private UiTransform Sun { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private UiTransform Sign { get; set; } = null!;
    [FromTemplate] private Text Points { get; set; } = null!;

    private static MultiQuestData Quests => Loaders.QuestData.Get()!;

    /// <summary>The first chest that is earned and still closed.</summary>
    internal static QuestLandmarkData? Ready => DataAccountPlayer.PlayerQuest is { } player
        ? Quests.QuestLandmark.Find(chest => Earned >= chest.PointRequired && !player.LandmarkClaimed.Contains(chest.Id)) : null;

    private static long Earned => DataAccountPlayer.Own.Info.GetMoney(MoneyType.QuestPoint);

    private Skeleton Figure => Hero.Object.Get<Skeleton>()!;

    /// <param name="isAtOnce">He stands there already.</param>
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
        // The line is as long as the road, and seen as far as he has come.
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
