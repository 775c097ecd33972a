namespace Eightfold.Engine;

/// <summary>Clips its children to its element, and ignores presses outside of it.</summary>
public sealed class ClipArea : SceneComponent
{
    private Area _area;
    private int _version = -1;

    /// <summary>Clipping rectangle in canvas units.</summary>
    internal Area Area
    {
        get
        {
            if (_version == Rect.Version) return _area;
            _area = Rect.Area.Transformed(Rect.ToWorld2D);
            _version = Rect.Version;
            return _area;
        }
    }

    internal override void OnAttached() => Rect.InvalidateScope();

    protected internal override void OnTeardown() => Rect.InvalidateScope();
}
