using System.Numerics;

namespace Eightfold;

/// <summary>Preview of a stage's enemies in their relative sizes. A tooltip describes the enemy under the pointer.</summary>
public sealed class StageEnemies : SceneComponent
{
    /// <summary>Pixels per world unit, for few and for many enemies.</summary>
    private const float LargeScale = 122, SmallScale = 98;

    /// <summary>Number of enemy types above which the small scale is used.</summary>
    private const int MaxTypesAtLargeScale = 5;

    /// <summary>Maximum number of names in a row. With more enemies, only bosses are labelled, and the tooltip names the others.</summary>
    private const int MaxNamesPerRow = 7;

    /// <summary>Height of the upper row, for flying enemies, in pixels.</summary>
    private const float FlyingRowHeight = 400;

    private const float TooltipDistance = 16;

    private CellList<StageEnemy> _enemies = null!;
    private StageEnemy? _describedEnemy;

    [FromTemplate] private Template EnemyTemplate { get; set; } = null!;

    /// <summary>Parent of the enemies.</summary>
    [FromTemplate] private Transform EnemyParent { get; set; } = null!;
    [FromTemplate] private UiTransform Tooltip { get; set; } = null!;
    [FromTemplate] private Text TooltipTitle { get; set; } = null!;

    /// <summary>Describes the enemy's attacks.</summary>
    [FromTemplate] private Text AttackHint { get; set; } = null!;

    /// <summary>Describes what helps against the enemy.</summary>
    [FromTemplate] private Text CounterHint { get; set; } = null!;

    public void Show(StageSpawn waves)
    {
        var enemyInfos = AssetPaths.EnemyInfoConfig.Get()!;
        // Stronger enemies are placed further right, behind the others. Flying enemies have a row of their own, which
        // starts above the heads of the others.
        var groups = waves.Zones.SelectMany(zone => zone.Waves).SelectMany(wave => wave)
            // Bosses aren't divided into normal and elite.
            .GroupBy(enemy => (Info: enemyInfos.GetEnemyInfo(enemy.Id)!, IsElite: enemy.IsElite && !enemyInfos.GetEnemyInfo(enemy.Id)!.IsBoss))
            .Select(group => new EnemyGroup(group.Key.Info, group.Key.IsElite, group.Count()))
            .OrderBy(group => group.Info.CanFly)
            .ThenByDescending(group => group.Info.IsBoss)
            .ThenByDescending(group => group.IsElite)
            .ThenBy(group => group.Count).ToList();
        var scale = groups.Count > MaxTypesAtLargeScale ? SmallScale : LargeScale;
        Span<int> enemiesPerRow = [groups.Count(group => !group.Info.CanFly), groups.Count(group => group.Info.CanFly)];
        Span<int> placedPerRow = [0, 0];
        for (var i = 0; i < groups.Count; i++)
        {
            var row = groups[i].Info.CanFly ? 1 : 0;
            var width = Rect.Size.X / enemiesPerRow[row];
            var x = Rect.Size.X - width * (placedPerRow[row]++ + 0.5f);
            _enemies.ActivateCell(i).Show(groups[i], new Vector2(x, row * FlyingRowHeight), Math.Min(width, 300), scale,
                showsName: enemiesPerRow[row] <= MaxNamesPerRow || groups[i].Info.IsBoss);
        }
        for (var i = groups.Count; i < _enemies.Cells.Count; i++) _enemies.Cells[i].Object.ActiveSelf = false;
        ShowTooltip(null);
    }

    protected override void OnCreated() => _enemies = new CellList<StageEnemy>(EnemyTemplate, EnemyParent);

    protected override void OnEveryFrame()
    {
        StageEnemy? pointedAt = null;
        foreach (var enemy in _enemies.Cells)
            if (enemy.Object.ActiveSelf && enemy.IsPointedAt)
                pointedAt = enemy;
        if (pointedAt != _describedEnemy) ShowTooltip(pointedAt);
    }

    private void ShowTooltip(StageEnemy? enemy)
    {
        _describedEnemy = enemy;
        Tooltip.Object.ActiveSelf = enemy != null;
        if (enemy == null) return;
        TooltipTitle.Key = enemy.Group.Info.NameKey;
        AttackHint.Key = $"{enemy.Group.Info.NameKey}_does";
        CounterHint.Key = $"{enemy.Group.Info.NameKey}_helps";
        // Keeps the tooltip within the preview, so that neither the heroes nor the panel cover it. There is no space above flying enemies.
        var (position, halfWidth, isBelow) = (enemy.Rect.AnchoredPosition, Tooltip.Size.X / 2, enemy.Group.Info.CanFly);
        Tooltip.Pivot = new Vector2(0.5f, isBelow ? 1 : 0);
        Tooltip.AnchoredPosition = new Vector2(Math.Clamp(position.X, halfWidth, Math.Max(halfWidth, Rect.Size.X - halfWidth)),
            position.Y + (isBelow ? enemy.LabelBottom - TooltipDistance : enemy.Rect.Size.Y + TooltipDistance));
    }
}
