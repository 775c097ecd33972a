namespace Eightfold;

/// <summary>Kind of damage that a floating number shows. Each kind has its own style.</summary>
public enum DamageNumberKind
{
    Physical,
    Magical,
    Pure,
    Critical,

    /// <summary>Damage over time: poison, fire or bleeding.</summary>
    Tick,

    /// <summary>Damage that one of the player's heroes took.</summary>
    Taken,
}
