namespace Eightfold;

/// <summary>What the client leaves to chance; main thread only.</summary>
public static class RandNumber
{
    private static Random _rand = new();

    /// <summary>For what is only seen: how a fight goes doesn't depend on it.</summary>
    public static Random Looks { get; private set; } = new();

    /// <summary>With a seed, the draws that follow can be foretold: for tests and recorded battles.</summary>
    public static void ResetRandom(int? seed = null) =>
        (_rand, Looks) = seed is { } known ? (new Random(known), new Random(known)) : (new Random(), new Random());

    /// <summary>From the first up to, and not with, the second.</summary>
    public static int Random(int inclusiveMin, int exclusiveMax) =>
        inclusiveMin >= exclusiveMax ? inclusiveMin : _rand.Next(inclusiveMin, exclusiveMax);

    public static float Random(float inclusiveMin, float inclusiveMax) =>
        (float)(inclusiveMin + _rand.NextDouble() * (inclusiveMax - inclusiveMin));

    /// <summary>At least 0, always below 1.</summary>
    public static float Random01() => _rand.NextSingle();
}
