namespace Eightfold;

/// <summary>At a moment of its animations the whole picture goes dark, for what nobody shall see.</summary>
public sealed class LightsOut : SceneComponent
{
    private const float Fade = 0.3f;

    public string On { get; set; } = "light_off";

    /// <summary>Until one sees again.</summary>
    public float Seconds { get; set; } = 1.6f;

    protected override void OnFirstFrame() => Object.Get<EnemyController>()!.SkeletonAnimation.Happened.Add(happened =>
    {
        if (happened.Name != On || World.Scenes.Find<CameraRig>() is not { } rig) return;
        rig.Exit(Fade);
        rig.StartDelayMethod(Seconds, () => rig.Enter(Fade));
    }).AddTo(this);
}
