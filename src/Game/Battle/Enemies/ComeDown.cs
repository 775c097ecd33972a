using System.Numerics;

namespace Eightfold;

/// <summary>Who has leapt out of the picture comes down where the one stands whom the strike is for.</summary>
public sealed class ComeDown : Cue
{
    private const float Deep = 10;

    /// <summary>He needs so much to a wall.</summary>
    public float Room { get; set; }

    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Aim.OrNull() is not { State.IsDead: false } aim) return;
        var (place, (left, right)) = (aim.Position2D, Return.Walls(strike.Unit));
        if (right - left > 2 * Room) place.X = Math.Clamp(place.X, left + Room, right - Room);
        if (World.Collisions.Ray(place + Vector2.UnitY, -Vector2.UnitY, Deep, out var ground, GameManager.LayerGroundMask, triggers: false))
            place = ground.Point + new Vector2(0, UnitMovement.Gap);
        strike.Unit.SetPosition(new Vector3(place, 0));
    }
}
