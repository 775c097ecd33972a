namespace Eightfold;

/// <summary>The combo in the air. Its last step plunges, and hits once more where it lands.</summary>
public class BaseAirAttack : BaseStrike
{
    /// <summary>The way of each step of a plunge.</summary>
    private static readonly Curve Plunge = new(new Curve.Key(0, 0), new Curve.Key(0.15f, -2));

    private bool _isPlunging;

    /// <summary>Those of this flight.</summary>
    private int _blows;

    public int IndexCombo { get; protected set; }

    /// <summary>What ends a plunge.</summary>
    public AttackStep? Landing { get; set; }

    /// <summary>How far ahead his plunge goes for each unit down, if he wants to.</summary>
    public float Slant { get; set; }

    /// <summary>The share of his speed at which he moves during a blow.</summary>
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
            // One combo carries him; whatever he strikes after it he strikes while he falls.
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

    /// <summary>Each flight has a combo of its own.</summary>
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
