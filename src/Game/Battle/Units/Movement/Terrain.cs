using System.Numerics;

namespace Eightfold;

/// <summary>What lies around those who fight.</summary>
internal static class Terrain
{
    /// <summary>Where walls are looked for: ledges and steps are lower.</summary>
    private const float Eyes = 4, Sight = 60;

    /// <summary>Between what a unit fights: solid walls and barriers, or else what the camera shows.</summary>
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

    /// <summary>So far ahead of a unit, or just before the wall there.</summary>
    public static Vector2 Ahead(BaseCharacterController unit, float distance)
    {
        var (left, right) = Walls(unit);
        return unit.Position2D with { X = Math.Clamp(unit.Position2D.X + distance * unit.Movement.DirX, left + 1, right - 1) };
    }

    /// <summary>At somebody's back, or before him where that is beyond the ends.</summary>
    public static float Behind(BaseCharacterController unit, float distance, float left, float right)
    {
        var back = unit.Position2D.X - distance * unit.Movement.DirX;
        return back > left && back < right ? back : Math.Max(left, Math.Min(unit.Position2D.X + distance * unit.Movement.DirX, right));
    }

    /// <summary>What one comes down on from a place.</summary>
    /// <param name="deep">Nobody looks further down.</param>
    /// <param name="platforms">Otherwise only solid ground counts.</param>
    public static bool FindGround(Vector2 place, out Hit ground, float deep = 10, bool platforms = true) =>
        World.Collisions.Raycast(place, -Vector2.UnitY, deep, out ground,
            platforms ? GameManager.LayerCheckGroundAndPlatform : GameManager.LayerGroundMask, triggers: false);
}
