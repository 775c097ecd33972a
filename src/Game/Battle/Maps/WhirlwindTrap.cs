using System.Numerics;

namespace Eightfold;

/// <summary>Whirlwind that throws the hero up once, and disappears after some time.</summary>
public sealed class WhirlwindTrap : SceneComponent
{
    private const float SecondsAfterThrow = 1;

    private float _secondsLeft;
    private bool _isUsed;

    /// <summary>Lifetime in seconds.</summary>
    public float LifetimeSeconds { get; set; } = 3;

    /// <summary>Initial upward speed of the hero, in world units per fixed step.</summary>
    public float ThrowSpeed { get; set; } = 0.62f;

    protected override void OnActivated() => (_isUsed, _secondsLeft) = (false, LifetimeSeconds);

    protected override void OnEveryFrame()
    {
        if ((_secondsLeft -= World.Time.Delta) <= 0) SmartPool.Instance.Despawn(Object);
    }

    protected override void OnContactBegin(Collider other)
    {
        // Only heroes who can be hurt are thrown. A throw would end the appearance animation too early, so that the
        // player never got control. It would also waste a skill that is in progress. A dashing hero would rise for the
        // rest of the dash. A hero who lies on the ground would get up in the air.
        if (_isUsed || other.Unit() is not PlayerController { CanLoseHealth: true } hero || hero.IsStunned()) return;
        (_isUsed, _secondsLeft) = (true, Math.Min(_secondsLeft, SecondsAfterThrow));
        Throw(hero);
    }

    /// <summary>Throws the hero higher than any jump. One more jump is possible in the air.</summary>
    private void Throw(PlayerController hero)
    {
        (hero.State.IsGrounded, hero.State.IsInAir) = (false, true);
        (hero.PlayerState.HasJumped, hero.PlayerState.HasDoubleJumped, hero.PlayerState.HasLanded) = (true, false, false);
        hero.Animator.PlayJump();
        hero.Movement.RemoveForces(ForceAxis.Y);
        hero.Movement.AddImpulse(new Vector2(0, ThrowSpeed), clearsVertical: true);
    }
}
