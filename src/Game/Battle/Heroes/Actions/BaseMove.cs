namespace Eightfold;

/// <summary>Running.</summary>
public class BaseMove : BaseAction
{
    private float _speed;
    private Trail _run = null!;

    /// <summary>Left behind while he runs.</summary>
    public string EffectRun { get; set; } = "";

    public override void Init(PlayerController player)
    {
        base.Init(player);
        _run = new Trail(player, Transform, player.PlayerHero.PathOfEffect(EffectRun));
    }

    /// <param name="speed">−1 to 1; 0 stands still.</param>
    public void Execute(float speed)
    {
        _speed = speed;
        Execute();
    }

    public override bool Execute()
    {
        if (Player.Holds.Has(Hold.Rooted) || State.IsDashAttack) return false;
        Movement.MoveHorizontal(_speed);
        return true;
    }

    protected internal override void StartAnimationPlayer(TrackEntry entry)
    {
        if (entry.Name == Spine.View.RunAnim) _run.Begin();
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry.Name == Spine.View.RunAnim) _run.End();
    }
}
