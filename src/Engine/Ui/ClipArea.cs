namespace Eightfold.Engine;

/// <summary>Hides what its children draw outside of its element, and the presses there.</summary>
public sealed class ClipArea : SceneComponent
{
    private Area _area;
    private int _version = -1;

    /// <summary>In units of the canvas.</summary>
    internal Area Area
    {
        get
        {
            if (_version == Rect.Version) return _area;
            _area = Rect.Area.Under(Rect.ToPlane);
            _version = Rect.Version;
            return _area;
        }
    }

    internal override void OnAttached() => Rect.ForgetScope();

    protected internal override void OnTeardown() => Rect.ForgetScope();
}
