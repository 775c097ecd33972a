/*
 * Turns one ItemLine into a visible row of the item card. ItemCard reuses these rows through a
 * CellList, so Show sets or hides each optional element on every call; otherwise parts of an
 * earlier line would show through.
 */
namespace Eightfold;

/// <summary>Displays an <see cref="ItemLine"/> on an item card.</summary>
public sealed class ItemLineView : SceneComponent
{
    private static readonly Color RuneColor = Color.Hex("#89EDFF"), SpecialColor = Color.Hex("#FF9A4A");

    /// <summary>Prefix of the line.</summary>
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
        (Mark.Content, Label.Content, Value.Content) = (line.Prefix, line.Text, line.Value);
        Mark.Object.ActiveSelf = line.Prefix.Length > 0;
        Icon.Object.ActiveSelf = line.Icon is not null;
        // Also assigned when null, which releases the sprite of the previous line.
        Icon.Sprite = line.Icon;
        Value.Object.ActiveSelf = line.Value.Length > 0;
        Label.Weight = line.Kind == ItemLineKind.SetName ? FontWeight.Bold : FontWeight.Medium;
        Mark.Color = TextColors.Muted;
        // Label and value share one color, and kinds not named here, such as active set bonuses,
        // get the primary one.
        Value.Color = Label.Color = line.Kind switch
        {
            ItemLineKind.Inactive or ItemLineKind.FreeSocket or ItemLineKind.IncompleteSetBonus => TextColors.Muted,
            ItemLineKind.Awakening or ItemLineKind.AttainableSetBonus => TextColors.Gold,
            ItemLineKind.Rune => RuneColor,
            ItemLineKind.Special => SpecialColor,
            _ => TextColors.Primary,
        };
        Range.ActiveSelf = line.RangeFraction is not null;
        // The right anchor sets the filled width. The lowest roll, 0, becomes 0.02 so that the bar
        // never looks empty. Without a fraction the old width stays, hidden with the bar.
        if (line.RangeFraction is { } fraction) Reached.AnchorMax = Reached.AnchorMax with { X = Math.Clamp(fraction, 0.02f, 1) };
    }
}
