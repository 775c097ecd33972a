using System.Numerics;

namespace Eightfold;

/// <summary>Markers at the edge of the screen that point to enemies outside the view. Neighbouring enemies share a marker.</summary>
public sealed class EnemyDetection : SceneComponent
{
    /// <summary>Distances of the markers from the screen's edges, in pixels. They leave space for other HUD elements.</summary>
    private const float Aside = 64, Above = 150, Below = 230;

    /// <summary>Minimum distance between two markers, in pixels. Closer ones are merged.</summary>
    private const float Together = 90;

    /// <summary>How far an enemy has to reach into the view to count as visible, in world units.</summary>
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

    /// <summary>Whether an enemy gets a marker. Patrolling enemies that haven't noticed the hero get one only when no others are left.</summary>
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
