using System.Numerics;

namespace Eightfold;

/// <summary>
/// Spawn positions of an arena: four for each <see cref="SpawnRow"/>, numbered in this order from 0. They are far
/// enough apart that enemies don't overlap.
/// </summary>
public static class SpawnPlaces
{
    public const int InRow = 4;

    /// <summary>Distance between two positions of a row, and from a barrier to the first.</summary>
    private const float Gap = 1.3f, Aside = 1.6f;

    /// <summary>Distance from the left edge of the arena to the first near position.</summary>
    private const float Near = 7.5f;

    /// <summary>Height of the upper positions in arenas without ledges.</summary>
    private const float High = 5;

    public static Vector2[] Of(MapArena arena, MapPlan plan)
    {
        var places = new Vector2[Enum.GetValues<SpawnRow>().Length * InRow];
        for (var i = 0; i < InRow; i++)
        {
            SetPosition(SpawnRow.Near, AvoidHoles(Math.Min(arena.Left + Near, arena.Middle) + i * Gap));
            SetPosition(SpawnRow.Right, AvoidHoles(arena.Right - Aside - i * Gap));
            SetPosition(SpawnRow.Left, AvoidHoles(arena.Left + Aside + i * Gap));
            SetPosition(SpawnRow.Middle, AvoidHoles(arena.Throne ?? arena.Middle + Beside(i)));
            SetPosition(SpawnRow.Up, arena.HighPlaces is { Count: > 0 } ledges
                ? ClampToArena(ledges[i % ledges.Count] + new Vector2(Beside(i / ledges.Count), 0))
                : AvoidHoles(arena.Middle + 2 * Beside(i)) + new Vector2(0, High));

            void SetPosition(SpawnRow row, Vector2 place) => places[(int)row * InRow + i] = place;
        }
        return places;

        Vector2 ClampToArena(Vector2 place) => place with { X = Math.Clamp(place.X, arena.Left + Aside, arena.Right - Aside) };

        // Moves positions over a hole towards the centre.
        Vector2 AvoidHoles(float x)
        {
            x = ClampToArena(new Vector2(x, 0)).X;
            while (plan.IsHole(x) && MathF.Abs(x - arena.Middle) > Gap) x += MathF.Sign(arena.Middle - x) * Gap;
            return plan.OnGround(x);
        }
    }

    /// <summary>Returns the offset of a position from the centre: 0, then alternately right and left.</summary>
    private static float Beside(int number) => (number + 1) / 2 * (number % 2 == 0 ? -Gap : Gap);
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
