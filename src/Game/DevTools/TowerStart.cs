/*
 * Prepares a tower battle by storing the floor's data and a generated team in the shared
 * DataSceneManager instance before loading the scene.
 */
namespace Eightfold;

/// <summary>Starts a tower floor without a server, with heroes of the required strength.</summary>
public static class TowerStart
{
    public static void Play(int floorId, DifficultLevel difficulty, IReadOnlyList<int> heroes)
    {
        var floor = ConfigTowerFollowModeData.Of(difficulty).CalculateConfigTowerElementData(floorId)!;
        DataSceneManager.Instance.SaveDataTower(floorId, difficulty, battleId: 0, season: 1, floor.Map);
        // The required power is divided among the heroes, so 9000 for three heroes asks for 3000
        // each.
        DataSceneManager.Instance.UserPlayData = new DataUserPlay
        {
            ListPlayerHero = [.. heroes.Select(hero => TrainingAccount.Hero(hero, floor.HeroLevel, floor.CombatPowerRequired / heroes.Count))],
        };
        World.Scenes.Load(nameof(NameScene.gameplayTowerMode));
    }
}
