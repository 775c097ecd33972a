namespace Eightfold;

/// <summary>What kind of unit it is.</summary>
public enum TypeCharacter
{
    /// <summary>A hero.</summary>
    Actor,

    /// <summary>Bosses too: they say so themselves.</summary>
    Enemy,
    Boss = 3,
    Destructible,
}
