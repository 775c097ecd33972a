using System.Numerics;

namespace Eightfold;

/// <summary>Unit that represents a pet in battle and is the source of its hits and effects. Nothing can hurt it.</summary>
public sealed class PetUnit : BaseCharacterController, IDamageProvider
{
    /// <summary>Fraction of the difference to the target velocity that is covered per frame, for flying and for walking pets.</summary>
    private const float FlyingSmoothingRate = 0.12f, WalkingSmoothingRate = 0.4f;

    /// <summary>Upward velocity of a jump, in units per fixed step. Sufficient for all obstacles that a hero can get over.</summary>
    private const float JumpVelocity = 0.32f;

    private Vector2 _velocity;

    public PetController PetController { get; private set; } = null!;

    /// <summary>Hero of the pet.</summary>
    public override BaseCharacterController Leader => PetController.Hero;

    public override Color Color => PetController.Color;

    public override bool CanLoseHealth => false;

    public override bool CanBeTargeted => false;

    public override bool AcceptsHit(AttackerDamage hit) => false;

    /// <summary>Sets the velocity that the pet keeps until the next call.</summary>
    /// <param name="velocity">In units per second.</param>
    public void SetVelocity(Vector2 velocity) => _velocity = velocity;

    /// <summary>Moves the pet to a position at once, and stops it.</summary>
    public void Teleport(Vector2 position)
    {
        SetPosition(new Vector3(position, 0));
        Movement.Stop();
        _velocity = Vector2.Zero;
    }

    public AttackerDamage GetDamage(int row) => PetController.GetDamage(row);

    public override void RecalculateStats() { }

    public override void UpdateCharacter() { }

    public override void OnBlockedOnLeft() => JumpOntoObstacle();

    public override void OnBlockedOnRight() => JumpOntoObstacle();

    protected override UnitAnimator CreateAnimator() => new PetAnimator(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        PetController = Object.Get<PetController>()!;
        Stats = new UnitStats(this);
        Movement.SetFalling(false);
        MovesItself = true;
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (World.Time.Delta <= 0) return;
        var targetMove = _velocity * (float)Clock.StepLength;
        Movement.WalkVelocity += (targetMove - Movement.WalkVelocity) * (IsFlyingCharacter ? FlyingSmoothingRate : WalkingSmoothingRate);
    }

    private void JumpOntoObstacle()
    {
        if (State.IsGrounded) Movement.AddImpulse(new Vector2(0, JumpVelocity));
    }
}
