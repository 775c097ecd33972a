namespace Eightfold;

/// <summary>A reward of a season pass: behind a lock, shining until it is claimed, or claimed.</summary>
public sealed class ModuleItemRewardGlory : ModuleItemReward
{
    /// <summary>Seconds by which the lights of a row differ, so that they don't pulse as one.</summary>
    private const float MostDelay = 0.2f;

    private Routine? _lighting;

    /// <summary>It costs nothing, also without the pass.</summary>
    public bool IsFreeReward { get; private set; }

    public bool IsItemClaimable { get; private set; }

    [FromTemplate] private SceneObject LockIcon { get; set; } = null!;

    public void LoadData(Resource item, bool isFreeReward)
    {
        IsFreeReward = isFreeReward;
        InitData(item, "×{0}", isClaimed: false);
    }

    public void SetLockAndClaimed(bool isLock, bool isClaimed)
    {
        LockIcon.ActiveSelf = isLock;
        Claimed.ActiveSelf = isClaimed;
        IsItemClaimable = !isLock && !isClaimed;
        TurnOnFx(IsItemClaimable);
    }

    public void TurnOnFx(bool isOn)
    {
        _lighting?.Stop();
        Fx!.Object.ActiveSelf = false;
        if (isOn) _lighting = After(Wait.Seconds(RandNumber.Random(0, MostDelay)), () => Fx!.Show(Rarity));
    }

    protected override void OnDeactivated() => Fx!.Object.ActiveSelf = false;
}
