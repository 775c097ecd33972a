namespace Eightfold;

/// <summary>What a number tells; each has its own look.</summary>
public enum NumberKind
{
    Physical,
    Magical,
    Pure,
    Critical,

    /// <summary>Not a blow but what is left of one: poison, fire, blood.</summary>
    Tick,

    /// <summary>The player's own hero lost it.</summary>
    Taken,
}
