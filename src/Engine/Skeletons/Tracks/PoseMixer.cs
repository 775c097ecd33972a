namespace Eightfold.Engine;

/// <summary>
/// One pose out of all that plays: higher tracks over lower ones. When something came or went, the difference to the
/// last pose fades over a few frames, so that every change flows, also one in the middle of another.
/// </summary>
internal sealed class PoseMixer(SkeletonData data, Tracks tracks)
{
    private readonly Channels _channels = data.Motion.Channels;
    private readonly float[] _playing = [.. data.Ready];
    private readonly float[] _rest = new float[data.Ready.Length];
    private readonly float[] _upper = new float[data.Ready.Length];
    private float _age;
    private float _length;
    private bool _isFirst = true;

    public float[] Pose { get; } = [.. data.Ready];

    /// <summary>The animation that moves the whole body; null while the unit only stands.</summary>
    public Clip? Main { get; private set; }

    /// <summary>Where in it the unit is.</summary>
    public float MainFrame { get; private set; }

    /// <summary>Forgets the last pose: the next one is there at once.</summary>
    public void Reset()
    {
        data.Ready.CopyTo(_playing, 0);
        data.Ready.CopyTo(Pose, 0);
        _isFirst = true;
    }

    public void Advance(float frames)
    {
        Sample(0, _playing);
        if (tracks.HasChanged)
        {
            var mix = tracks.Mix ?? Main?.Mix ?? data.Motion.Rules.Mix;
            (tracks.HasChanged, tracks.Mix) = (false, null);
            (_age, _length) = (0, _isFirst ? 0 : mix);
            for (var i = 0; i < _rest.Length; i++)
                _rest[i] = _channels.IsAngle[i] ? Angles.Turn(_playing[i], Pose[i]) : Pose[i] - _playing[i];
        }
        _isFirst = false;
        _age += frames;
        Blend(_age, _playing, Pose);
    }

    /// <summary>Lets go of what is left of the last pose.</summary>
    public void Finish()
    {
        _length = 0;
        _playing.CopyTo(Pose, 0);
    }

    /// <summary>The pose a part of a frame ago.</summary>
    public void Look(float framesBack, Span<float> pose)
    {
        _playing.CopyTo(pose);
        Sample(framesBack, pose);
        Blend(Math.Max(0, _age - framesBack), pose, pose);
    }

    private void Blend(float age, ReadOnlySpan<float> playing, Span<float> pose)
    {
        if (age >= _length)
        {
            playing.CopyTo(pose);
            return;
        }
        var left = 1 - age / _length;
        left *= left * (3 - 2 * left);
        for (var i = 0; i < pose.Length; i++) pose[i] = playing[i] + _rest[i] * left;
        if (Main is not { Air: false, Speed: 0 }) return;
        // A foot that has to go elsewhere takes a step.
        foreach (var foot in data.Motion.Feet) pose[foot + 1] += MathF.Abs(_rest[foot]) * data.Motion.Rules.Step * 4 * left * (1 - left);
    }

    /// <summary>Leaves the pose as it is where nothing plays.</summary>
    private void Sample(float framesBack, Span<float> pose)
    {
        var lowest = Lowest();
        if (lowest < 0)
        {
            Main = null;
            return;
        }
        var main = tracks[lowest]!;
        (Main, MainFrame) = (main.Clip, main.At(0));
        Main!.Sample(main.At(framesBack), pose);
        for (var track = lowest + 1; track < Skeleton.TrackCount; track++)
        {
            if (tracks[track] is not { Clip.Over: { } over } entry) continue;
            entry.Clip.Sample(entry.At(framesBack), _upper);
            foreach (var number in over) pose[number] = _upper[number];
        }
    }

    /// <summary>The highest track that moves the whole body; without one, the lowest that moves part of it.</summary>
    private int Lowest()
    {
        var lowest = -1;
        for (var track = Skeleton.TrackCount - 1; track >= 0; track--)
        {
            if (tracks[track] is not { Clip: { } clip }) continue;
            lowest = track;
            if (clip.Over is null) return track;
        }
        return lowest;
    }
}
