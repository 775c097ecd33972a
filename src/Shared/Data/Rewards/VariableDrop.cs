namespace Eightfold;

/// <summary>A drop with a random amount, and its weight in a random draw.</summary>
public sealed record VariableDrop(VariableReward Reward, float Weight);
