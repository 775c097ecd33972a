namespace Eightfold;

/// <summary>A barrier that rises out of the ground and sinks again. Nobody is left standing in it.</summary>
public sealed class BlockageHandler : SceneComponent
{
    /// <summary>Between it and whoever it has pushed away.</summary>
    private const float Room = 0.05f;

    private static readonly Collider[] Caught = new Collider[32];

    private Collider _collider = null!;

    /// <summary>Its clips "appear" and "disappear".</summary>
    [FromTemplate] private ClipPlayer Look { get; set; } = null!;

    /// <summary>The side on which the fight is, −1 or 1: there all stay. 0 where each goes to the side that is nearer.</summary>
    public int Inside { get; set; }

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
            if (clip.Name == "disappear") Object.ActiveSelf = false;
        }).AddTo(this);
    }

    protected override void OnActivated() => _collider.Enabled = true;

    protected override void OnFixedStep()
    {
        if (!Look.IsPlaying || !_collider.Enabled) return;
        var wall = _collider.Bounds;
        var count = World.Collisions.OverlapBox(wall.Center, wall.Size, 0, Caught, GameManager.LayerPlayerMask | GameManager.LayerEnemyMask);
        for (var i = 0; i < count; i++)
        {
            if (Caught[i].Unit() is not { } unit) continue;
            var side = Inside != 0 ? Inside : unit.Position2D.X < wall.Center.X ? -1 : 1;
            unit.SetPosition(unit.Transform.Position with { X = wall.Center.X + side * (wall.Width / 2 + Caught[i].Bounds.Width + Room) });
            // The ground may be higher there.
            unit.Movement.BackToGround();
        }
    }
}
