using System.Numerics;
using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>
/// Solves the poses of a unit: converts the numbers of a pose to the position of every part, in the unit's own space
/// (units of the drawing, y down, the ground at 0). Only cloth keeps a state between frames.
/// </summary>
internal sealed class PoseSolver(SolverRig rig)
{
    /// <summary>Distance by which the hips are lowered on a slope of 45 degrees, so that the lower foot reaches the ground.</summary>
    private const float HipDropOnSlope = 60;

    /// <summary>Height above which a foot no longer aligns with the slope of the ground.</summary>
    private const float MaxAlignedHeight = 60;

    private readonly ClothState[] _cloth = new ClothState[rig.ClothLinks.Length];
    private readonly float[] _pose = new float[rig.NumberCount];

    /// <summary>Overridden position and angle of each part, for the next call of <see cref="Solve"/>; null for none.</summary>
    private Vector3?[]? _overrides;

    private float _breezeTime;

    /// <summary>Slope for the feet of units with two legs, and for the whole body of others. One of them is always 0.</summary>
    private (float Feet, float Body) _slope;

    /// <summary>In drawing order.</summary>
    public PartPose[] Parts { get; } = new PartPose[rig.Joints.Length];

    /// <summary>Roll, turn and squash of the whole figure.</summary>
    public Matrix3x2 FigureTransform { get; private set; } = Matrix3x2.Identity;

    /// <summary>Slope of the ground, as rise per unit forwards.</summary>
    public float Slope { get; set; }

    /// <summary>Must be called when the figure has turned around. Cloth keeps its position in the world and then swings to the other side.</summary>
    public void Mirror()
    {
        foreach (ref var cloth in _cloth.AsSpan()) cloth.Mirror();
    }

    /// <summary>Resets the cloth, which hangs at rest in the next frame.</summary>
    public void ResetCloth()
    {
        Array.Clear(_cloth);
        _breezeTime = 0;
    }

    /// <summary>Overrides the position and angle of a part for one frame.</summary>
    public void OverridePart(int part, Vector2 position, float angle)
    {
        _overrides ??= new Vector3?[Parts.Length];
        _overrides[part] = new Vector3(position, angle);
    }

    /// <param name="isAirborne">Whether the unit is in the air.</param>
    /// <param name="movement">Movement of the unit per frame, in units of the drawing. Cloth lags behind it.</param>
    /// <param name="frames">Frames since the last call; 0 keeps the state of the cloth.</param>
    public void Solve(ReadOnlySpan<float> pose, bool isAirborne, Vector2 movement, float frames)
    {
        pose.CopyTo(_pose);
        _slope = isAirborne ? default : rig.Legs.Length == 2 ? (Slope, 0) : (0, Slope);
        var breezeStrength = Math.Min(1, movement.Length() / 25);
        _breezeTime += frames * (1 + 4 * breezeStrength);
        foreach (var i in rig.SolvingOrder)
        {
            ref readonly var joint = ref rig.Joints[i];
            if (joint.Rule == JointRule.Dependent) continue;
            ref var part = ref Parts[i];
            PositionAtParent(joint, ref part);
            switch (joint.Rule)
            {
                case JointRule.Leg:
                    SolveLeg(rig.Legs[joint.LimbIndex], ref part);
                    continue;
                case JointRule.Cloth:
                    SolveCloth(joint, ref part, isAirborne, movement, breezeStrength, frames);
                    continue;
                case JointRule.SnakeBody:
                    rig.SnakeBody!.Solve(Parts, _pose);
                    continue;
                case JointRule.Arm when !isAirborne:
                    SolveArm(rig.Arms[joint.LimbIndex], part.Position.Y);
                    break;
            }
            part.SetAngle(CalculateAngle(joint));
            part.Scale = joint.ScaleIndex < 0 ? Vector2.One : new Vector2(_pose[joint.ScaleIndex]);
            if (joint.Tip != default && !isAirborne) ShortenWeapon(joint.Tip, ref part);
            if (_overrides?[i] is { } overridden) part.Set(new Vector2(overridden.X, overridden.Y), overridden.Z, part.Scale);
        }
        if (_overrides is not null) Array.Clear(_overrides);
        FigureTransform = CalculateFigureTransform();
    }

