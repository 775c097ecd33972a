namespace Eightfold;

/// <summary>Shakes the camera on animation events of the skeleton.</summary>
public sealed class AnimationCameraShake : SceneComponent
{
    /// <summary>Shakes the camera if the event is one of those for a camera shake.</summary>
    public static void ShakeCamera(string eventName)
    {
        if (GetStrength(eventName) is { } strength) BattleFx.Instance.Shake(strength);
    }

    protected override void OnFirstFrame() => Object.Get<Skeleton>()!.EventReached.Add(animationEvent => ShakeCamera(animationEvent.Name)).AddTo(this);

    private static ShakeStrength? GetStrength(string eventName) => eventName switch
    {
        "vibration_easy" => ShakeStrength.Weak,
        "vibration_medium" => ShakeStrength.Strong,
        "vibration_normal" => ShakeStrength.Normal,
        "vibration_hard" => ShakeStrength.VeryStrong,
        _ => null,
    };
}
