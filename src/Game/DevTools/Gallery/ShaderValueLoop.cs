namespace Eightfold;

/// <summary>Animates a uniform of the renderer's shader back and forth.</summary>
public sealed class ShaderValueLoop : SceneComponent
{
    public string Uniform { get; set; } = "";

    public float From { get; set; }

    public float To { get; set; } = 1;

    protected override void OnFirstFrame()
    {
        var material = Object.Get<Renderer>()!.OwnMaterial!;
        Object.AnimateNumber(From, To, 1.6f, value => material.Set(Uniform, value)).Ease(Ease.InOutSine).Loop(yoyo: true);
    }
}
