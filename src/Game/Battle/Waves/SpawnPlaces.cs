using System.Numerics;

namespace Eightfold;

/// <summary>
/// Where the enemies of an arena come from: rows of four places, so far apart that nobody stands in anybody. They are
/// numbered from 0 on, four for each <see cref="SpawnRow"/>.
/// </summary>
public static class SpawnPlaces
{
    public const int InRow = 4;

    /// <summary>Between two places of a row, and from a barrier to the first.</summary>
    private const float Gap = 1.3f, Aside = 1.6f;

    /// <summary>The hero has run that far when he meets the first of the near ones.</summary>
    private const float Near = 7.5f;

    /// <summary>Above the ground, where there are no ledges.</summary>
    private const float High = 5;

    public static Vector2[] Of(MapArena arena, MapPlan plan)
    {
        var places = new Vector2[Enum.GetValues<SpawnRow>().Length * InRow];
        for (var i = 0; i < InRow; i++)
        {
            Put(SpawnRow.Near, Stand(Math.Min(arena.Left + Near, arena.Middle) + i * Gap));
            Put(SpawnRow.Right, Stand(arena.Right - Aside - i * Gap));
            Put(SpawnRow.Left, Stand(arena.Left + Aside + i * Gap));
            Put(SpawnRow.Middle, Stand(arena.Throne ?? arena.Middle + Beside(i)));
            Put(SpawnRow.Up, arena.HighPlaces is { Count: > 0 } ledges
                ? Within(ledges[i % ledges.Count] + new Vector2(Beside(i / ledges.Count), 0))
                : Stand(arena.Middle + 2 * Beside(i)) + new Vector2(0, High));

            void Put(SpawnRow row, Vector2 place) => places[(int)row * InRow + i] = place;
        }
        return places;

        Vector2 Within(Vector2 place) => place with { X = Math.Clamp(place.X, arena.Left + Aside, arena.Right - Aside) };

        // Nobody begins in a hole.
        Vector2 Stand(float x)
        {
            x = Within(new Vector2(x, 0)).X;
            while (plan.IsHole(x) && MathF.Abs(x - arena.Middle) > Gap) x += MathF.Sign(arena.Middle - x) * Gap;
            return plan.OnGround(x);
        }
    }

    /// <summary>In the middle, to its right, to its left …</summary>
    private static float Beside(int number) => (number + 1) / 2 * (number % 2 == 0 ? -Gap : Gap);
}

/// <summary>Seen by a hero who comes from the left.</summary>
public enum SpawnRow
{
    Near,
    Right,

    /// <summary>Behind him.</summary>
    Left,
    Up,
    Middle,
}
