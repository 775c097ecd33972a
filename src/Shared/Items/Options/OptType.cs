namespace Eightfold;

/// <summary>What an element of an option is.</summary>
public enum OptType
{
    None,

    /// <summary>Changes a stat for good.</summary>
    StatChanger,
    Effect,

    /// <summary>A line of damage.</summary>
    Damage,

    /// <summary>Changes a stat for one hit.</summary>
    StatDamageChanger,

    /// <summary>Changes a stat as it is shown.</summary>
    StatModifier,
}
