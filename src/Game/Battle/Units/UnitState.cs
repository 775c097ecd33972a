namespace Eightfold;

/// <summary>Current state of a unit. Its actions, skills and effects set and read the flags.</summary>
public sealed class UnitState
{
    private readonly Listeners<bool> _onGrounded = new();
    private bool _isGrounded;

    /// <summary>Whether the unit stands on the ground or on a platform.</summary>
    public bool IsGrounded
    {
        get => _isGrounded;
        set
        {
            if (_isGrounded == value) return;
            _isGrounded = value;
            _onGrounded.Notify(value);
        }
    }

    /// <summary>Whether a hero has left the ground and hasn't processed the landing yet.</summary>
    public bool IsInAir { get; set; }

    /// <summary>Whether a hero is off the ground. Enemies that can fly have <see cref="BaseCharacterController.IsFlyingCharacter"/>.</summary>
    public bool IsOffGround { get; set; }

    public bool IsAttacking { get; set; }

    /// <summary>Whether the unit attacks in the air.</summary>
    public bool IsAirAttacking { get; set; }

    public bool IsDashAttacking { get; set; }

    public bool IsDead { get; set; }

    /// <summary>Whether the player or the AI controls the unit.</summary>
    public bool IsControlled { get; set; }

    /// <summary>Whether the unit may start actions. No code sets this to false yet.</summary>
    public bool CanStartActions { get; set; } = true;

    /// <summary>Whether the unit faces left.</summary>
    public bool IsFacingLeft { get; set; }

    public bool IsUsingSkill { get; set; }

    public bool IsKnockedDown { get; set; }

    /// <summary>Subscribes to landing (true) and leaving the ground (false). Dispose the result to unsubscribe.</summary>
    public IDisposable SubscribeGrounded(Action<bool> action) => _onGrounded.Add(action);
}
