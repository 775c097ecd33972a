namespace Eightfold;

/// <summary>Interior of the next tower floor: the team on the left, the enemies on the right.</summary>
public sealed class TowerRoom : SceneComponent
{
    [FromTemplate] private TeamLineup Team { get; set; } = null!;
    [FromTemplate] private EnemyLineup Enemies { get; set; } = null!;

    public void Show(DifficultyLevel difficulty, int floorId)
    {
        Team.Show(DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.TowerMode) ?? []);
        Enemies.Show(TowerHelper.GetTowerSpawn(floorId, difficulty, DataAccountPlayer.PlayerTower?.DataId ?? 0).EnemyIds);
    }
}
