namespace Eightfold;

/// <summary>
/// Second skeleton beside an enemy's own, for example an eye on a wing. It is hidden until the enemy plays a certain
/// animation, and then takes part in one of the enemy's attacks.
/// </summary>
public sealed class CompanionSkeleton : SceneComponent
{
    private EnemyController _owner = null!;
    private Skeleton _skeleton = null!;

    /// <summary>Unit id of the owner when the skeleton was last hidden. The owner gets another id when the pool reuses it.</summary>
    private Guid _ownerGuid;
    private bool _isRevealed;

    /// <summary>Animation of the enemy that reveals the skeleton.</summary>
    public string RevealAnimation { get; set; } = "";

    /// <summary>Animation of the enemy during which the skeleton plays its own "skill" animation.</summary>
    public string AttackAnimation { get; set; } = "";

    protected override void OnFirstFrame()
    {
        (_owner, _skeleton) = (Object.GetInParents<EnemyController>()!, Object.Get<Skeleton>()!);
        _owner.SkeletonAnimation.Started.Add(OnAnimationStarted);
        Hide();
    }

    protected override void OnEveryFrame()
    {
        if (_owner.UnitGuid != _ownerGuid) Hide();
        else if (_isRevealed && _owner.State.IsDead)
        {
            _isRevealed = false;
            _skeleton.Play(0, "dead");
        }
    }

    private void Hide() => (_ownerGuid, _isRevealed, _skeleton.Alpha) = (_owner.UnitGuid, false, 0);

    private void OnAnimationStarted(TrackEntry entry)
    {
        if (entry.Name == RevealAnimation)
        {
            (_isRevealed, _skeleton.Alpha) = (true, 1);
            Play("appear");
        }
        else if (_isRevealed && entry.Name == AttackAnimation) Play("skill");
    }

    private void Play(string animation)
    {
        _skeleton.Play(0, animation);
        _skeleton.Queue(0, "idle", loop: true);
    }
}
