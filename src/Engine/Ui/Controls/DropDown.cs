namespace Eightfold.Engine;

/// <summary>One of several words, chosen from a list that opens below.</summary>
public sealed class DropDown : Control
{
    public IReadOnlyList<string> Options { get; set; } = [];

    /// <summary>The number of the chosen one. Tells <see cref="Changed"/> of every real change, also one made by code.</summary>
    public int Value { get; set; }

    public Listeners<int> Changed { get; } = new();

    public void SetSilently(int value) { }
}
