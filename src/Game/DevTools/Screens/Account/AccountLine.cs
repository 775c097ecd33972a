namespace Eightfold;

/// <summary>Line of a developer report: label, value and optional icon.</summary>
internal sealed record AccountLine(string Label, string Value = "", Sprite? Icon = null)
{
    /// <summary>Progress bar, from 0 to 1; null for none.</summary>
    public float? Progress { get; init; }

    public Color Color { get; init; } = TextColors.Primary;

    /// <summary>Whether the line is the heading of a section.</summary>
    public bool IsTitle { get; init; }

    public static AccountLine Title(string title, string value = "") => new(title, value) { IsTitle = true, Color = TextColors.Gold };
}
