namespace Eightfold;

/// <summary>Shakes the camera when its object is activated.</summary>
public sealed class ShakeOnActivate : SceneComponent
{
    public ShakeStrength Strength { get; set; }

    protected override void OnActivated() => World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>().OrNull()?.Shake(Strength);
}
