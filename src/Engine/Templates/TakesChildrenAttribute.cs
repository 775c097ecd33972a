namespace Eightfold.Engine;

/// <summary>Marks a list that templates fill with the capitalised child elements of its owner, without an enclosing element for the list.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TakesChildrenAttribute : Attribute;
