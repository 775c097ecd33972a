namespace Eightfold.Engine;

/// <summary>
/// Marks a list that templates fill directly: each child element of its owner whose name begins with a capital becomes
/// an item of the list.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TakesChildrenAttribute : Attribute;
