namespace Eightfold.Engine;

/// <summary>Enlarges its element until it covers its parent, at any aspect ratio of the window. It's never smaller than its original size.</summary>
public sealed class CoverParent : SceneComponent
{
    /// <summary>
    /// Horizontal focal point of an element that is anchored to the left, 0 to 1 of its width. It's centred as far as
    /// the parent stays covered. Null leaves the position unchanged.
    /// </summary>
    public float? FocalPoint { get; set; }

    /// <summary>
    /// Maximum aspect ratio (width by height) that is covered. Wider parents see beyond the element's edges, as it
    /// would become too large.
    /// </summary>
    public float MaxAspectRatio { get; set; } = float.PositiveInfinity;

    protected internal override void OnActivated() => Fit();

    protected internal override void OnEveryFrame() => Fit();

    private void Fit()
    {
        var (element, parentSize) = ((UiTransform)Transform, ((UiTransform)Transform.Parent!).Size);
        element.ExtraScale = MathF.Max(1, MathF.Max(MathF.Min(parentSize.X, parentSize.Y * MaxAspectRatio) / element.Size.X, parentSize.Y / element.Size.Y));
        if (FocalPoint is not { } focalPoint) return;
        var width = element.Size.X * element.ExtraScale;
        element.AnchoredPosition = element.AnchoredPosition with
        {
            X = Math.Clamp(parentSize.X / 2 - focalPoint * width, Math.Min(0, parentSize.X - width), Math.Max(0, parentSize.X - width))
        };
    }
}
