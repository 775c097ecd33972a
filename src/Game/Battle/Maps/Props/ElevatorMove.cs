using System.Numerics;

namespace Eightfold;

/// <summary>A lift. It carries the hero who steps onto it, and whoever stands there with him, until it meets its bound.</summary>
public sealed class ElevatorMove : SceneComponent
{
    private const float SecondsToStart = 0.5f;

    /// <summary>The door at the end of the way needs them.</summary>
    private const float SecondsToControl = 3;

    /// <summary>Above its floor, where feet are.</summary>
    private const float Reach = 0.3f;

    private static readonly Collider[] Carried = new Collider[32];

    private Collider _floor = null!;
    private PlayerController _hero = null!;
    private bool _isMoving;

    /// <summary>Below 0 it goes down.</summary>
    public float Speed { get; set; } = 2.6f;

    /// <summary>What turns and sparks while it goes.</summary>
    [FromTemplate] private GearExecute[] Gears { get; set; } = [];

    /// <summary>What it hangs from: the gears take that in.</summary>
    [FromTemplate] private SpriteRenderer[] Chains { get; set; } = [];

    [FromTemplate] private DoorMove DoorExit { get; set; } = null!;

    /// <summary>Up there nobody steps off backwards: it doesn't come down again.</summary>
    [FromTemplate] private SceneObject Back { get; set; } = null!;

    [FromTemplate] private SoundSource CloseDoorAudio { get; set; } = null!;

    [FromTemplate] private SoundSource MoveElevatorAudio { get; set; } = null!;

    /// <summary>Called when the hero steps onto it. He can do nothing until he has arrived.</summary>
    public void Ride(PlayerController hero)
    {
        (_hero = hero).Holds.Request(this, Hold.Deaf);
        BattleSignals.CarryPlayer.Post(true);
        CloseDoorAudio.Play();
        this.StartDelayMethod(SecondsToStart, () =>
        {
            _isMoving = true;
            MoveElevatorAudio.Play();
            foreach (var gear in Gears) gear.Turn(true);
        });
    }

    protected override void OnCreated() => _floor = Object.Get<Collider>()!;

    protected override void OnFixedStep()
    {
        if (_isMoving) Rise(Speed * World.Time.Delta);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!_isMoving || !other.Is(Tags.BoundElevator)) return;
        _isMoving = false;
        // Its floor is level with the ground up there.
        Rise(other.Bounds.Min.Y - _floor.Bounds.Max.Y);
        foreach (var gear in Gears) gear.Turn(false);
        MoveElevatorAudio.Stop();
        BattleFx.Instance.Shake(ShakeStrength.Normal);
        DoorExit.Open();
        // Whoever jumped off in time still needs the way over the ledges.
        Back.ActiveSelf = _hero.Position2D.Y > other.Bounds.Min.Y - Reach;
        // His pet waits below as long as he stands still.
        if (_hero.IsPlayers) _hero.ShowPetIfHave();
        this.StartDelayMethod(SecondsToControl, () =>
        {
            _hero.Holds.Release(this);
            BattleSignals.CarryPlayer.Post(false);
        });
    }

    private void Rise(float height)
    {
        var (way, floor) = (new Vector3(0, height, 0), _floor.Bounds);
        var count = World.Collisions.OverlapBox(
            new Vector2(floor.Center.X, floor.Max.Y + Reach / 2), new Vector2(floor.Width, Reach), 0, Carried,
            GameManager.LayerPlayerMask | GameManager.LayerEnemyMask);
        Transform.Position += way;
        foreach (var chain in Chains) chain.Fill -= height / chain.Bounds!.Value.Height;
        BaseCharacterController? last = null;
        for (var i = 0; i < count; i++)
            if (Carried[i].Unit() is { } unit && unit != last)
                (last = unit).Transform.Position += way;
    }
}
