namespace Eightfold.Engine;

/// <summary>Fills this list with the capitalised child elements of its owner, without an enclosing element for the list.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TakesChildrenAttribute : Attribute;
