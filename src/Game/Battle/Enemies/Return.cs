using System.Numerics;

namespace Eightfold;

/// <summary>Who had vanished stands elsewhere, and looks at its foe.</summary>
public sealed class Return : Cue
{
    /// <summary>How far below a place ground is looked for.</summary>
    private const float Deep = 10;

    /// <summary>Where its walls are looked for: ledges and steps are lower.</summary>
    private const float Eyes = 4, Sight = 60;

    public ReturnPlace To { get; set; }

    /// <summary>From where it was, from its foe or from the wall.</summary>
    public float Distance { get; set; } = 5;

    /// <summary>So much has to be free behind it to go away from its foe.</summary>
    public float Room { get; set; } = 9;

    protected internal override void Do(StrikePlayer strike)
    {
        var unit = strike.Unit;
        var (left, right) = Walls(unit);
        var (place, half) = (unit.Position2D, unit.LinksHelper.MyCollider2D.Size.X * unit.Transform.LocalScale.X / 2);
        place.X = To switch
        {
            ReturnPlace.Middle => (left + right) / 2,
            ReturnPlace.FarWall => place.X > (left + right) / 2 ? left + Distance : right - Distance,
            ReturnPlace.Behind when strike.Aim.OrNull() is { } foe => Behind(foe, Distance, left + half, right - half),
            _ => Away(unit, strike.Aim),
        };
        place.X = Math.Max(left + half, Math.Min(place.X, right - half));
        if (World.Collisions.Ray(place + Vector2.UnitY, -Vector2.UnitY, Deep, out var ground, GameManager.LayerCheckGroundAndPlatform, triggers: false))
            place = ground.Point + new Vector2(0, UnitMovement.Gap);
        unit.SetPosition(new Vector3(place, 0));
        if (strike.Aim.OrNull() is { } aim) unit.SetPlayerFlip(aim.Position2D.X < place.X);
    }

    /// <summary>Between what it fights: solid walls and barriers, or else what the camera shows.</summary>
    internal static (float Left, float Right) Walls(BaseCharacterController unit)
    {
        var (eyes, rig) = (unit.Position2D + new Vector2(0, Eyes), World.Scenes.Find<CameraRig>());
        return (Find(-1, rig.OrNull()?.Left), Find(1, rig.OrNull()?.Right));

        float Find(int side, float? edge) =>
            World.Collisions.Ray(eyes, new Vector2(side, 0), Sight, out var wall, GameManager.LayerGroundMask, triggers: false) ? wall.Point.X : edge ?? eyes.X + side * Sight;
    }

    /// <summary>At his back, or before him where that is beyond the ends.</summary>
    internal static float Behind(BaseCharacterController foe, float distance, float left, float right)
    {
        var back = foe.Position2D.X - distance * foe.Movement.DirX;
        return back > left && back < right ? back : Math.Max(left, Math.Min(foe.Position2D.X + distance * foe.Movement.DirX, right));
    }

    private float Away(BaseCharacterController unit, BaseCharacterController? foe)
    {
        var away = foe.OrNull()?.Position2D.X > unit.Position2D.X ? -1 : 1;
        if (IsWall(unit, away * Room)) away = -away;
        return unit.Position2D.X + (IsWall(unit, away * Distance) ? 0 : away * Distance);
    }

    private static bool IsWall(BaseCharacterController unit, float way) =>
        World.Collisions.Ray(unit.Middle, new Vector2(way, 0), MathF.Abs(way), out _, GameManager.LayerGroundMask, triggers: false);
}

public enum ReturnPlace
{
    /// <summary>Further from its foe, or past him where a wall is too near.</summary>
    Away,

    /// <summary>The middle of where they fight.</summary>
    Middle,

    /// <summary>The other side of it.</summary>
    FarWall,

    /// <summary>At its foe's back.</summary>
    Behind,
}
