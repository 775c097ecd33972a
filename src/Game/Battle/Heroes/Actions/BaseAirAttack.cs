namespace Eightfold;

/// <summary>Air combo. The last step dives to the ground and hits again on landing.</summary>
public class BaseAirAttack : BaseStrike
{
    /// <summary>Vertical velocity of a dive in units per fixed step, over its seconds.</summary>
    private static readonly Curve Plunge = new(new Curve.Key(0, 0), new Curve.Key(0.15f, -2));

    private bool _isPlunging;

    /// <summary>Number of attacks since the hero left the ground.</summary>
    private int _blows;

    public int IndexCombo { get; protected set; }

    /// <summary>Attack step that plays on landing after a dive.</summary>
    public AttackStep? Landing { get; set; }

    /// <summary>Horizontal distance of a dive for each unit down, if the player steers it.</summary>
    public float Slant { get; set; }

    /// <summary>Fraction of the movement speed that is left during an air attack.</summary>
    public float Steering { get; set; } = 0.5f;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        if (Landing is { } landing) Dress(landing);
        player.State.RegisterOnGround(isGrounded =>
        {
            if (!isGrounded) BeginFlight();
            else if (_isPlunging && State.IsJumpAttack) Land();
        }).AddTo(this);
    }

    public override bool Execute()
    {
        if (!State.IsControlAction || State.IsSkill || State.IsAttack || State.IsJumpAttack || State.IsDashAttack) return false;
        AttackComboAnim();
        return true;
    }

    protected virtual void AttackComboAnim()
    {
        State.IsJumpAttack = true;
        _isPlunging = false;
        Movement.Stop();
        var step = Steps[IndexCombo];
        Player.SkeletonAnimation.TimeScale = step.Speed > 0 ? step.Speed : Player.Stat.AttackSpeed.Value;
        Begin(step);
        _blows++;
        IndexCombo = (IndexCombo + 1) % Steps.Count;
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnUseAttack);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry == Entry) ClearAfterAirAttack();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry) return;
        if (name == "bounce")
        {
            // Only the first combo of a jump slows the fall.
            if (_blows <= Steps.Count) Movement.AddForceOverTime(Step.Bounce, ForceType.Y);
        }
        else if (name == "fall")
        {
            _isPlunging = true;
            Player.PlayerActionController.Dash.StartDashTrailEffect(true);
            Movement.AddForceOverTime2(Plunge, ForceType.Y);
            Swerve(Player.InputHandler.MoveInput);
        }
    }

    protected override void Cancel() => ClearAfterAirAttack();

    protected virtual void ClearAfterAirAttack()
    {
        if (!State.IsJumpAttack) return;
        State.IsJumpAttack = false;
        Player.SkeletonAnimation.TimeScale = 1;
        if (PlayerState.IsDash) return;
        EndPlunge();
        Strikes.End();
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnEndAttack);
    }

    /// <summary>Starts a new combo when the hero leaves the ground.</summary>
    private void BeginFlight()
    {
        ClearAfterAirAttack();
        IndexCombo = _blows = 0;
    }

    private void Swerve(float wish)
    {
        if (wish == 0 || Slant == 0) return;
        Player.SetPlayerFlip(wish < 0);
        Movement.AddForceOverTime2(Plunge, ForceType.X, isFlip: wish > 0, forceAmplifier: Slant);
    }

    private void EndPlunge()
    {
        if (!_isPlunging) return;
        _isPlunging = false;
        Movement.ClearListForceOnCollide(ForceType.X);
        Movement.ClearListForceOnCollide(ForceType.Y);
        Player.PlayerActionController.Dash.StartDashTrailEffect(false);
    }

    private void Land()
    {
        EndPlunge();
        if (Landing is not { } landing) return;
        Begin(landing);
        Strikes.Do("hit_on");
    }
}
