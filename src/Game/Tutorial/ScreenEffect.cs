namespace Eightfold;

/// <summary>
/// Post-processing effect on the camera of its object, as long as it is enabled. If the shader is missing, the image
/// doesn't change.
/// </summary>
public abstract class ScreenEffect(string shader) : SceneComponent
{
    /// <summary>Seconds after which the shader's time restarts at 0.</summary>
    private const float TimeLoopSeconds = 100;

    private Material? _material;

    public float ShaderTime { get; private set; } = 1;

    private Camera Camera => Object.Get<Camera>()!;

    protected override void OnActivated()
    {
        _material = World.Assets.Get<Material>(shader)?.Copy();
        if (_material is not null) Camera.PostProcessingPasses.Add(_material);
    }

    protected override void OnDeactivated()
    {
        if (_material is not null) Camera.PostProcessingPasses.Remove(_material);
        _material = null;
    }

    protected override void OnLateFrame()
    {
        ShaderTime += World.Time.Delta;
        if (ShaderTime > TimeLoopSeconds) ShaderTime = 0;
        if (_material is null) return;
        _material.Set("_TimeX", ShaderTime).Set("_ScreenResolution", World.Painter.WindowSize);
        SetParameters(_material);
    }

    protected abstract void SetParameters(Material material);
}

/// <summary>Post-processing effect in one colour, with rings around a centre.</summary>
public abstract class TintedScreenEffect(string shader) : ScreenEffect(shader)
{
    public float Twist { get; set; } = 1;
    public float AnimationSpeed { get; set; } = 1;
    public Color Color { get; set; } = new(0.16f, 0.57f, 0.19f);

    /// <summary>Centre of the effect, as a fraction of the screen size.</summary>
    public float CenterX { get; set; } = 0.5f;

    /// <inheritdoc cref="CenterX"/>
    public float CenterY { get; set; } = 0.5f;

    protected override void SetParameters(Material material) =>
        material.Set("_Value", Twist).Set("_Value2", Color).Set("_Value3", CenterX).Set("_Value4", CenterY).Set("_Value5", AnimationSpeed);
}

/// <summary>Distorts the image in waves and blends its edges into a colour.</summary>
public sealed class DreamVision() : TintedScreenEffect("CustomeShader/DreamVision");

/// <summary>Shows flames of light at the edges of the screen.</summary>
public sealed class VisionAura() : TintedScreenEffect("CustomeShader/VisionAura");

/// <summary>Shows the image through an opening or closing eye: clear in the centre, with two flat tones around it.</summary>
public sealed class VisionEye() : ScreenEffect("ShaderCustome/VisionEye")
{
    public float HoleSize { get; set; } = 0.6f;
    public float EdgeSoftness { get; set; } = 0.3f;

    /// <summary>Brightness of the darker tone.</summary>
    public float DarkBrightness { get; set; } = 0.2f;

    /// <summary>Brightness of the lighter tone.</summary>
    public float LightBrightness { get; set; } = 0.9f;

    protected override void SetParameters(Material material) =>
        material.Set("_Value", HoleSize).Set("_Value2", EdgeSoftness).Set("_Value3", DarkBrightness).Set("_Value4", LightBrightness);
}
