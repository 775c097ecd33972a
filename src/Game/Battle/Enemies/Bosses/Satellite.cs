namespace Eightfold;

/// <summary>
/// Second skeleton beside an enemy's own, for example an eye on a wing. It is hidden until the enemy plays a certain
/// animation, and then takes part in one of the enemy's attacks.
/// </summary>
public sealed class Satellite : SceneComponent
{
    private EnemyController _owner = null!;
    private Skeleton _figure = null!;
    private Guid _life;
    private bool _isOut;

    /// <summary>Animation of the enemy that reveals the skeleton.</summary>
    public string FreedBy { get; set; } = "";

    /// <summary>Animation of the enemy during which the skeleton plays its own "skill" animation.</summary>
    public string Joins { get; set; } = "";

    protected override void OnFirstFrame()
    {
        (_owner, _figure) = (Object.GetInParents<EnemyController>()!, Object.Get<Skeleton>()!);
        _owner.SkeletonAnimation.Started.Add(Answer);
        Hide();
    }

    protected override void OnEveryFrame()
    {
        if (_owner.UnitGuid != _life) Hide();
        else if (_isOut && _owner.State.IsDead)
        {
            _isOut = false;
            _figure.Set(0, "dead");
        }
    }

    private void Hide() => (_life, _isOut, _figure.Alpha) = (_owner.UnitGuid, false, 0);

    private void Answer(TrackEntry entry)
    {
        if (entry.Name == FreedBy)
        {
            (_isOut, _figure.Alpha) = (true, 1);
            Play("appear");
        }
        else if (_isOut && entry.Name == Joins) Play("skill");
    }

    private void Play(string animation)
    {
        _figure.Set(0, animation);
        _figure.Queue(0, "idle", loop: true);
    }
}
