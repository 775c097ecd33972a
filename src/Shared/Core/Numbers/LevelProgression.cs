namespace Eightfold;

/// <summary>Level calculation for the account and for heroes, shared by client and server.</summary>
public static class LevelProgression
{
    /// <param name="exp">Experience within the current level.</param>
    /// <param name="expPerLevel">Experience needed to complete each level, starting with level 1.</param>
    /// <returns>The new level, and the experience within it. At the maximum level, experience is capped at what the level needs.</returns>
    public static (int Level, long Exp) AddExp(int level, long exp, long gainedExp, IReadOnlyList<int> expPerLevel)
    {
        exp += gainedExp;
        while (level < expPerLevel.Count && exp >= expPerLevel[level - 1]) exp -= expPerLevel[level++ - 1];
        return (level, level < expPerLevel.Count ? exp : Math.Min(exp, expPerLevel[^1]));
    }

    /// <summary>Progress to the next level, 0 to 1. Always 1 at the maximum level.</summary>
    public static float GetProgress(int level, long exp, IReadOnlyList<int> expPerLevel) => level < expPerLevel.Count ? (float)exp / expPerLevel[level - 1] : 1;
}
