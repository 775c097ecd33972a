using System.Numerics;

namespace Eightfold.Engine;

/// <summary>An animation of one unit. Each number of its pose has one cubic curve between every two keys.</summary>
internal sealed class SkeletonClip(Channels channels, float[] keyFrames, Vector4[] curves, ClipDelays delays)
{
    /// <summary>Tolerance for comparing times, in frames.</summary>
    public const float Tolerance = 1e-3f;

    /// <summary>Length in frames.</summary>
    public float LengthFrames { get; } = keyFrames[^1];

    /// <summary>Whether the animation loops. Times before its start then wrap around to the end.</summary>
    public bool Loops { get; init; }

    /// <summary>Whether the unit is in the air: the feet take no steps, cloth and hands hang freely.</summary>
    public bool IsAirborne { get; init; }

    /// <summary>Speed of movement at which the feet don't slide, in world units per second; 0 if the animation doesn't depend on the speed.</summary>
    public float GroundSpeed { get; init; }

    /// <summary>Duration of the blend into this clip, in frames.</summary>
    public float BlendFrames { get; init; }

    /// <summary>Whether everything below the ground is hidden.</summary>
    public bool HidesBelowGround { get; init; }

    /// <summary>Name of the part that leaves the motion smear.</summary>
    public string SmearPartName { get; init; } = "weapon";

    public ClipEvent[] Events { get; init; } = [];

    /// <summary>First and last frame of each smear.</summary>
    public Vector2[] Smears { get; init; } = [];

    /// <summary>Indices of the pose's numbers that this animation overrides when it plays above another one; null for all.</summary>
    public int[]? OverriddenIndices { get; init; }

    /// <summary>Calculates the pose at a frame.</summary>
    public void Sample(float frame, Span<float> pose)
    {
        Span<Vector4> powers = stackalloc Vector4[delays.Frames.Length];
        Span<int> rows = stackalloc int[delays.Frames.Length];
        for (var i = 0; i < rows.Length; i++) (rows[i], powers[i]) = FindRow(frame - delays.Frames[i]);
        for (var i = 0; i < pose.Length; i++)
        {
            var delay = delays.DelayIndices[i];
            pose[i] = Vector4.Dot(curves[rows[delay] + i], powers[delay]);
        }
    }

    public bool IsSmeared(float frame)
    {
        foreach (var smear in Smears)
            if (frame >= smear.X - Tolerance && frame <= smear.Y + Tolerance)
                return true;
        return false;
    }

    /// <summary>
    /// Finds the row of curves for a frame, as the index of its first curve, and the powers 0 to 3 of the progress
    /// through it. The last row holds the last key's constant values.
    /// </summary>
    private (int Row, Vector4 Powers) FindRow(float frame)
    {
        if (Loops && LengthFrames > 0)
        {
            frame %= LengthFrames;
            if (frame < 0) frame += LengthFrames;
        }
        else if (frame >= LengthFrames) return ((keyFrames.Length - 1) * channels.NumberCount, Vector4.UnitX);
        frame = Math.Max(frame, keyFrames[0]);
        var keyIndex = 0;
        while (keyIndex < keyFrames.Length - 2 && frame >= keyFrames[keyIndex + 1]) keyIndex++;
        var progress = (frame - keyFrames[keyIndex]) / (keyFrames[keyIndex + 1] - keyFrames[keyIndex]);
        return (keyIndex * channels.NumberCount, new Vector4(1, progress, progress * progress, progress * progress * progress));
    }
}

/// <summary>Delay of each number of a pose. Numbers with the same delay share one lookup.</summary>
/// <param name="Frames">All distinct delays, in frames.</param>
/// <param name="DelayIndices">Index of the delay for each number.</param>
internal sealed record ClipDelays(float[] Frames, byte[] DelayIndices);

internal readonly record struct ClipEvent(float Frame, string Name);
