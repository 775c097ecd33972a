namespace Eightfold;

/// <summary>Shakes the picture when its object is switched on.</summary>
public sealed class Tremor : SceneComponent
{
    public ShakeStrength Strength { get; set; }

    protected override void OnActivated() => World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>().OrNull()?.Shake(Strength);
}
