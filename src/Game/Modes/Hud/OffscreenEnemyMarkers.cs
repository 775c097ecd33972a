using System.Numerics;

namespace Eightfold;

/// <summary>Markers at the edge of the screen that point to opponents outside the view. Neighbouring opponents share a marker.</summary>
public sealed class OffscreenEnemyMarkers : SceneComponent
{
    /// <summary>Distances of the markers from the screen's edges, in pixels. They leave space for other HUD elements.</summary>
    private const float SideMargin = 64, TopMargin = 150, BottomMargin = 230;

    /// <summary>Minimum distance between two markers, in pixels. Closer ones are merged.</summary>
    private const float MinMarkerDistance = 90;

    /// <summary>How far an enemy has to reach into the view to count as visible, in world units.</summary>
    private const float MinVisibleSize = 0.5f;

    [FromTemplate] private OffscreenEnemyMarker[] Markers { get; set; } = [];

    protected override void OnLateFrame()
    {
        if (ManagerModeBase.Instance is not { } battle || World.Painter.MainCamera.OrNull() is not { } camera) return;
        var (view, usedCount, enemies) = (camera.View, 0, battle.Opponents);
        for (var i = 0; i < enemies.Count; i++)
        {
            var enemy = enemies[i];
            if (enemy == null || !enemy.Object.IsActive || enemy.State.IsDead || enemy.IsAppearing || !IsInFight(enemy, battle) || IsVisible(enemy, view))
                continue;
            var direction = (enemy.Middle - view.Center) / (view.Size / 2);
            var position = direction / MathF.Max(MathF.Abs(direction.X), MathF.Abs(direction.Y))
                * (Rect.Size / 2 - new Vector2(SideMargin, direction.Y > 0 ? TopMargin : BottomMargin));
            if (!TryMerge(position, usedCount) && usedCount < Markers.Length) Markers[usedCount++].Show(position, direction);
        }
        for (var i = 0; i < usedCount; i++) Markers[i].ShowCount();
        for (; usedCount < Markers.Length; usedCount++) Markers[usedCount].Hide();
    }

    private static bool IsVisible(BaseCharacterController enemy, Area view) =>
        view.Contains(enemy.Middle) || enemy.SkeletonAnimation.Bounds is { } bounds && view.Grow(-MinVisibleSize).Overlaps(bounds);

    /// <summary>Whether an enemy gets a marker. Patrolling enemies that haven't noticed the hero get one only when no others are left.</summary>
    private static bool IsInFight(BaseCharacterController unit, ManagerModeBase battle) =>
        unit.OrNull() is not EnemyController enemy || enemy.ArenaIndex >= 0 || enemy.Sight.IsTargetInSight
            || battle.Arenas.TrueForAll(static arena => arena.IsCleared);

    private bool TryMerge(Vector2 position, int usedCount)
    {
        for (var i = 0; i < usedCount; i++)
            if (Vector2.Distance(Markers[i].Position, position) < MinMarkerDistance)
            {
                Markers[i].AddEnemy();
                return true;
            }
        return false;
    }
}
