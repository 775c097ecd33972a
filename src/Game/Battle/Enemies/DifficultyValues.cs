namespace Eightfold;

internal static class DifficultyValues
{
    /// <summary>
    /// Returns the value for the battle's difficulty. The list contains one value for all difficulties, or one for each
    /// from Normal on.
    /// </summary>
    public static T ForCurrentDifficulty<T>(this List<T> values) =>
        values[Math.Clamp(BattleParameters.Instance.Difficulty - DifficultyLevel.Normal, 0, values.Count - 1)];
}
