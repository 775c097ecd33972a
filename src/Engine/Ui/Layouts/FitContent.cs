using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Resizes its element to the preferred size of its content.</summary>
public sealed class FitContent : SceneComponent
{
    public bool FitsWidth { get; set; } = true;

    public bool FitsHeight { get; set; } = true;

    /// <summary>Maximum width, for a text that shall wrap; 0 for no limit.</summary>
    public float MaxWidth { get; set; }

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
        // Inside a layout group, the group sets the size. It reads the same size requests.
        if (Rect.IsLaidOut) return;
        var width = FitsWidth ? MeasureWidth().Preferred : Rect.CurrentSize.X;
        var height = FitsHeight ? Rect.Layout.GetRequestedHeight(Rect, width).Preferred : float.NaN;
        Rect.SetByLayout(new Vector2(FitsWidth ? width : float.NaN, height));
    }

    internal SizeRequest MeasureWidth()
    {
        var request = Rect.Layout.GetRequestedWidth(Rect);
        return MaxWidth > 0 ? request with { Preferred = MathF.Min(request.Preferred, MaxWidth) } : request;
    }
}
