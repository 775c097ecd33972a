using System.Numerics;

namespace Eightfold;

/// <summary>Row of a developer report. Rows are reused for different contents.</summary>
public sealed class AccountRow : SceneComponent
{
    private const float WithIcon = 68;
    private const float WithoutIcon = 16;
    private const float RoomForValue = 600;

    /// <summary>Width of the value if there is no progress bar.</summary>
    private const float LongValue = 900;
    private const float ShortValue = 400;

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
        Label.Rect.Fill(left: line.Icon is null ? WithoutIcon : WithIcon, right: RoomForValue);
        (Label.Value, Label.Color) = (line.Label, line.Color);
        Value.Value = line.Value;
        Value.Rect.SizeDelta = new Vector2(line.Share is null ? LongValue : ShortValue, 0);
        Bar.Object.ActiveSelf = line.Share is not null;
        Bar.SetInstantly(Math.Clamp(line.Share ?? 0, 0, 1));
    }
}
