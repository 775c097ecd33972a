using System.Numerics;

namespace Eightfold;

/// <summary>Marks at the edge of the screen point to those who are out of view; who stand together share one.</summary>
public sealed class EnemyDetection : SceneComponent
{
    /// <summary>What the marks keep from the edges, for all that is read there.</summary>
    private const float Aside = 64, Above = 150, Below = 230;

    /// <summary>Marks nearer to each other would lie one upon the other.</summary>
    private const float Together = 90;

    /// <summary>World units of somebody that have to be in view, or he is overlooked.</summary>
    private const float Glimpse = 0.5f;

    [FromTemplate] private DisplayDetection[] Marks { get; set; } = [];

    protected override void OnLateFrame()
    {
        if (ManagerModeBase.Instance is not { } battle || World.Painter.MainCamera.OrNull() is not { } camera) return;
        var (view, used) = (camera.View, 0);
        for (var i = 0; i < battle.Enemies.Count; i++)
        {
            var enemy = battle.Enemies[i];
            if (enemy == null || !enemy.Object.IsActive || enemy.State.IsDead || enemy.IsShowTime || !IsInFight(enemy, battle) || IsSeen(enemy, view)) continue;
            var way = (enemy.Middle - view.Center) / (view.Size / 2);
            var place = way / MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)) * (Rect.Size / 2 - new Vector2(Aside, way.Y > 0 ? Above : Below));
            if (!Join(place, used) && used < Marks.Length) Marks[used++].Show(place, way);
        }
        for (; used < Marks.Length; used++) Marks[used].Hide();
    }

    private static bool IsSeen(EnemyController enemy, Area view) =>
        view.Contains(enemy.Middle) || enemy.SkeletonAnimation.Bounds is { } figure && view.Grow(-Glimpse).Overlaps(figure);

    /// <summary>Who is on his round far away matters only when he is the last.</summary>
    private static bool IsInFight(EnemyController enemy, ManagerModeBase battle) =>
        enemy.SpawnID >= 0 || enemy.Sight.IsEnemyInSight || battle.Zones.TrueForAll(static zone => zone.IsFinish);

    private bool Join(Vector2 place, int used)
    {
        for (var i = 0; i < used; i++)
            if (Vector2.Distance(Marks[i].Place, place) < Together)
            {
                Marks[i].Add();
                return true;
            }
        return false;
    }
}