    /// <summary>Places a part relative to its parent.</summary>
    private void PositionAtParent(in Joint joint, ref PartPose part)
    {
        if (joint.ParentIndex < 0)
        {
            part.Position = rig.RootRestPosition + new Vector2(_pose[rig.PositionIndex], -_pose[rig.PositionIndex + 1]) * rig.PoseScale;
            part.Position.Y += MathF.Abs(_slope.Feet) * HipDropOnSlope;
            return;
        }
        ref readonly var parent = ref Parts[joint.ParentIndex];
        var twist = joint.ShoulderTwist.Factor == 0 ? 0 : _pose[joint.ShoulderTwist.ValueIndex] * joint.ShoulderTwist.Factor * rig.PoseScale;
        part.Position = rig.TwistsWithChest
            ? parent.ToUnitSpace(joint.Offset + new Vector2(twist, 0))
            : parent.ToUnitSpace(joint.Offset) + new Vector2(twist, 0);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private float CalculateAngle(in Joint joint)
    {
        var angle = joint.BaseAngle;
        if (joint.FirstAngleTerm.Factor != 0) angle += _pose[joint.FirstAngleTerm.ValueIndex] * joint.FirstAngleTerm.Factor;
        if (joint.SecondAngleTerm.Factor != 0) angle += _pose[joint.SecondAngleTerm.ValueIndex] * joint.SecondAngleTerm.Factor;
        if (joint.ParentRotationFraction != 0 && joint.ParentIndex >= 0) angle += ParentRotation(joint) * joint.ParentRotationFraction;
        return angle;
    }

    private float ParentRotation(in Joint joint) =>
        joint.ParentIndex < 0 ? 0 : Parts[joint.ParentIndex].Angle - rig.Joints[joint.ParentIndex].AngleInDrawing;

    /// <summary>
    /// Solves a leg with inverse kinematics: the pose defines the position of the sole, and thigh and shin are rotated
    /// to reach the ankle.
    /// </summary>
    private void SolveLeg(Leg leg, ref PartPose thigh)
    {
        var position = _pose[leg.FirstValueIndex] * rig.PoseScale;
        var height = _pose[leg.FirstValueIndex + 1] * rig.PoseScale;
        var pitch = _pose[leg.FirstValueIndex + 2];
        var pivot = pitch > 0 ? leg.ToeX : leg.HeelX;
        var contact = leg.OriginX + position + pivot;
        if (_slope.Feet != 0) pitch -= MathF.Atan(_slope.Feet) * (180 / MathF.PI) * Math.Clamp(1 - height / MaxAlignedHeight, 0, 1);
        var ankle = Angles.Rotate(new Vector2(-pivot, -leg.AnkleHeight), pitch) + new Vector2(contact, -height - contact * _slope.Feet);
        var offset = ankle - thigh.Position;
        var (thighLength, shinLength) = (leg.ThighLength, leg.ShinLength);
        var distance = Math.Max(offset.Length(), 0.01f);
        var reachedDistance = Math.Clamp(distance, MathF.Abs(thighLength - shinLength) + 1, thighLength + shinLength - 0.01f);
        offset *= reachedDistance / distance;

        var hipCos = (thighLength * thighLength + reachedDistance * reachedDistance - shinLength * shinLength) / (2 * thighLength * reachedDistance);
        thigh.SetAngle(Angles.FromDirection(offset) - leg.BendDirection * Angles.Acos(hipCos));
        thigh.Scale = Vector2.One;
        var knee = thigh.Position + new Vector2(-thigh.Sin, thigh.Cos) * thighLength;
        Parts[leg.MiddlePartIndex].Set(knee, Angles.FromDirection(thigh.Position + offset - knee), Vector2.One);
        Parts[leg.LowerPartIndex].Set(thigh.Position + offset, leg.FlatAngle + pitch, Vector2.One);
    }

    /// <summary>
    /// Keeps a hand above the ground: the arm rotates towards horizontal until the wrist is high enough, then the hand
    /// bends until only its tip touches the ground.
    /// </summary>
    private void SolveArm(Arm arm, float shoulderY)
    {
        var (upper, forearm, hand) = (_pose[arm.FirstValueIndex], _pose[arm.FirstValueIndex + 1], _pose[arm.FirstValueIndex + 2]);
        var levelFraction = 0f;
        if (Wrist(0) < arm.MinWristHeight)
        {
            var stepSize = 0.5f;
            for (var i = 0; i < 8; i++, stepSize /= 2)
                if (Wrist(levelFraction + stepSize) < arm.MinWristHeight)
                    levelFraction += stepSize;
            levelFraction += stepSize * 2;
        }
        var wrist = Wrist(levelFraction);
        var levelledForearm = Levelled(forearm, levelFraction);
        var handAngle = levelledForearm + hand;
        if (wrist >= 0 && wrist < arm.HandLength && MathF.Abs(handAngle) < 90)
            handAngle = MathF.CopySign(Math.Max(MathF.Abs(handAngle), Angles.Acos(wrist / arm.HandLength)), handAngle);
        _pose[arm.FirstValueIndex] = Levelled(upper, levelFraction);
        _pose[arm.FirstValueIndex + 1] = levelledForearm;
        _pose[arm.FirstValueIndex + 2] = handAngle - levelledForearm;

        float Wrist(float fraction) =>
            -shoulderY - arm.UpperLength * Angles.Cos(Levelled(upper, fraction)) - arm.ForearmLength * Angles.Cos(Levelled(forearm, fraction));

        static float Levelled(float angle, float fraction) =>
            MathF.Abs(angle) < 90 ? angle + (MathF.CopySign(90, angle) - angle) * fraction : angle;
    }

    private void SolveCloth(in Joint joint, ref PartPose part, bool isAirborne, Vector2 movement, float breezeStrength, float frames)
    {
        var link = rig.ClothLinks[joint.LimbIndex];
        ref var cloth = ref _cloth[joint.LimbIndex];
        var restAngle = joint.AngleInDrawing + ParentRotation(joint) * link.ParentRotationFraction
            + link.SwayDegrees * (1 + 2 * breezeStrength) * MathF.Sin(_breezeTime / link.SwayPeriodFrames * MathF.Tau - link.PhaseDelay);
        if (link.LiftIndex >= 0) restAngle += _pose[link.LiftIndex];
        if (!cloth.IsInitialised) cloth = new ClothState { IsInitialised = true, Angle = restAngle, Position = part.Position };
        if (frames > 0)
        {
            var speed = (part.Position - cloth.Position) / frames + movement;
            var targetAngle = Angles.FromDirection(Angles.Rotate(Vector2.UnitY, restAngle) - speed * link.MovementInfluence);
            cloth.Swing(link, targetAngle, frames);
            // Removes full rotations, because child parts follow a fraction of this angle.
            cloth.Angle = restAngle + Angles.ShortestRotation(restAngle, cloth.Angle);
            cloth.Position = part.Position;
        }
        if (!isAirborne && part.Position.Y < 0 && part.Position.Y > -joint.Length) cloth.RestOnGround(-part.Position.Y - rig.ClothRestHeight, joint.Length);
        part.SetAngle(cloth.Angle);
        part.Scale = Vector2.One;
    }

    /// <summary>Shortens a weapon that would reach into the ground, as if it were swung towards the viewer.</summary>
    private static void ShortenWeapon(Vector2 tip, ref PartPose part)
    {
        var depth = tip.X * part.Sin + tip.Y * part.Cos;
        if (part.Position.Y < -70 && depth > 0 && part.Position.Y + depth > -4) part.Scale.Y = (-4 - part.Position.Y) / depth;
    }

    private Matrix3x2 CalculateFigureTransform()
    {
        const float minWidth = 0.6f;
        var width = Angles.Cos(_pose[rig.TurnIndex]);
        if (MathF.Abs(width) < minWidth) width = MathF.CopySign(minWidth, width);
        var matrix = Matrix3x2.CreateScale(_pose[rig.ScaleIndex] * width, _pose[rig.ScaleIndex + 1]);
        if (_pose[rig.RollIndex] != 0) matrix = Matrix3x2.CreateRotation(_pose[rig.RollIndex] * (MathF.PI / 180), Parts[rig.SolvingOrder[0]].Position) * matrix;
        return _slope.Body == 0 ? matrix : matrix * Matrix3x2.CreateRotation(-MathF.Atan(_slope.Body));
    }
}

/// <summary>Position of a part's joint, its angle and scale, in the unit's space.</summary>
internal struct PartPose
{
    public Vector2 Position;
    public Vector2 Scale;
    public float Angle;
    public float Sin;
    public float Cos;

