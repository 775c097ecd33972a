namespace Eightfold;

/// <summary>
/// The waves of a run, which never end: behind the last of the map some come again and again. Whoever comes is stronger the
/// later it is, and keeps what he has gained each time before.
/// </summary>
public sealed class ManageTurnSpawnEnemySurvival(StageSpawn map, SpawnEnemiesConfigSurvivalData growth)
{
    private readonly List<List<DataEnemyInfo>> _turns = map.SpawnPoints[0].TurnEnemy;
    private readonly int[] _gained = new int[map.SpawnPoints[0].TurnEnemy.Count];
    private int _wave;

    /// <summary>Seconds until the next wave comes, whoever is left: fewer with each, so that no run lasts for ever.</summary>
    public static float PatienceIn(int wave) => Math.Max(10, 20 - wave / 2f);

    /// <summary>Who comes in the next wave.</summary>
    public List<DataEnemyInfo> NextTurn()
    {
        var index = IndexOf(++_wave);
        _gained[index] += growth.GetAddedLevel(_wave);
        return _turns[index].ConvertAll(enemy => enemy.Raised(_gained[index]));
    }

    /// <summary>Begins later, with everybody as strong as he is by then.</summary>
    public void PassTo(int wave)
    {
        while (_wave < wave - 1) NextTurn();
    }

    /// <summary>What all waves up to this one are worth together, when nobody of them gets away.</summary>
    public float GetScore(EnemiesFactorSurvivalData factors, int wave) =>
        Enumerable.Range(1, wave).Sum(number => number * _turns[IndexOf(number)].Sum(enemy => factors.GetEnemyFactor(enemy.Id)));

    private int IndexOf(int wave)
    {
        var index = wave - 1;
        return index < _turns.Count ? index : growth.StartWaveLoop + (index - _turns.Count) % (growth.EndWaveLoop - growth.StartWaveLoop + 1);
    }
}
