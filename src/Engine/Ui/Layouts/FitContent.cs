using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Makes its element as large as its content wishes.</summary>
public sealed class FitContent : SceneComponent
{
    public bool Width { get; set; } = true;

    public bool Height { get; set; } = true;

    /// <summary>The most it takes, for a text that shall wrap; 0 for no limit.</summary>
    public float MostWidth { get; set; }

    internal override void OnAttached()
    {
        Rect.Layout.Fit = this;
        World.Layout.Invalidate(Rect);
    }

    protected internal override void OnTeardown()
    {
        Rect.Layout.Fit = null;
        World.Layout.Invalidate(Rect);
    }

    internal void Apply()
    {
        // In a layout, that one decides, and asks for the same wishes.
        if (Rect.IsLaidOut) return;
        var width = Width ? WishWidth().Preferred : Rect.CurrentSize.X;
        var height = Height ? Rect.Layout.Height(Rect, width).Preferred : float.NaN;
        Rect.Give(new Vector2(Width ? width : float.NaN, height));
    }

    internal SizeWish WishWidth()
    {
        var wish = Rect.Layout.Width(Rect);
        return MostWidth > 0 ? wish with { Preferred = MathF.Min(wish.Preferred, MostWidth) } : wish;
    }
}
