using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Current pose of a skeleton, and its transform to the world.</summary>
internal sealed class SkeletonBody
{
    /// <summary>Maximum movement per frame, in units of the drawing. A longer one is a teleport and is ignored.</summary>
    private const float MaxMovement = 250;

    /// <summary>Length of the straight segments of a smear, in units of the drawing.</summary>
    private const float SmearSegmentLength = 30;

    /// <summary>Height below which a smear bends along the ground, in units of the drawing.</summary>
    private const float SmearBendHeight = 90;

    private readonly Skeleton _skeleton;
    private readonly PoseMixer _mixer;
    private readonly PoseSolver _solver;

    /// <summary>Solves the poses between the last frame and this one, for the smear.</summary>
    private readonly PoseSolver _pastSolver;

    private readonly float[] _pastPose;
    private Vector2 _position;
    private bool _hasPosition;
    private Vector2 _movement;
    private bool _isMirrored;

    /// <summary>Offset from the unit's position to its drawn position, which is interpolated between two fixed steps.</summary>
    private Vector2 _interpolationOffset;

    public SkeletonBody(Skeleton skeleton, SkeletonData data, SkeletonTracks tracks)
    {
        (_skeleton, Data) = (skeleton, data);
        _mixer = new PoseMixer(data, tracks);
        _solver = new PoseSolver(data.SolverRig);
        _pastSolver = new PoseSolver(data.SolverRig);
        _pastPose = new float[data.SolverRig.NumberCount];
        Parts = [.. data.Rig.Parts.Select((part, i) => new SkeletonPart(this, part, i))];
        Appearance = new SkeletonAppearance(skeleton, this);
        _solver.Solve(_mixer.Pose, isAirborne: false, default, 0);
    }

    public SkeletonData Data { get; }

    /// <summary>In the order of the drawing, back to front.</summary>
    public SkeletonPart[] Parts { get; }

    public SkeletonAppearance Appearance { get; }

    public MotionSmear Smear { get; } = new();

    /// <summary>Speed factor for animations that move over the ground, so that the feet don't slide.</summary>
    public float LocomotionSpeedFactor { get; private set; } = 1;

    /// <summary>Whether the parts of the figure below the ground are hidden.</summary>
    public bool HidesBelowGround => _mixer.MainClip is { HidesBelowGround: true };

