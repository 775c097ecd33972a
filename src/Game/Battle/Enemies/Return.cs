using System.Numerics;

namespace Eightfold;

/// <summary>Moves a vanished unit to another position, facing its target.</summary>
public sealed class Return : Cue
{
    /// <summary>Minimum distance from a wall.</summary>
    private const float Gap = 0.5f;

    public ReturnPlace To { get; set; }

    /// <summary>Distance from the previous position, the target or the wall, depending on <see cref="To"/>.</summary>
    public float Distance { get; set; } = 5;

    /// <summary>Free distance that the unit needs behind it to move away from its target. It grows with the size of elites.</summary>
    public float Room { get; set; } = 9;

    protected internal override void Do(StrikePlayer strike)
    {
        var unit = strike.Unit;
        var (left, right) = Terrain.Walls(unit);
        var (place, half) = (unit.Position2D, unit.LinksHelper.MyCollider2D.Size.X * unit.Transform.LocalScale.X / 2);
        place.X = To switch
        {
            ReturnPlace.Middle => (left + right) / 2,
            ReturnPlace.FarWall => place.X > (left + right) / 2 ? left + Distance : right - Distance,
            ReturnPlace.Before when strike.Aim.OrNull() is { } foe => foe.Position2D.X + Distance * foe.Movement.DirX,
            ReturnPlace.Behind when strike.Aim.OrNull() is { } foe => Terrain.Behind(foe, Distance, left + half, right - half),
            _ => Away(unit, strike.Aim),
        };
        place.X = Math.Max(left + half, Math.Min(place.X, right - half));
        if (Terrain.FindGround(place + Vector2.UnitY, out var ground))
            place = ground.Point + new Vector2(0, UnitMovement.Gap);
        unit.SetPosition(new Vector3(place, 0));
        if (strike.Aim.OrNull() is { } aim) unit.SetPlayerFlip(aim.Position2D.X < place.X);
    }

    private float Away(BaseCharacterController unit, BaseCharacterController? foe)
    {
        var away = foe.OrNull()?.Position2D.X > unit.Position2D.X ? -1 : 1;
        var (behind, past) = (Free(unit, away), Free(unit, -away));
        return unit.Position2D.X + (behind < RoomFor(unit) && past > behind ? -away * Math.Min(Distance, past) : away * Math.Min(Distance, behind));
    }

    private float RoomFor(BaseCharacterController unit) => Room * unit.Transform.LocalScale.X;

    /// <summary>Returns the free distance to one side.</summary>
    private float Free(BaseCharacterController unit, int side) =>
        World.Collisions.Raycast(unit.Middle, new Vector2(side, 0), Math.Max(RoomFor(unit), Distance) + Gap, out var wall,
            GameManager.LayerGroundMask, triggers: false)
            ? Math.Max(0, wall.Distance - Gap) : float.PositiveInfinity;
}

public enum ReturnPlace
{
    /// <summary>Further away from the target, or past it if a wall is too close.</summary>
    Away,

    /// <summary>The centre of the arena.</summary>
    Middle,

    /// <summary>Near the wall on the other side of the arena.</summary>
    FarWall,

    /// <summary>In front of the target, as far as walls allow.</summary>
    Before,

    /// <summary>Behind the target's back.</summary>
    Behind,
}
