namespace Eightfold;

internal static class PerDifficulty
{
    /// <summary>One value for all, or one for each difficulty from Normal on.</summary>
    public static T ForThisDifficulty<T>(this List<T> values) =>
        values[Math.Clamp(DataSceneManager.Instance.TypeLevelMap - DifficultLevel.Normal, 0, values.Count - 1)];
}
