namespace Eightfold;

/// <summary>How experience becomes levels, for the account and for heroes. Client and server count by it alike.</summary>
public static class LevelSteps
{
    /// <param name="exp">What is held within the level.</param>
    /// <param name="needed">What leaves each level, from the first on.</param>
    /// <returns>Where it leads. At the last level experience stops at what would leave it.</returns>
    public static (int Level, long Exp) Gain(int level, long exp, long gained, IReadOnlyList<int> needed)
    {
        exp += gained;
        while (level < needed.Count && exp >= needed[level - 1]) exp -= needed[level++ - 1];
        return (level, level < needed.Count ? exp : Math.Min(exp, needed[^1]));
    }

    /// <summary>How much of the way to the next level is gone. Who is fully grown has no way before him: that is all of it.</summary>
    public static float Share(int level, long exp, IReadOnlyList<int> needed) => level < needed.Count ? (float)exp / needed[level - 1] : 1;
}
