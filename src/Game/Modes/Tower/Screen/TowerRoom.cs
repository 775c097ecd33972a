using System.Numerics;

namespace Eightfold;

/// <summary>Interior of the next tower floor: the team on the left, the enemies on the right.</summary>
public sealed class TowerRoom : SceneComponent
{
    /// <summary>Pixels per world unit.</summary>
    private const float EnemyScale = 52;

    /// <summary>Maximum height of an enemy in pixels. Larger ones are scaled down.</summary>
    private const float MaxEnemyHeight = 166;

    [FromTemplate] private TeamLineup Team { get; set; } = null!;

    /// <summary>One figure for each enemy type. Types that don't fit aren't shown.</summary>
    [FromTemplate] private Skeleton[] Enemies { get; set; } = [];

    public void Show(DifficultyLevel difficulty, int floorId)
    {
        Team.Show(DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.TowerMode) ?? []);
        var enemyIds = TowerHelper.GetTowerSpawn(floorId, difficulty, DataAccountPlayer.PlayerTower?.DataId ?? 0).EnemyIds.ToList();
        for (var i = 0; i < Enemies.Length; i++)
        {
            Enemies[i].Object.ActiveSelf = i < enemyIds.Count;
            if (i < enemyIds.Count) ShowEnemy(Enemies[i], AssetPaths.EnemyInfoConfig.Get()!.GetEnemyInfo(enemyIds[i])!);
        }
    }

    /// <param name="scale">Pixels per world unit.</param>
    /// <param name="maxHeight">Maximum height of an enemy in pixels. Larger ones are scaled down.</param>
    internal static void ShowEnemy(Skeleton figure, EnemyInfo enemy, float scale = EnemyScale, float maxHeight = MaxEnemyHeight)
    {
        figure.Data = World.Assets.Get<SkeletonData>(enemy.RigName);
        figure.Play(0, "idle", loop: true);
        var height = Math.Min(maxHeight, (figure.Data?.Height ?? 1) * scale);
        ((UiTransform)figure.Transform).Size = new Vector2(height / 2, height);
    }
}
