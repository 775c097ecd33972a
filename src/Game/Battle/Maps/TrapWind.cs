using System.Numerics;

namespace Eightfold;

/// <summary>A whirl that throws the hero up, once. It goes by itself.</summary>
public sealed class TrapWind : SceneComponent
{
    private const float SecondsAfter = 1;

    private float _left;
    private bool _isUsed;

    /// <summary>Seconds.</summary>
    public float TimeDestroy { get; set; } = 3;

    /// <summary>How fast he rises at first, as a way a step.</summary>
    public float Force { get; set; } = 0.62f;

    protected override void OnActivated() => (_isUsed, _left) = (false, TimeDestroy);

    protected override void OnEveryFrame()
    {
        if ((_left -= World.Time.Delta) <= 0) SmartPool.Instance.Despawn(Object);
    }

    protected override void OnContactBegin(Collider other)
    {
        // It would cut short what he does: who appears would never be the player's, and a skill would be lost. Who dashes would rise as long as that lasts.
        if (_isUsed || other.Unit() is not PlayerController { CanHurt: true } hero) return;
        (_isUsed, _left) = (true, Math.Min(_left, SecondsAfter));
        Throw(hero);
    }

    /// <summary>As high as no jump leads; he can still jump once more up there.</summary>
    private void Throw(PlayerController hero)
    {
        (hero.State.IsGrounded, hero.State.IsInAir) = (false, true);
        (hero.PlayerState.Jumped, hero.PlayerState.DoubleJumped, hero.PlayerState.IsJumpLanded) = (true, false, false);
        hero.SpineController.SetAnimJumpStart();
        hero.Movement.ClearListForceOnCollide(ForceType.Y);
        hero.Movement.AddForce(new Vector2(0, Force), isClear: true);
    }
}
