namespace Eightfold;

/// <summary>Horizontal movement by input. The hero leaves a trail while running.</summary>
public class BaseMove : BaseAction
{
    private float _speed;
    private Trail _runTrail = null!;

    /// <summary>Trail that the hero leaves while running.</summary>
    public string EffectRun { get; set; } = "";

    public override void Init(PlayerController player)
    {
        base.Init(player);
        _runTrail = new Trail(player, Transform, player.PlayerHero.PathOfEffect(EffectRun));
    }

    /// <param name="speed">From −1 (left) to 1 (right); 0 to stand still.</param>
    public void Execute(float speed)
    {
        _speed = speed;
        Execute();
    }

    public override bool Execute()
    {
        if (Player.Statuses.Has(UnitStatus.Rooted) || State.IsDashAttack) return false;
        Movement.MoveHorizontal(_speed);
        return true;
    }

    protected internal override void StartAnimationPlayer(TrackEntry entry)
    {
        if (entry.Name == Spine.View.RunAnim) _runTrail.Begin();
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry.Name == Spine.View.RunAnim) _runTrail.End();
    }
}
