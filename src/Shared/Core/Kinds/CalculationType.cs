namespace Eightfold;

/// <summary>How a modifier counts.</summary>
public enum CalculationType
{
    None,
    Raw,

    /// <summary>A share of the base; such shares add up.</summary>
    PercentAdd,

    /// <summary>Multiplies what the others make of it.</summary>
    PercentMultiplier,
}