    /// <summary>Transform from the unit's own space (units of the drawing, y down, the ground at 0) to the world.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            if (_skeleton.Transform is not UiTransform element)
                return Matrix3x2.CreateScale(Data.Scale, -Data.Scale) * _skeleton.Transform.ToWorld2D;
            var area = element.Area;
            var scale = area.Height / Data.Rig.FittedHeight;
            return new Matrix3x2(scale, 0, 0, -scale, area.Center.X, area.Min.Y) * element.ToWorld2D;
        }
    }

    /// <summary>Roll, turn and squash of the whole figure.</summary>
    public Matrix3x2 FigureTransform => _solver.FigureTransform;

    /// <summary>Transform from the space of the posed parts to the world.</summary>
    public Matrix3x2 PosedToWorld => _solver.FigureTransform * ToWorld;

    /// <summary>Offset from the unit's position to the one at which it's drawn.</summary>
    public Vector2 DrawnOffset => (_skeleton.Transform.DrawnPosition - _skeleton.Transform.Position).AsVector2();

    public ref readonly PartPose this[int part] => ref _solver.Parts[part];

    /// <summary>Returns the value of a pose channel that only some units have.</summary>
    public float GetChannel(string channel, float fallback) =>
        Data.MotionSet.Channels.IndexOf(channel) is >= 0 and var i ? _mixer.Pose[i] : fallback;

    public SkeletonPart? Part(string name)
    {
        foreach (var part in Parts)
            if (part.Name == name)
                return part;
        return null;
    }

    public void Reset()
    {
        _mixer.Reset();
        _solver.ResetCloth();
        _solver.Solve(_mixer.Pose, isAirborne: false, default, 0);
        Smear.Clear();
        // The unit may appear at another place than where it was last seen.
        _hasPosition = false;
    }

    /// <summary>Measures the unit's movement since the last frame, and adapts the speed of its steps.</summary>
    public void MeasureMovement(float frames)
    {
        var position = _skeleton.Transform.DrawnPosition.AsVector2();
        _interpolationOffset = position - _skeleton.Transform.Position.AsVector2();
        if (frames > 0)
        {
            _movement = _hasPosition ? ToUnitSpace(position - _position) / frames : default;
            if (_movement.LengthSquared() > MaxMovement * MaxMovement) _movement = default;
        }
        var isMirrored = _skeleton.Transform.ToWorld2D.GetDeterminant() < 0;
        if (_hasPosition && isMirrored != _isMirrored) _solver.Mirror();
        (_position, _hasPosition, _isMirrored) = (position, true, isMirrored);

        var animatedSpeed = (_mixer.MainClip?.GroundSpeed ?? 0) * Data.MotionSet.Rules.DrawingUnitsPerWorldUnit / 60 * Data.SolverRig.PoseScale;
        var speedFactor = animatedSpeed > 0 ? _movement.Length() / animatedSpeed : 1;
        // Units that run on the spot or against a wall keep the normal speed.
        speedFactor = speedFactor < 0.05f ? 1 : Math.Clamp(speedFactor, 0.4f, 2);
        LocomotionSpeedFactor += (speedFactor - LocomotionSpeedFactor) * 0.3f;
    }

    /// <param name="frames">Frames since the last call. 0 applies the current pose without blending.</param>
    public void Advance(float frames)
    {
        _mixer.Advance(frames);
        if (frames == 0) _mixer.FinishBlend();
        foreach (var part in Parts)
            if (part.Driver != null)
                ApplyDriver(part);
        _solver.Slope = _pastSolver.Slope = _skeleton.Slope;
        _solver.Solve(_mixer.Pose, _mixer.MainClip is { IsAirborne: true }, _movement, frames);
        if (frames <= 0) return;
        Smear.AgePoints(frames);
        if (_mixer.MainClip is { } main && main.IsSmeared(_mixer.MainFrame)) ExtendSmear(main, frames);
        else Smear.EndTrail();
    }

    /// <summary>Adds the blade's movement since the last frame to the smear. A longer movement adds more points.</summary>
    private void ExtendSmear(SkeletonClip clip, float frames)
    {
        if ((Part(clip.SmearPartName) ?? Part("handFront")) is not { } blade) return;
        var previousTip = PastBladePosition(blade, 1, clip.IsAirborne, frames);
        var currentTip = PastBladePosition(blade, 1, clip.IsAirborne, 0);
        var segments = Math.Clamp((int)(Vector2.Distance(previousTip, currentTip) * 1.3f / SmearSegmentLength), 2, 16);
        var toWorld = ToWorld;
        var worldMovement = Vector2.TransformNormal(_movement * frames, toWorld);
        // The smear covers the outer part of a weapon. Without a weapon, it begins on the forearm.
        var innerFraction = blade.Name.StartsWith("weapon") ? 0.35f : -0.8f;
        for (var i = 1; i <= segments; i++)
        {
            var fractionBack = 1 - (float)i / segments;
            var outer = PastBladePosition(blade, 1, clip.IsAirborne, frames * fractionBack);
            var inner = PastBladePosition(blade, innerFraction, clip.IsAirborne);
            var pastToWorld = toWorld * Matrix3x2.CreateTranslation(_interpolationOffset - worldMovement * fractionBack);
            Smear.Add(Vector2.Transform(outer, pastToWorld), Vector2.Transform(inner, pastToWorld), frames * fractionBack);
        }
    }

    /// <summary>Returns the position of a point on the blade some frames ago, in the unit's space. A fraction of 0 is the joint, 1 the tip.</summary>
    private Vector2 PastBladePosition(SkeletonPart blade, float fraction, bool isAirborne, float framesBack)
    {
        _mixer.SamplePast(framesBack, _pastPose);
        _pastSolver.Solve(_pastPose, isAirborne, default, 0);
        return PastBladePosition(blade, fraction, isAirborne);
    }

    private Vector2 PastBladePosition(SkeletonPart blade, float fraction, bool isAirborne)
    {
        var pose = _pastSolver.Parts[blade.Index];
        // Near the ground, weapons are foreshortened. The smear ignores that and bends along the ground instead.
        pose.Scale.Y = pose.Scale.X;
        var point = Vector2.Transform(pose.ToUnitSpace(blade.FarEnd * fraction), _pastSolver.FigureTransform);
        if (!isAirborne && -point.Y < SmearBendHeight) point.Y = -SmearBendHeight * MathF.Exp(-point.Y / SmearBendHeight - 1);
        return point;
    }

    private void ApplyDriver(SkeletonPart part)
    {
        Matrix3x2.Invert(PosedToWorld, out var toUnit);
        var toWorld = part.Driver!.ToWorld2D;
        // The driver is interpolated between two fixed steps, too, but it may move differently from the unit.
        toWorld.Translation = part.Driver.DrawnPosition.AsVector2() - DrawnOffset;
        var driver = toWorld * toUnit;
        // The driver's y axis points up, that of a drawing points down.
        _solver.OverridePart(part.Index, driver.Translation, Angles.FromDirection(new Vector2(-driver.M21, -driver.M22)));
    }

    /// <summary>Converts a movement in the world to the unit's space. Positive x is forwards, whichever way the unit faces.</summary>
    private Vector2 ToUnitSpace(Vector2 movement)
    {
        var m = ToWorld;
        var determinant = m.GetDeterminant();
        return determinant == 0 ? default : new Vector2(movement.X * m.M22 - movement.Y * m.M21, movement.Y * m.M11 - movement.X * m.M12) / determinant;
    }
}
