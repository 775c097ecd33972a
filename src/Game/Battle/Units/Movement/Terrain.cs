using System.Numerics;

namespace Eightfold;

/// <summary>Finds walls and ground around a unit.</summary>
internal static class Terrain
{
    /// <summary>Height at which walls are looked for, above ledges and steps, and the maximum distance.</summary>
    private const float Eyes = 4, Sight = 60;

    /// <summary>
    /// Returns the left and right end of the area in which a unit fights: the nearest walls or barriers, or else the
    /// screen's edges.
    /// </summary>
    public static (float Left, float Right) Walls(BaseCharacterController unit)
    {
        var eyes = unit.Position2D + new Vector2(0, Eyes);
        return (Find(-1), Find(1));

        float Find(int side)
        {
            if (World.Collisions.Raycast(eyes, new Vector2(side, 0), Sight, out var wall, GameManager.LayerGroundMask, triggers: false)) return wall.Point.X;
            var picture = World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>().OrNull() is { } rig ? (rig.Left, rig.Right) : default;
            return (side < 0 ? picture.Left : picture.Right) ?? eyes.X + side * Sight;
        }
    }

    /// <summary>Returns the position at a distance ahead of a unit, but in front of any wall.</summary>
    public static Vector2 Ahead(BaseCharacterController unit, float distance)
    {
        var (left, right) = Walls(unit);
        return unit.Position2D with { X = Math.Clamp(unit.Position2D.X + distance * unit.Movement.DirX, left + 1, right - 1) };
    }

    /// <summary>Returns the x position behind a unit, or in front of it if the position behind is outside the given limits.</summary>
    public static float Behind(BaseCharacterController unit, float distance, float left, float right)
    {
        var back = unit.Position2D.X - distance * unit.Movement.DirX;
        return back > left && back < right ? back : Math.Max(left, Math.Min(unit.Position2D.X + distance * unit.Movement.DirX, right));
    }

    /// <summary>Finds the ground below a position.</summary>
    /// <param name="deep">Maximum distance to the ground.</param>
    /// <param name="platforms">Whether platforms count as ground.</param>
    public static bool FindGround(Vector2 place, out Hit ground, float deep = 10, bool platforms = true) =>
        World.Collisions.Raycast(place, -Vector2.UnitY, deep, out ground,
            platforms ? GameManager.LayerCheckGroundAndPlatform : GameManager.LayerGroundMask, triggers: false);
}
