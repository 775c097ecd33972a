using System.Numerics;

namespace Eightfold;

/// <summary>Something that is put into the scene and hurts there by itself: a spike out of the ground, a flame, a pool.</summary>
public sealed class Hazard : Cue
{
    /// <summary>How far below somebody ground is looked for.</summary>
    private const float Deep = 30;

    /// <summary>What it holds.</summary>
    private readonly List<Lent> _held = [];

    public string Effect { get; set; } = "";

    public HazardPlace At { get; set; }

    /// <summary>The part of the unit's figure at whose tip it is.</summary>
    public string From { get; set; } = "";

    /// <summary>Seen from there, the way the unit looks; beside its target, the way that one does.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>How far ahead it is when there is nobody for it.</summary>
    public float Ahead { get; set; }

    /// <summary>It lies on the ground below.</summary>
    public bool IsGrounded { get; set; }

    /// <summary>It goes where the unit goes, and ends with the step.</summary>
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

    /// <summary>Where the mouth goes the flame goes.</summary>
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

    /// <summary>Where the one is whom the strike is for.</summary>
    Target,

    /// <summary>Above or below him, as high as the unit is.</summary>
    Level,

    /// <summary>Where he was when it began.</summary>
    Mark,
}
