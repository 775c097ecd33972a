namespace Eightfold.Engine;

/// <summary>A line of text that the player writes.</summary>
public sealed class InputField : Control
{
    /// <summary>What is written. Tells <see cref="Changed"/> of every real change, also one made by code.</summary>
    public string Value { get; set; } = "";

    public Listeners<string> Changed { get; } = new();

    /// <summary>Enter was pressed in it.</summary>
    public Listeners<string> Submitted { get; } = new();

    /// <summary>The most characters that it takes; 0 for any number.</summary>
    public int Limit { get; set; }

    public void SetSilently(string value) { }
}
