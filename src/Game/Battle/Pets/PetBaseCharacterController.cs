using System.Numerics;

namespace Eightfold;

/// <summary>Unit that represents a pet in battle, as the source of its hits and effects. Nothing can hurt it.</summary>
public sealed class PetBaseCharacterController : BaseCharacterController, IDamage
{
    /// <summary>Fraction of the difference to the target velocity that is covered per frame. Flying pets accelerate more slowly.</summary>
    private const float Wings = 0.12f, Feet = 0.4f;

    /// <summary>Upward velocity of a jump in units per fixed step. It suffices for all obstacles that a hero can get over.</summary>
    private const float Leap = 0.32f;

    private Vector2 _velocity;

    public PetController PetController { get; private set; } = null!;

    public override BaseCharacterController Leader => PetController.Hero;

    public override Color Color => PetController.Color;

    public override bool CanHurt => false;

    public override bool CanBeInSight => false;

    public override bool Feels(DamageAttacker attacker) => false;

    /// <summary>Sets the velocity that the pet keeps until the next call.</summary>
    /// <param name="velocity">In units per second.</param>
    public void Go(Vector2 velocity) => _velocity = velocity;

    /// <summary>Moves the pet to a position at once, and stops it.</summary>
    public void Place(Vector2 place)
    {
        SetPosition(new Vector3(place, 0));
        Movement.Stop();
        _velocity = Vector2.Zero;
    }

    public DamageAttacker GetDamage(int index) => PetController.GetDamage(index);

    public override void UpdateInfo() { }

    public override void UpdateCharacter() { }

    /// <summary>Jumps onto obstacles.</summary>
    public override void OnMoveLeftCollideWall() => Hop();

    public override void OnMoveRightCollideWall() => Hop();

    protected override SpineController CreateSpineController() => new PetSpineController(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        PetController = Object.Get<PetController>()!;
        Stat = new StatController(this);
        Movement.SetFall(false);
        SelfFixUpdate = true;
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        var way = _velocity * (float)Clock.StepLength;
        Movement.MoveInput += (way - Movement.MoveInput) * (IsFlyingCharacter ? Wings : Feet);
    }

    private void Hop()
    {
        if (State.IsGrounded) Movement.AddForce(new Vector2(0, Leap));
    }
}
