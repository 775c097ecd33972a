namespace Eightfold;

/// <summary>Waves of the tutorial battle. After the last one, the later waves repeat until the battle may end.</summary>
/// <param name="begin">Called with the index of each wave before it spawns.</param>
public sealed class ManageTurnSpawnEnemyTutorial(List<List<DataEnemyInfo>> turns, Func<bool> isOver, Action<int> begin)
{
    /// <summary>Index of the first wave that repeats.</summary>
    public const int NUMBER_TURN_LOOP_ENEMIES = 6;

    /// <summary>Returns the enemies of a wave; null if the battle may end.</summary>
    public List<DataEnemyInfo>? NextTurn(int number)
    {
        var again = turns.Count - NUMBER_TURN_LOOP_ENEMIES;
        if (number >= turns.Count && (again <= 0 || isOver())) return null;
        begin(number);
        return turns[number < turns.Count ? number : NUMBER_TURN_LOOP_ENEMIES + (number - NUMBER_TURN_LOOP_ENEMIES) % again];
    }
}
