namespace Eightfold.Engine;

/// <summary>Enlarges its element until it covers its parent, whatever shape the window has. It never becomes smaller than it was drawn.</summary>
public sealed class Cover : SceneComponent
{
    protected internal override void OnActivated() => Fit();

    protected internal override void OnEveryFrame() => Fit();

    private void Fit()
    {
        var (element, room) = ((UiTransform)Transform, ((UiTransform)Transform.Parent!).Size);
        element.Swelling = MathF.Max(1, MathF.Max(room.X / element.Size.X, room.Y / element.Size.Y));
    }
}
