using System.Numerics;

namespace Eightfold;

/// <summary>Moves a unit that has jumped out of view to the ground below its target, where it will land.</summary>
public sealed class ComeDown : Cue
{
    /// <summary>Minimum distance from a wall.</summary>
    public float Room { get; set; }

    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Aim.OrNull() is not { State.IsDead: false } aim) return;
        var (place, (left, right)) = (aim.Position2D, Terrain.Walls(strike.Unit));
        if (right - left > 2 * Room) place.X = Math.Clamp(place.X, left + Room, right - Room);
        if (Terrain.FindGround(place + Vector2.UnitY, out var ground, platforms: false))
            place = ground.Point + new Vector2(0, UnitMovement.Gap);
        strike.Unit.SetPosition(new Vector3(place, 0));
    }
}
