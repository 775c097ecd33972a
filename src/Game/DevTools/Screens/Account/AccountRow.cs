/*
 * Fills one reusable row from an AccountLine. Show sets the stripe, icon, label, value and bar on
 * each call, so nothing is left over from the line shown before. A null icon or null progress
 * hides that part and changes the layout around it.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Row of a developer report. Rows are reused for different contents.</summary>
public sealed class AccountRow : SceneComponent
{
    private const float LabelOffsetWithIcon = 68;
    private const float LabelOffsetWithoutIcon = 16;
    private const float LabelRightMargin = 600;

    /// <summary>Width of the value if there is no progress bar.</summary>
    private const float WideValueWidth = 900;
    private const float NarrowValueWidth = 400;

    [FromTemplate] private Image Icon { get; set; } = null!;

    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private Text Value { get; set; } = null!;

    [FromTemplate] private ProgressBar Bar { get; set; } = null!;

    [FromTemplate] private Image Stripe { get; set; } = null!;

    internal void Show(AccountLine line)
    {
        Object.ActiveSelf = true;
        Stripe.Object.ActiveSelf = !line.IsTitle;
        Icon.Object.ActiveSelf = line.Icon is not null;
        Icon.Sprite = line.Icon;
        // Without an icon the label starts at 16 instead of 68, which closes the gap the picture
        // would leave.
        Label.Rect.FillParent(left: line.Icon is null ? LabelOffsetWithoutIcon : LabelOffsetWithIcon, right: LabelRightMargin);
        (Label.Content, Label.Color) = (line.Label, line.Color);
        Value.Content = line.Value;
        Value.Rect.SizeDelta = new Vector2(line.Progress is null ? WideValueWidth : NarrowValueWidth, 0);
        Bar.Object.ActiveSelf = line.Progress is not null;
        // Progress is a fraction: 1.4 fills the bar as 1 and -0.2 as 0. Null becomes 0, so a
        // hidden bar doesn't keep its old fill.
        Bar.SetInstantly(Math.Clamp(line.Progress ?? 0, 0, 1));
    }
}
