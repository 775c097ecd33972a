using System.Numerics;

namespace Eightfold;

/// <summary>Spawns an object that deals damage by itself: a spike from the ground, a flame, a pool.</summary>
public sealed class Hazard : Cue
{
    /// <summary>Maximum distance to the ground below.</summary>
    private const float Deep = 30;

    /// <summary>Spawned objects that move with the unit.</summary>
    private readonly List<Lent> _held = [];

    public string Effect { get; set; } = "";

    public HazardPlace At { get; set; }

    /// <summary>Skeleton part at whose tip the hazard spawns. Empty for the unit's position.</summary>
    public string From { get; set; } = "";

    /// <summary>Offset from the spawn point, for a unit that faces right. At the target's position, the target's direction counts.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Distance ahead of the unit if there is no target.</summary>
    public float Ahead { get; set; }

    /// <summary>Whether the hazard is placed on the ground below.</summary>
    public bool IsGrounded { get; set; }

    /// <summary>Whether the hazard moves with the unit and ends with the step.</summary>
    public bool IsHeld { get; set; }

    protected internal override void Dress(Func<string, int, string> find) => Effect = find(Effect, 1);

    protected internal override void Do(StrikePlayer strike)
    {
        var (unit, other) = (strike.Unit, At == HazardPlace.Target ? strike.Look() : null);
        var place = At switch
        {
            HazardPlace.Target when other.OrNull() is { } aim => aim.Position2D,
            HazardPlace.Level when strike.Look() is { } aim => unit.Position2D with { X = aim.Position2D.X },
            HazardPlace.Level => unit.Position2D + new Vector2(Ahead * unit.Movement.DirX, 0),
            HazardPlace.Mark => strike.Mark,
            _ => PlaceOn(unit),
        };
        var looks = other.OrNull() ?? unit;
        if (At != HazardPlace.Unit) place += Offset * new Vector2(looks.Movement.DirX, 1);
        if (IsGrounded && Terrain.FindGround(place + Vector2.UnitY, out var ground, Deep))
            place = ground.Point;
        var hazard = strike.Show(Effect, place, looks.State.FlipChar);
        strike.Arm(hazard, Part);
        if (!IsHeld) return;
        hazard.Transform.SetParent(unit.Transform);
        _held.Add(new Lent(hazard));
    }

    /// <summary>Keeps the hazard at the moving skeleton part, such as a flame at a mouth.</summary>
    protected internal override void Stay(StrikePlayer strike)
    {
        if (From == "") return;
        foreach (var thing in _held)
            if (thing.Copy is { } copy) copy.Transform.Position = new Vector3(PlaceOn(strike.Unit), copy.Transform.Position.Z);
    }

    protected internal override void End(StrikePlayer strike)
    {
        foreach (var thing in _held) thing.GiveBack();
        _held.Clear();
    }

    private Vector2 PlaceOn(BaseCharacterController unit) =>
        (unit.SkeletonAnimation.Part(From)?.Tip ?? unit.Position2D) + Offset * new Vector2(unit.Movement.DirX, 1) * unit.Transform.LocalScale.X;
}

public enum HazardPlace
{
    Unit,

    /// <summary>The current position of the target.</summary>
    Target,

    /// <summary>Horizontally at the target, vertically at the unit.</summary>
    Level,

    /// <summary>The position of the target when the step began.</summary>
    Mark,
}
