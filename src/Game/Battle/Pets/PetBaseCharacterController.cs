using System.Numerics;

namespace Eightfold;

/// <summary>The body of a pet among the units of a battle: its hits and effects are known by it, and nothing hurts it.</summary>
public sealed class PetBaseCharacterController : BaseCharacterController, IDamage
{
    /// <summary>What it takes on in a frame of the speed it wants: wings need longer than feet.</summary>
    private const float Wings = 0.12f, Feet = 0.4f;

    /// <summary>Upwards, as a way a step: enough for what a hero climbs.</summary>
    private const float Leap = 0.32f;

    private Vector2 _velocity;

    public PetController PetController { get; private set; } = null!;

    public override BaseCharacterController Leader => PetController.Hero;

    public override Color Color => PetController.Color;

    public override bool CanHurt => false;

    public override bool CanBeInSight => false;

    public override bool Feels(DamageAttacker attacker) => false;

    /// <summary>Goes on like this until it is told otherwise.</summary>
    /// <param name="velocity">Units a second.</param>
    public void Go(Vector2 velocity) => _velocity = velocity;

    /// <summary>Somewhere else, and at rest.</summary>
    public void Place(Vector2 place)
    {
        SetPosition(new Vector3(place, 0));
        Movement.Stop();
        _velocity = Vector2.Zero;
    }

    public DamageAttacker GetDamage(int index) => PetController.GetDamage(index);

    public override void UpdateInfo() { }

    public override void UpdateCharacter() { }

    /// <summary>What is in its way it jumps onto.</summary>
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
