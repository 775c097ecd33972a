using System.Numerics;

namespace Eightfold;

/// <summary>
/// Spawn positions of an arena: four for each <see cref="SpawnRow"/>, numbered from 0 in the order of the rows. They
/// are far enough apart that enemies don't overlap.
/// </summary>
public static class SpawnPositions
{
    public const int PositionsPerRow = 4;

    /// <summary>Distance between two positions of a row, and between the edge of the arena and the first position.</summary>
    private const float Spacing = 1.3f, BarrierMargin = 1.6f;

    /// <summary>Distance from the left edge of the arena to the first position of <see cref="SpawnRow.Near"/>.</summary>
    private const float NearDistance = 7.5f;

    /// <summary>Height of the upper positions in arenas without ledges.</summary>
    private const float UpperHeight = 5;

    public static Vector2[] Of(MapArena arena, MapLayout layout)
    {
        var positions = new Vector2[Enum.GetValues<SpawnRow>().Length * PositionsPerRow];
        for (var i = 0; i < PositionsPerRow; i++)
        {
            SetPosition(SpawnRow.Near, AvoidHoles(Math.Min(arena.Left + NearDistance, arena.Middle) + i * Spacing));
            SetPosition(SpawnRow.Right, AvoidHoles(arena.Right - BarrierMargin - i * Spacing));
            SetPosition(SpawnRow.Left, AvoidHoles(arena.Left + BarrierMargin + i * Spacing));
            SetPosition(SpawnRow.Middle, AvoidHoles(arena.BossX ?? arena.Middle + CenterOffset(i)));
            SetPosition(SpawnRow.Up, arena.UpperPositions is { Count: > 0 } ledges
                ? ClampToArena(ledges[i % ledges.Count] + new Vector2(CenterOffset(i / ledges.Count), 0))
                : AvoidHoles(arena.Middle + 2 * CenterOffset(i)) + new Vector2(0, UpperHeight));

            void SetPosition(SpawnRow row, Vector2 position) => positions[(int)row * PositionsPerRow + i] = position;
        }
        return positions;

        Vector2 ClampToArena(Vector2 position) => position with { X = Math.Clamp(position.X, arena.Left + BarrierMargin, arena.Right - BarrierMargin) };

        // Returns the ground at x. If there is a hole, returns the ground beside it, in the direction of the arena's centre.
        Vector2 AvoidHoles(float x)
        {
            x = ClampToArena(new Vector2(x, 0)).X;
            while (layout.IsHole(x) && MathF.Abs(x - arena.Middle) > Spacing) x += MathF.Sign(arena.Middle - x) * Spacing;
            return layout.GroundAt(x);
        }
    }

    /// <summary>Returns the offset of a position from the centre: 0, then alternately right and left.</summary>
    private static float CenterOffset(int index) => (index + 1) / 2 * (index % 2 == 0 ? -Spacing : Spacing);
}

/// <summary>Rows of spawn positions, as seen by a hero who comes from the left.</summary>
public enum SpawnRow
{
    Near,
    Right,

    /// <summary>Behind the hero.</summary>
    Left,
    Up,
    Middle,
}
