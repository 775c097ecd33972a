namespace Eightfold;

/// <summary>What a unit is about. Its actions, skills and effects set and ask these.</summary>
public sealed class BaseUnitState
{
    private readonly Listeners<bool> _onGrounded = new();
    private bool _isGrounded;

    /// <summary>It stands on ground or on a platform.</summary>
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

    /// <summary>A hero has left the ground, and its landing is still to be noticed.</summary>
    public bool IsInAir { get; set; }

    public bool IsFly { get; set; }

    public bool IsAttack { get; set; }

    /// <summary>It attacks in the air.</summary>
    public bool IsJumpAttack { get; set; }

    public bool IsDashAttack { get; set; }

    public bool IsDead { get; set; }

    /// <summary>Somebody has it in hand, be it a player or an AI.</summary>
    public bool IsControl { get; set; }

    /// <summary>It may begin actions.</summary>
    public bool IsControlAction { get; set; } = true;

    /// <summary>It faces left.</summary>
    public bool FlipChar { get; set; }

    public bool IsSkill { get; set; }

    public bool IsOnHardHit { get; set; }

    /// <summary>Tells when the unit lands and when it leaves the ground, until the answer is disposed.</summary>
    public IDisposable RegisterOnGround(Action<bool> action) => _onGrounded.Add(action);
}
