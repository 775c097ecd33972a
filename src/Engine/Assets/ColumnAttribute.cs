namespace Eightfold.Engine;

/// <summary>The column of a table that fills this member.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ColumnAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>The table may do without it; the member then keeps its value.</summary>
    public bool Optional { get; init; }
}
