using System.Numerics;

namespace Eightfold;

/// <summary>Animated enemies side by side, one of each type, as many as fit.</summary>
public sealed class EnemyLineup : SceneComponent
{
    /// <summary>Pixels per world unit.</summary>
    public float Scale { get; set; }

    /// <summary>Maximum height of an enemy in pixels. Larger ones are scaled down.</summary>
    public float MaxHeight { get; set; }

    [FromTemplate] private Skeleton[] Figures { get; set; } = [];

    public void Show(IEnumerable<int> enemyIds)
    {
        var enemies = enemyIds.Take(Figures.Length).Select(id => AssetPaths.EnemyInfoConfig.Get()!.GetEnemyInfo(id)!).ToList();
        for (var i = 0; i < Figures.Length; i++)
        {
            Figures[i].Object.ActiveSelf = i < enemies.Count;
            if (i < enemies.Count) Show(Figures[i], enemies[i]);
        }
    }

    private void Show(Skeleton figure, EnemyInfo enemy)
    {
        figure.Data = World.Assets.Get<SkeletonData>(enemy.RigName);
        figure.Play(0, "idle", loop: true);
        var height = Math.Min(MaxHeight, (figure.Data?.Height ?? 1) * Scale);
        ((UiTransform)figure.Transform).Size = new Vector2(height / 2, height);
    }
}
