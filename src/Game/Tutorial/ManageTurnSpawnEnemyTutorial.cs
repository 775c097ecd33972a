namespace Eightfold;

/// <summary>Who comes in the first battle: when all turns are over the later ones come again, as long as somebody wants to fight.</summary>
/// <param name="begin">Told each turn that is sent.</param>
public sealed class ManageTurnSpawnEnemyTutorial(List<List<DataEnemyInfo>> turns, Func<bool> isOver, Action<int> begin)
{
    /// <summary>The first of those that come again.</summary>
    public const int NUMBER_TURN_LOOP_ENEMIES = 6;

    /// <summary>Null when nobody comes any more.</summary>
    public List<DataEnemyInfo>? NextTurn(int number)
    {
        var again = turns.Count - NUMBER_TURN_LOOP_ENEMIES;
        if (number >= turns.Count && (again <= 0 || isOver())) return null;
        begin(number);
        return turns[number < turns.Count ? number : NUMBER_TURN_LOOP_ENEMIES + (number - NUMBER_TURN_LOOP_ENEMIES) % again];
    }
}
