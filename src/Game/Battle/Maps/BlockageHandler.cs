using System.Numerics;

namespace Eightfold;

/// <summary>A barrier that comes out of the ground, or of a wall, and goes back again. Nobody is left standing in it.</summary>
public sealed class BlockageHandler : SceneComponent
{
    /// <summary>Between it and whoever it has pushed away.</summary>
    private const float Room = 0.05f;

    /// <summary>How far it comes as it is drawn.</summary>
    private const float Length = 4.8f;

    private static readonly Collider[] Caught = new Collider[32];

    private Collider _collider = null!;
    private int _inside;

    /// <summary>It covers a shaft.</summary>
    public bool IsLying => _collider.Bounds is var wall && wall.Width > wall.Height;

    /// <summary>Its clips "appear", "idle" and "disappear".</summary>
    [FromTemplate] private ClipPlayer Look { get; set; } = null!;

    /// <param name="inside">The side on which the fight is, −1 or 1: there all stay.</param>
    public void SetUp(MapBarrier barrier, int inside)
    {
        _inside = inside;
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, barrier.Degrees * MathF.PI / 180);
        if (barrier.Reach > 0) Transform.LocalScale *= barrier.Reach / Length;
    }

    public void Show()
    {
        Object.ActiveSelf = true;
        Look.Play("appear");
    }

    public void Hide()
    {
        if (!Object.IsActive) return;
        _collider.Enabled = false;
        Look.Play("disappear");
    }

    protected override void OnCreated()
    {
        _collider = Object.Get<Collider>()!;
        Look.Ended.Add(clip =>
        {
            if (clip.Name == "appear") Look.Play("idle");
            else Object.ActiveSelf = false;
        }).AddTo(this);
    }

    protected override void OnActivated() => _collider.Enabled = true;

    protected override void OnFixedStep()
    {
        if (Look.Current?.Name != "appear" || !_collider.Enabled) return;
        var wall = _collider.Bounds;
        var count = World.Collisions.OverlapBox(wall.Center, wall.Size, 0, Caught, GameManager.LayerPlayerMask | GameManager.LayerEnemyMask);
        for (var i = 0; i < count; i++)
            if (Caught[i].Unit() is { } unit)
                Push(unit, Caught[i].Bounds, wall);
    }

    private void Push(BaseCharacterController unit, Area body, Area wall)
    {
        var place = unit.Transform.Position;
        if (IsLying)
        {
            unit.SetPosition(place with { Y = place.Y + wall.Min.Y - Room - body.Max.Y });
            return;
        }
        unit.SetPosition(place with { X = wall.Center.X + _inside * (wall.Width / 2 + body.Width + Room) });
        // The ground may be higher there.
        unit.Movement.BackToGround();
    }
}
