/*
 * Prepares a tower battle by storing the floor's parameters and a generated team in the shared
 * BattleParameters instance before loading the scene.
 */
namespace Eightfold;

/// <summary>Starts a tower floor without a server, with heroes of the required strength.</summary>
public static class TowerLauncher
{
    public static void StartFloor(int floorId, DifficultyLevel difficulty, IReadOnlyList<int> heroIds)
    {
        var floor = TowerFloors.Of(difficulty).GetFloor(floorId)!;
        BattleParameters.Instance.PrepareTower(floorId, difficulty, battleId: 0, season: 1, floor.MapName);
        // The required power is split evenly, dropping any remainder: 10000 for three heroes gives
        // 3333 each.
        BattleParameters.Instance.PlayerTeam = new TeamData
        {
            Heroes = [.. heroIds.Select(hero => TestHeroes.CreateHero(hero, floor.ExpectedHeroLevel, floor.RequiredPower / heroIds.Count))],
        };
        World.Scenes.Load(nameof(SceneName.gameplayTowerMode));
    }
}
