using System.Numerics;

namespace Eightfold;

/// <summary>Finds walls and ground around a unit.</summary>
internal static class Terrain
{
    /// <summary>Walls are searched at this height, above ledges and steps, and up to <see cref="MaxWallDistance"/>.</summary>
    private const float WallCheckHeight = 4, MaxWallDistance = 60;

    /// <summary>
    /// Returns the left and right end of the area in which a unit fights: the nearest walls or barriers, or else the
    /// bounds that the camera's view never leaves.
    /// </summary>
    public static (float Left, float Right) FindWalls(BaseCharacterController unit)
    {
        var origin = unit.Position2D + new Vector2(0, WallCheckHeight);
        return (Find(-1), Find(1));

        float Find(int side)
        {
            if (World.Collisions.Raycast(origin, new Vector2(side, 0), MaxWallDistance, out var wall, GameManager.LayerGroundMask, includeTriggers: false))
                return wall.Point.X;
            var view = World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>().OrNull() is { } rig ? (rig.Left, rig.Right) : default;
            return (side < 0 ? view.Left : view.Right) ?? origin.X + side * MaxWallDistance;
        }
    }

    /// <summary>Returns the position at a distance ahead of a unit, but in front of any wall.</summary>
    public static Vector2 PositionAhead(BaseCharacterController unit, float distance)
    {
        var (left, right) = FindWalls(unit);
        return unit.Position2D with { X = Math.Clamp(unit.Position2D.X + distance * unit.Movement.FacingDirection, left + 1, right - 1) };
    }

    /// <summary>Returns the x position behind a unit, or in front of it if the position behind is outside the given limits.</summary>
    public static float PositionBehind(BaseCharacterController unit, float distance, float left, float right)
    {
        var behind = unit.Position2D.X - distance * unit.Movement.FacingDirection;
        return behind > left && behind < right ? behind : Math.Max(left, Math.Min(unit.Position2D.X + distance * unit.Movement.FacingDirection, right));
    }

    /// <summary>Finds the ground below a position.</summary>
    /// <param name="maxDistance">Maximum distance to the ground.</param>
    /// <param name="includePlatforms">Whether platforms count as ground.</param>
    public static bool FindGround(Vector2 position, out Hit ground, float maxDistance = 10, bool includePlatforms = true) =>
        World.Collisions.Raycast(position, -Vector2.UnitY, maxDistance, out ground,
            includePlatforms ? GameManager.LayerGroundPlatformMask : GameManager.LayerGroundMask, includeTriggers: false);

    /// <summary>Returns the rotation of an object that lies on the ground.</summary>
    public static Quaternion RotationOn(Hit ground) =>
        Rotations.FromEuler(0, 0, float.RadiansToDegrees(MathF.Atan2(-ground.Normal.X, ground.Normal.Y)));
}
