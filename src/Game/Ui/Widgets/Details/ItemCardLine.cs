/*
 * Writes one ItemLine into the texts, icon and bar of a row. Show sets visibility, colors and
 * weight anew on each call, so a row can be reused for a line of another kind.
 */
namespace Eightfold;

/// <summary>Line on an item card.</summary>
public sealed class ItemCardLine : SceneComponent
{
    private static readonly Color Blue = Color.Hex("#89EDFF"), Orange = Color.Hex("#FF9A4A");

    [FromTemplate] private Text Mark { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    /// <summary>Bar that shows where a random value lies between its minimum and maximum.</summary>
    [FromTemplate] private SceneObject Range { get; set; } = null!;

    /// <summary>Filled part of the bar.</summary>
    [FromTemplate] private UiTransform Reached { get; set; } = null!;

    public void Show(ItemLine line)
    {
        (Mark.Content, Label.Content, Value.Content) = (line.Mark, line.Text, line.Value);
        Mark.Object.ActiveSelf = line.Mark.Length > 0;
        Icon.Object.ActiveSelf = line.Icon is not null;
        Icon.Sprite = line.Icon;
        Value.Object.ActiveSelf = line.Value.Length > 0;
        Label.Weight = line.Kind == LineKind.SetName ? FontWeight.Bold : FontWeight.Medium;
        Mark.Color = Ink.Faint;
        // Label and value share one color, chosen by the kind of line; kinds not named here are
        // bright.
        Value.Color = Label.Color = line.Kind switch
        {
            LineKind.Asleep or LineKind.FreeSocket or LineKind.SetMissing => Ink.Faint,
            LineKind.Awakening or LineKind.SetWon => Ink.Gold,
            LineKind.Rune => Blue,
            LineKind.Special => Orange,
            _ => Ink.Bright,
        };
        Range.ActiveSelf = line.Share is not null;
        // The right anchor sets the filled width. A share of 0 becomes 0.02, so that a sliver
        // stays visible, 0.5 is kept, and anything above 1 fills the bar.
        if (line.Share is { } share) Reached.AnchorMax = Reached.AnchorMax with { X = Math.Clamp(share, 0.02f, 1) };
    }
}
