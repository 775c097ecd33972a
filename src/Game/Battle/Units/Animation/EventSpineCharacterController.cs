namespace Eightfold;

/// <summary>Shakes the picture when the animations of its skeleton say so.</summary>
public sealed class EventSpineCharacterController : SceneComponent
{
    /// <summary>Shakes as the event says, if it says anything of it.</summary>
    public static void ShakeCamera(string eventName)
    {
        if (Strength(eventName) is { } strength) BattleFx.Instance.Shake(strength);
    }

    protected override void OnFirstFrame() => Object.Get<Skeleton>()!.EventReached.Add(happened => ShakeCamera(happened.Name)).AddTo(this);

    private static ShakeStrength? Strength(string eventName) => eventName switch
    {
        "vibration_easy" => ShakeStrength.Easy,
        "vibration_medium" => ShakeStrength.Medium,
        "vibration_normal" => ShakeStrength.Normal,
        "vibration_hard" => ShakeStrength.Hard,
        _ => null,
    };
}
