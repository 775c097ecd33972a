namespace Eightfold;

/// <summary>How a modifier changes a value.</summary>
public enum CalculationType
{
    None,

    /// <summary>Adds an absolute amount.</summary>
    Raw,

    /// <summary>Adds a fraction of the base value; several of them are summed.</summary>
    PercentAdd,

    /// <summary>Multiplies the result of all other modifiers.</summary>
    PercentMultiplier,
}
