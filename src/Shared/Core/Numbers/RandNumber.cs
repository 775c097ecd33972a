namespace Eightfold;

/// <summary>The client's random numbers; main thread only.</summary>
public static class RandNumber
{
    private static Random _rand = new();

    /// <summary>Generator for purely visual effects. It doesn't affect the outcome of a battle.</summary>
    public static Random Cosmetic { get; private set; } = new();

    /// <summary>Resets both generators. With a seed, the random numbers are reproducible, for tests and recorded battles.</summary>
    public static void ResetRandom(int? seed = null) =>
        (_rand, Cosmetic) = seed is { } value ? (new Random(value), new Random(value)) : (new Random(), new Random());

    /// <summary>Returns an integer from the minimum (inclusive) to the maximum (exclusive).</summary>
    public static int Random(int inclusiveMin, int exclusiveMax) =>
        inclusiveMin >= exclusiveMax ? inclusiveMin : _rand.Next(inclusiveMin, exclusiveMax);

    public static float Random(float inclusiveMin, float inclusiveMax) =>
        (float)(inclusiveMin + _rand.NextDouble() * (inclusiveMax - inclusiveMin));

    /// <summary>Returns a value of at least 0 and below 1.</summary>
    public static float Random01() => _rand.NextSingle();
}
