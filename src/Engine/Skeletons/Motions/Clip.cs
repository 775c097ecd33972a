using System.Numerics;

namespace Eightfold.Engine;

/// <summary>An animation as one unit plays it, resolved into a cubic for every number between every two keys.</summary>
internal sealed class Clip(Channels channels, float[] keys, Vector4[] curves, ClipDelays delays)
{
    /// <summary>Two moments closer than this are one, in frames.</summary>
    public const float Grain = 1e-3f;

    /// <summary>In frames.</summary>
    public float Length { get; } = keys[^1];

    /// <summary>Made to go round: what lies before its start is its end.</summary>
    public bool Loops { get; init; }

    /// <summary>There is no ground: no steps, cloth and hands hang free.</summary>
    public bool Air { get; init; }

    /// <summary>World units a second at which its feet don't slide; 0 if that doesn't matter.</summary>
    public float Speed { get; init; }

    /// <summary>Frames in which a unit goes over into it.</summary>
    public float Mix { get; init; }

    /// <summary>What is below the ground isn't seen.</summary>
    public bool Buried { get; init; }

    /// <summary>The part that leaves the smear.</summary>
    public string Trail { get; init; } = "weapon";

    public ClipEvent[] Events { get; init; } = [];

    /// <summary>First and last frame of each smear.</summary>
    public Vector2[] Smears { get; init; } = [];

    /// <summary>The numbers it takes over while another animation plays below; null for all.</summary>
    public int[]? Over { get; init; }

    /// <summary>The pose at a frame.</summary>
    public void Sample(float frame, Span<float> pose)
    {
        Span<Vector4> powers = stackalloc Vector4[delays.Frames.Length];
        Span<int> rows = stackalloc int[delays.Frames.Length];
        for (var i = 0; i < rows.Length; i++) (rows[i], powers[i]) = Find(frame - delays.Frames[i]);
        for (var i = 0; i < pose.Length; i++)
        {
            var delay = delays.Of[i];
            pose[i] = Vector4.Dot(curves[rows[delay] + i], powers[delay]);
        }
    }

    public bool IsSmeared(float frame)
    {
        foreach (var smear in Smears)
            if (frame >= smear.X - Grain && frame <= smear.Y + Grain)
                return true;
        return false;
    }

    /// <summary>The row of curves for a frame, and the powers 0 to 3 of the way through it. The last row is the last key.</summary>
    private (int Row, Vector4 Powers) Find(float frame)
    {
        if (Loops && Length > 0)
        {
            frame %= Length;
            if (frame < 0) frame += Length;
        }
        else if (frame >= Length) return ((keys.Length - 1) * channels.Count, Vector4.UnitX);
        frame = Math.Max(frame, keys[0]);
        var key = 0;
        while (key < keys.Length - 2 && frame >= keys[key + 1]) key++;
        var u = (frame - keys[key]) / (keys[key + 1] - keys[key]);
        return (key * channels.Count, new Vector4(1, u, u * u, u * u * u));
    }
}

/// <summary>Numbers that are read equally late share one look-up.</summary>
/// <param name="Frames">All the delays there are.</param>
/// <param name="Of">Which of them each number has.</param>
internal sealed record ClipDelays(float[] Frames, byte[] Of);

internal readonly record struct ClipEvent(float Frame, string Name);
