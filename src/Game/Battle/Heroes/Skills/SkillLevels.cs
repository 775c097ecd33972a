namespace Eightfold;

internal static class SkillLevels
{
    /// <summary>What belongs to a level, counted from 1; the first for a level that isn't there.</summary>
    public static T OfLevel<T>(this List<T> levels, int level) => levels[level >= 1 && level <= levels.Count ? level - 1 : 0];
}
