namespace Eightfold.Engine;

/// <summary>
/// Combines all playing animations into one pose; higher tracks override lower ones. When the animations change, the
/// difference from the last pose fades out over a few frames. This keeps every transition smooth, even one that
/// interrupts another.
/// </summary>
internal sealed class PoseMixer(SkeletonData data, SkeletonTracks tracks)
{
    private readonly Channels _channels = data.MotionSet.Channels;
    private readonly float[] _targetPose = [.. data.RestPose];
    private readonly float[] _difference = new float[data.RestPose.Length];
    private readonly float[] _upperPose = new float[data.RestPose.Length];
    private float _blendAge;
    private float _blendFrames;
    private bool _isFirstPose = true;

    public float[] Pose { get; } = [.. data.RestPose];

    /// <summary>
    /// Lowest animation that is visible, usually one of the whole body. Higher tracks override parts of it. Null if
    /// none is playing.
    /// </summary>
    public SkeletonClip? MainClip { get; private set; }

    /// <summary>Current frame of the main animation.</summary>
    public float MainFrame { get; private set; }

    /// <summary>Resets the pose. The next one is applied without blending.</summary>
    public void Reset()
    {
        data.RestPose.CopyTo(_targetPose, 0);
        data.RestPose.CopyTo(Pose, 0);
        _isFirstPose = true;
    }

    public void Advance(float frames)
    {
        Sample(0, _targetPose);
        if (tracks.NeedsBlend)
        {
            var blendFrames = tracks.BlendFrames ?? MainClip?.BlendFrames ?? data.MotionSet.Rules.BlendFrames;
            (tracks.NeedsBlend, tracks.BlendFrames) = (false, null);
            (_blendAge, _blendFrames) = (0, _isFirstPose ? 0 : blendFrames);
            for (var i = 0; i < _difference.Length; i++)
                _difference[i] = _channels.IsAngle[i] ? Angles.ShortestRotation(_targetPose[i], Pose[i]) : Pose[i] - _targetPose[i];
        }
        _isFirstPose = false;
        _blendAge += frames;
        Blend(_blendAge, _targetPose, Pose);
    }

    /// <summary>Ends the current blend immediately.</summary>
    public void FinishBlend()
    {
        _blendFrames = 0;
        _targetPose.CopyTo(Pose, 0);
    }

    /// <summary>Calculates the pose some frames ago; fractions of a frame are possible.</summary>
    public void SamplePast(float framesBack, Span<float> pose)
    {
        _targetPose.CopyTo(pose);
        Sample(framesBack, pose);
        Blend(Math.Max(0, _blendAge - framesBack), pose, pose);
    }

    private void Blend(float age, ReadOnlySpan<float> target, Span<float> pose)
    {
        if (age >= _blendFrames)
        {
            target.CopyTo(pose);
            return;
        }
        var remaining = 1 - age / _blendFrames;
        remaining *= remaining * (3 - 2 * remaining);
        for (var i = 0; i < pose.Length; i++) pose[i] = target[i] + _difference[i] * remaining;
        if (MainClip is not { IsAirborne: false, GroundSpeed: 0 }) return;
        // A foot that changes its position takes a step.
        foreach (var foot in data.MotionSet.FootIndices) pose[foot
            + 1] += MathF.Abs(_difference[foot]) * data.MotionSet.Rules.RelativeStepHeight * 4 * remaining * (1 - remaining);
    }

    /// <summary>Samples all tracks. Without any animation, the pose is unchanged.</summary>
    private void Sample(float framesBack, Span<float> pose)
    {
        var baseTrack = FindBaseTrack();
        if (baseTrack < 0)
        {
            MainClip = null;
            return;
        }
        var main = tracks[baseTrack]!;
        (MainClip, MainFrame) = (main.Clip, main.FrameAt(0));
        MainClip!.Sample(main.FrameAt(framesBack), pose);
        for (var track = baseTrack + 1; track < Skeleton.TrackCount; track++)
        {
            if (tracks[track] is not { Clip.OverriddenIndices: { } overriddenIndices } entry) continue;
            entry.Clip.Sample(entry.FrameAt(framesBack), _upperPose);
            foreach (var poseIndex in overriddenIndices) pose[poseIndex] = _upperPose[poseIndex];
        }
    }

    /// <summary>Returns the highest track that animates the whole body. If there is none, the lowest track that animates some parts, or −1.</summary>
    private int FindBaseTrack()
    {
        var baseTrack = -1;
        for (var track = Skeleton.TrackCount - 1; track >= 0; track--)
        {
            if (tracks[track] is not { Clip: { } clip }) continue;
            baseTrack = track;
            if (clip.OverriddenIndices is null) return track;
        }
        return baseTrack;
    }
}
