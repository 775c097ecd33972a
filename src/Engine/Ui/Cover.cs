namespace Eightfold.Engine;

/// <summary>Enlarges its element until it covers its parent, whatever shape the window has. It never becomes smaller than it was drawn.</summary>
public sealed class Cover : SceneComponent
{
    /// <summary>
    /// What is to be seen of an element that is tied to the left: this part of its width, 0 to 1, comes to the middle as far as all stays covered.
    /// </summary>
    public float? Focus { get; set; }

    /// <summary>Wider rooms see beyond its edges, as width by height: it would be too large there.</summary>
    public float MostShape { get; set; } = float.PositiveInfinity;

    protected internal override void OnActivated() => Fit();

    protected internal override void OnEveryFrame() => Fit();

    private void Fit()
    {
        var (element, room) = ((UiTransform)Transform, ((UiTransform)Transform.Parent!).Size);
        element.Swelling = MathF.Max(1, MathF.Max(MathF.Min(room.X, room.Y * MostShape) / element.Size.X, room.Y / element.Size.Y));
        if (Focus is not { } focus) return;
        var width = element.Size.X * element.Swelling;
        element.AnchoredPosition = element.AnchoredPosition with { X = Math.Clamp(room.X / 2 - focus * width, Math.Min(0, room.X - width), Math.Max(0, room.X - width)) };
    }
}
