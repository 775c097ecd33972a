using System.Numerics;

namespace Eightfold;

/// <summary>Elevator that carries the hero, and all other units on it, until it touches its end stop.</summary>
public sealed class Elevator : SceneComponent
{
    private const float StartDelay = 0.5f;

    /// <summary>Seconds from the arrival until the player regains control. The exit door needs this time to open.</summary>
    private const float ControlDelay = 3;

    /// <summary>Height above the floor within which units are carried.</summary>
    private const float CarryHeight = 0.3f;

    private static readonly Collider[] OverlapResults = new Collider[32];

    private Collider _floor = null!;
    private PlayerController? _hero;
    private bool _isMoving;

    /// <summary>In world units per second; below 0 the elevator goes down.</summary>
    public float Speed { get; set; } = 2.6f;

    /// <summary>Gears that turn and spark while the elevator moves.</summary>
    [FromTemplate] private ElevatorGear[] Gears { get; set; } = [];

    /// <summary>Chains from which the elevator hangs. They get shorter as it rises.</summary>
    [FromTemplate] private SpriteRenderer[] Chains { get; set; } = [];

    [FromTemplate] private HeavyDoor DoorExit { get; set; } = null!;

    /// <summary>Wall that prevents the hero from stepping back off the elevator at the top, because it never goes down again.</summary>
    [FromTemplate] private SceneObject Back { get; set; } = null!;

    [FromTemplate] private SoundSource CloseDoorAudio { get; set; } = null!;

    [FromTemplate] private SoundSource MoveElevatorAudio { get; set; } = null!;

    /// <summary>Starts the elevator. The player can't control the hero until it has arrived.</summary>
    public void Ride(PlayerController hero)
    {
        SetPassenger(hero);
        BattleSignals.ElevatorRideChanged.Post(true);
        CloseDoorAudio.Play();
        this.InvokeAfter(StartDelay, () =>
        {
            _isMoving = true;
            MoveElevatorAudio.Play();
            foreach (var gear in Gears) gear.SetTurning(true);
        });
    }

    protected override void OnCreated() => _floor = Object.Get<Collider>()!;

    /// <summary>If the hero dies during the ride, the other one continues it.</summary>
    protected override void OnFirstFrame() => BattleSignals.HeroSpawned.Listen(this, hero =>
    {
        if (_hero != null) SetPassenger(hero);
    });

    protected override void OnFixedStep()
    {
        if (_isMoving) MoveUp(Speed * World.Time.Delta);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!_isMoving || !other.HasTag(Tags.BoundElevator)) return;
        _isMoving = false;
        // Aligns the floor with the ground at the top.
        MoveUp(other.Bounds.Min.Y - _floor.Bounds.Max.Y);
        foreach (var gear in Gears) gear.SetTurning(false);
        MoveElevatorAudio.Stop();
        BattleFx.Instance.Shake(ShakeStrength.Normal);
        DoorExit.Open();
        // A hero who has jumped off the elevator, or has left an enemy below, still needs the way over the ledges.
        var minY = other.Bounds.Min.Y - CarryHeight;
        Back.ActiveSelf = _hero!.Position2D.Y > minY && !HasEnemyBelow(minY);
        if (Back.ActiveSelf) KeepInFrontOfBack(_hero);
        // The hero's pet has stayed below, and reappears at the top.
        if (_hero.IsActivePlayerHero) _hero.ShowPet();
        this.InvokeAfter(ControlDelay, () =>
        {
            SetPassenger(null);
            BattleSignals.ElevatorRideChanged.Post(false);
        });
    }

    /// <summary>Whether an enemy is alive at the lower end, where it may have followed the hero.</summary>
    private bool HasEnemyBelow(float y) => ManagerModeBase.Instance is { } battle
        && battle.Enemies.Any(enemy => !enemy.State.IsDead && enemy.Position2D.Y < y && enemy.Position2D.X < _floor.Bounds.Max.X);

    /// <summary>Moves a hero at the edge of the elevator out of the wall that has appeared there.</summary>
    private void KeepInFrontOfBack(PlayerController hero)
    {
        var minX = Back.Get<Collider>()!.Bounds.Max.X + hero.Links.GroundCollider.Bounds.Width / 2 + UnitMovement.SkinWidth;
        if (hero.Position2D.X < minX) hero.SetPosition(hero.Transform.Position with { X = minX });
    }

    /// <summary>
    /// Blocks the input for the hero on the elevator, and protects the hero from hits meanwhile. Releases the previous
    /// one. Null ends the ride.
    /// </summary>
    private void SetPassenger(PlayerController? hero)
    {
        _hero.OrNull()?.Statuses.Release(this);
        _hero = hero;
        hero.OrNull()?.Statuses.Request(this, UnitStatus.InputBlocked | UnitStatus.HitImmune);
    }

    private void MoveUp(float height)
    {
        var (offset, floor) = (new Vector3(0, height, 0), _floor.Bounds);
        var count = World.Collisions.OverlapBox(
            new Vector2(floor.Center.X, floor.Max.Y + CarryHeight / 2), new Vector2(floor.Width, CarryHeight), 0, OverlapResults,
            GameManager.LayerPlayerMask | GameManager.LayerEnemyMask);
        Transform.Position += offset;
        foreach (var chain in Chains) chain.FillAmount -= height / chain.Bounds!.Value.Height;
        BaseCharacterController? lastUnit = null;
        for (var i = 0; i < count; i++)
            if (OverlapResults[i].Unit() is { } unit && unit != lastUnit)
                (lastUnit = unit).Transform.Position += offset;
    }
}
