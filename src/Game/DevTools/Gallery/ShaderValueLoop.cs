/*
 * Starts a looping tween on the first frame that writes each step to the renderer's own material.
 */
namespace Eightfold;

/// <summary>Animates a uniform of the renderer's shader back and forth.</summary>
public sealed class ShaderValueLoop : SceneComponent
{
    public string UniformName { get; set; } = "";

    public float StartValue { get; set; }

    public float EndValue { get; set; } = 1;

    protected override void OnFirstFrame()
    {
        var material = Object.Get<Renderer>()!.OwnMaterial!;
        // Start and end are read once here, but the uniform's name is read again at each step.
        Object.AnimateNumber(StartValue, EndValue, 1.6f, value => material.Set(UniformName, value)).Ease(Ease.InOutSine).Loop(yoyo: true);
    }
}
