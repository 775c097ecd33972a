namespace Eightfold;

/// <summary>A line about the account.</summary>
internal sealed record AccountLine(string Label, string Value = "", Sprite? Icon = null)
{
    /// <summary>How much of something is done, as a bar; null for a line without.</summary>
    public float? Share { get; init; }

    public Color Color { get; init; } = Ink.Bright;

    /// <summary>Begins a new section.</summary>
    public bool IsTitle { get; init; }

    public static AccountLine Title(string title, string value = "") => new(title, value) { IsTitle = true, Color = Ink.Gold };
}
