using System.Numerics;

namespace Eightfold;

/// <summary>Reward of a season pass: locked, claimable (with a glow) or claimed.</summary>
public sealed class PassRewardCell : ModuleItemReward
{
    /// <summary>Maximum random delay in seconds, so that the glows of a row don't pulse in sync.</summary>
    private const float MaxGlowDelaySeconds = 0.2f;

    private const float UnlockSeconds = 0.3f;

    private Routine? _glowRoutine;

    /// <summary>Whether the reward is available without buying the pass.</summary>
    public bool IsFreeReward { get; private set; }

    public bool IsClaimable { get; private set; }

    [FromTemplate] private SceneObject LockIcon { get; set; } = null!;

    /// <summary>Red dot for a claimable reward; null where the glow alone is noticeable enough.</summary>
    [FromTemplate] private SceneObject? Notification { get; set; }

    public void Show(Resource item, bool isFreeReward)
    {
        IsFreeReward = isFreeReward;
        InitData(item, "×{0}", isClaimed: false);
    }

    public void SetState(bool isLocked, bool isClaimed)
    {
        LockIcon.ActiveSelf = isLocked;
        Claimed.ActiveSelf = isClaimed;
        IsClaimable = !isLocked && !isClaimed;
        SetGlowActive(IsClaimable);
    }

    /// <summary>Removes the lock icon with an animation.</summary>
    public void PlayUnlockAnimation(float delay)
    {
        if (!LockIcon.ActiveSelf) return;
        LockIcon.Transform.ScaleTo(0, UnlockSeconds).From(Vector3.One).Delay(delay).Ease(Ease.InBack).InRealTime().OnComplete(() =>
        {
            LockIcon.ActiveSelf = false;
            LockIcon.Transform.LocalScale = Vector3.One;
        });
    }

    public void SetGlowActive(bool isOn)
    {
        _glowRoutine?.Stop();
        Fx!.Object.ActiveSelf = false;
        if (Notification.OrNull() is { } dot) dot.ActiveSelf = isOn;
        if (isOn) _glowRoutine = After(Wait.Seconds(RandNumber.Random(0, MaxGlowDelaySeconds)), () => Fx.Show(Rarity));
    }

    protected override void OnDeactivated() => Fx!.Object.ActiveSelf = false;
}
