namespace Eightfold;

/// <summary>Something that players do. Those who count it know it by its name.</summary>
/// <param name="Name">A number can follow it.</param>
/// <param name="Details">What is told with it, in this order.</param>
public sealed record Happening(string Name, params string[] Details);
