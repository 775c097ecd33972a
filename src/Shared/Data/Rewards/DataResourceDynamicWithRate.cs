namespace Eightfold;

/// <summary>A drop with a random amount, and its rate.</summary>
public sealed record DataResourceDynamicWithRate(DataResourceDynamic ItemRange, float Rate);
