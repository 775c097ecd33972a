namespace Eightfold.Engine;

/// <summary>The list holds the capitalised elements written right inside its owner's, without one of its own around them.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TakesChildrenAttribute : Attribute;
