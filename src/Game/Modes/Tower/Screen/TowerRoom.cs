using System.Numerics;

namespace Eightfold;

/// <summary>Interior of the next tower floor: the team on the left, the enemies on the right.</summary>
public sealed class TowerRoom : SceneComponent
{
    /// <summary>Pixels per world unit.</summary>
    private const float Scale = 52;

    /// <summary>Maximum height of an enemy in pixels. Larger ones are scaled down.</summary>
    private const float Ceiling = 166;

    [FromTemplate] private SkinGraphicUIPlayer[] Heroes { get; set; } = [];

    /// <summary>Shows as many enemy types as fit.</summary>
    [FromTemplate] private Skeleton[] Foes { get; set; } = [];

    public void Show(DifficultLevel difficulty, int floorId)
    {
        var team = DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.TowerMode) ?? [];
        for (var i = 0; i < Heroes.Length; i++)
        {
            Heroes[i].Object.ActiveSelf = i < team.Count;
            if (i < team.Count) Heroes[i].Show(team[i].HeroId);
        }
        var kinds = TowerHelper.GetTowerSpawn(floorId, difficulty, DataAccountPlayer.PlayerTower?.CurrentData ?? 0).EnemyIds.ToList();
        for (var i = 0; i < Foes.Length; i++)
        {
            Foes[i].Object.ActiveSelf = i < kinds.Count;
            if (i < kinds.Count) Show(Foes[i], Loaders.EnemyInfoConfig.Get()!.GetEnemyInfo(kinds[i])!);
        }
    }

    /// <param name="scale">Pixels per world unit.</param>
    /// <param name="ceiling">Maximum height of an enemy in pixels. Larger ones are scaled down.</param>
    internal static void Show(Skeleton figure, EnemyInfo kind, float scale = Scale, float ceiling = Ceiling)
    {
        figure.Data = World.Assets.Get<SkeletonData>(kind.Rig);
        figure.Set(0, "idle", loop: true);
        var height = Math.Min(ceiling, (figure.Data?.Height ?? 1) * scale);
        ((UiTransform)figure.Transform).Size = new Vector2(height / 2, height);
    }
}
