using System.Numerics;

namespace Eightfold;

/// <summary>Jump and double jump.</summary>
public class BaseJump : BaseAction
{
    /// <summary>Horizontal velocity of a jump out of a dash, as a fraction of the vertical velocity.</summary>
    private const float DashJumpHorizontalRatio = 0.1f;

    /// <summary>Maximum upward velocity after the jump button was released early, in units per fixed step.</summary>
    private const float MaxVelocityAfterRelease = 0.15f;

    private bool _canShorten;
    private Trail _doubleJumpTrail = null!;

    /// <summary>Upward velocity in units per fixed step.</summary>
    public float JumpForce { get; set; } = 0.4f;

    /// <summary>Upward velocity of a jump out of a dash, in units per fixed step.</summary>
    public float JumpDashForce { get; set; } = 0.5f;

    public string EffectJump { get; set; } = "";

    public string EffectDoubleJump { get; set; } = "";

    /// <summary>Effect that follows the hero at the beginning of a double jump.</summary>
    public string EffectDoubleJumpStart { get; set; } = "";

    /// <summary>Whether the hero has landed after a jump. The AI resets this flag after each decision.</summary>
    public bool IsEndJump { get; set; }

    /// <summary>Whether the hero has landed after a double jump. The AI resets this flag after each decision.</summary>
    public bool IsEndDoubleJump { get; set; }

    public override void Init(PlayerController player)
    {
        base.Init(player);
        (EffectJump, EffectDoubleJump) = (PrepareEffect(EffectJump), PrepareEffect(EffectDoubleJump));
        _doubleJumpTrail = new Trail(player, Transform, player.PlayerHero.PathOfEffect(EffectDoubleJumpStart));
    }

    public override bool Execute()
    {
        if (State.IsSkill || State.IsAttack) return false;
        if (PlayerState.Jumped || State.IsDashAttack) return DoubleJump();
        State.IsGrounded = false;
        State.IsInAir = true;
        ShowEffect(EffectJump);
        IsEndJump = false;
        PlayerState.Jumped = true;
        PlayerState.IsJumpLanded = false;
        PlayerState.JumpedMove = Player.InputHandler.MoveInput != 0;
        Spine.SetAnimJumpStart();
        ApplyJumpForce();
        return true;
    }

    /// <summary>Reduces the height of the current jump, because the button was released early.</summary>
    public void Shorten()
    {
        if (_canShorten) Movement.MoveVelocity.Y = Math.Min(Movement.MoveVelocity.Y, MaxVelocityAfterRelease);
        _canShorten = false;
    }

    protected internal override void StartAnimationPlayer(TrackEntry entry)
    {
        if (entry.Name == Spine.PlayerView.DoubleJumpStartAnim) _doubleJumpTrail.Begin();
        else _doubleJumpTrail.End();
    }

    private bool DoubleJump()
    {
        if (PlayerState.DoubleJumped || State.IsDashAttack || State.IsJumpAttack) return false;
        ShowEffect(EffectDoubleJump);
        IsEndDoubleJump = false;
        PlayerState.DoubleJumped = true;
        Spine.SetAnimDoubleJumpStart();
        ApplyJumpForce();
        BattleSignals.DoubleJump.Post(Player);
        return true;
    }

    private void ApplyJumpForce()
    {
        Movement.WeakenForces(ForceType.Y);
        var force = new Vector2(0, JumpForce);
        if (PlayerState.IsDash)
        {
            force = new Vector2(JumpDashForce * DashJumpHorizontalRatio * Movement.DirX, JumpDashForce);
            Player.PlayerActionController.Dash.EndForJump();
        }
        Movement.AddForce(force, clearsVertical: true);
        Player.PlayerActionController.TrackAction(BattleEndTrackingParam.JumpCount);
        _canShorten = true;
    }
}