    public void SetAngle(float angle)
    {
        Angle = angle;
        (Sin, Cos) = MathF.SinCos(angle * (MathF.PI / 180));
    }

    public void Set(Vector2 position, float angle, Vector2 scale)
    {
        Position = position;
        Scale = scale;
        SetAngle(angle);
    }

    /// <summary>Converts a point from the part's space to the unit's space.</summary>
    public readonly Vector2 ToUnitSpace(Vector2 point)
    {
        point *= Scale;
        return Position + new Vector2(point.X * Cos - point.Y * Sin, point.X * Sin + point.Y * Cos);
    }

    /// <summary>Transform from the part's space to the unit's space.</summary>
    public readonly Matrix3x2 ToUnit => new(Cos * Scale.X, Sin * Scale.X, -Sin * Scale.Y, Cos * Scale.Y, Position.X, Position.Y);
}

/// <summary>State of a cloth link between frames.</summary>
internal struct ClothState
{
    public bool IsInitialised;
    public float Angle;
    public Vector2 Position;
    private float _angularVelocity;

    public void Swing(ClothLink link, float targetAngle, float frames)
    {
        for (; frames > 0; frames--)
        {
            var time = Math.Min(frames, 1);
            var damping = time == 1 ? link.Damping : MathF.Pow(link.Damping, time);
            _angularVelocity = _angularVelocity * damping + Angles.ShortestRotation(Angle, targetAngle) * (1 - damping) / link.ResponseFrames;
            Angle += _angularVelocity * time;
        }
    }

    public void Mirror() => (Angle, _angularVelocity, Position.X) = (-Angle, -_angularVelocity, -Position.X);

    /// <summary>Rotates the link, so that it rests on the ground instead of reaching into it.</summary>
    public void RestOnGround(float height, float length)
    {
        if (length * Angles.Cos(Angle) <= height) return;
        Angle = MathF.CopySign(Angles.Acos(Math.Clamp(height / length, -0.2f, 1)), Angles.ShortestRotation(0, Angle));
        _angularVelocity = 0;
    }
}
