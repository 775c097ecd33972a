namespace Eightfold;

/// <summary>A ranged drop with its rate.</summary>
public sealed record DataResourceDynamicWithRate(DataResourceDynamic ItemRange, float Rate);
