using System.Numerics;
using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>
/// One unit's body: turns the numbers of a pose into the place of every part, in the unit's own space (units of the
/// drawing, y down, the ground at 0). Only its cloth remembers the last frame.
/// </summary>
internal sealed class Figure(FigurePlan plan)
{
    /// <summary>How far the hips come down on a slope of 45 degrees, so that the lower foot reaches the ground.</summary>
    private const float Sinks = 60;

    /// <summary>From this height on a foot no longer lies along the ground below it.</summary>
    private const float Lifted = 60;

    private readonly ClothState[] _cloth = new ClothState[plan.Cloth.Length];
    private readonly float[] _pose = new float[plan.Numbers];
    private Vector3?[]? _driven;
    private float _breeze;

    /// <summary>The slope as the feet of who walks upright find it, and as others lie on it with their whole body.</summary>
    private (float Feet, float Body) _slope;

    /// <summary>In drawing order.</summary>
    public PartPose[] Parts { get; } = new PartPose[plan.Joints.Length];

    /// <summary>Rolls, turns and squashes the whole figure.</summary>
    public Matrix3x2 Whole { get; private set; } = Matrix3x2.Identity;

    /// <summary>The rise of the ground for each unit ahead.</summary>
    public float Slope { get; set; }

    /// <summary>The figure has turned round: cloth is still where it was, and swings after it.</summary>
    public void Mirror()
    {
        foreach (ref var cloth in _cloth.AsSpan()) cloth.Mirror();
    }

    /// <summary>Cloth hangs anew at its next frame.</summary>
    public void Settle()
    {
        Array.Clear(_cloth);
        _breeze = 0;
    }

    /// <summary>Puts a part somewhere else than the pose does, for the next frame only.</summary>
    public void Drive(int part, Vector2 at, float angle)
    {
        _driven ??= new Vector3?[Parts.Length];
        _driven[part] = new Vector3(at, angle);
    }

    /// <param name="air">There is no ground.</param>
    /// <param name="travel">Units of the drawing that the unit moves in a frame: cloth stays behind.</param>
    /// <param name="frames">Frames since the last time; 0 leaves cloth as it hangs.</param>
    public void Solve(ReadOnlySpan<float> pose, bool air, Vector2 travel, float frames)
    {
        pose.CopyTo(_pose);
        _slope = air ? default : plan.Legs.Length == 2 ? (Slope, 0) : (0, Slope);
        var gust = Math.Min(1, travel.Length() / 25);
        _breeze += frames * (1 + 4 * gust);
        foreach (var i in plan.Order)
        {
            ref readonly var joint = ref plan.Joints[i];
            if (joint.Rule == JointRule.Given) continue;
            ref var part = ref Parts[i];
            Carry(joint, ref part);
            switch (joint.Rule)
            {
                case JointRule.Leg:
                    Reach(plan.Legs[joint.Index], ref part);
                    continue;
                case JointRule.Cloth:
                    Hang(joint, ref part, air, travel, gust, frames);
                    continue;
                case JointRule.Coil:
                    plan.Coil!.Solve(Parts, _pose);
                    continue;
                case JointRule.Arm when !air:
                    Lift(plan.Arms[joint.Index], part.At.Y);
                    break;
            }
            part.Turn(Turned(joint));
            part.Size = joint.Size < 0 ? Vector2.One : new Vector2(_pose[joint.Size]);
            if (joint.Tip != default && !air) Shorten(joint.Tip, ref part);
            if (_driven?[i] is { } driven) part.Place(new Vector2(driven.X, driven.Y), driven.Z, part.Size);
        }
        if (_driven is not null) Array.Clear(_driven);
        Whole = WholeFigure();
    }

    /// <summary>Puts a part where its carrier has it.</summary>
    private void Carry(in Joint joint, ref PartPose part)
    {
        if (joint.Parent < 0)
        {
            part.At = plan.Origin + new Vector2(_pose[plan.At], -_pose[plan.At + 1]) * plan.Measure;
            part.At.Y += MathF.Abs(_slope.Feet) * Sinks;
            return;
        }
        ref readonly var carrier = ref Parts[joint.Parent];
        var twist = joint.Twist.Factor == 0 ? 0 : _pose[joint.Twist.Number] * joint.Twist.Factor * plan.Measure;
        part.At = plan.TwistsWithChest
            ? carrier.Outside(joint.Offset + new Vector2(twist, 0))
            : carrier.Outside(joint.Offset) + new Vector2(twist, 0);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private float Turned(in Joint joint)
    {
        var angle = joint.Angle;
        if (joint.First.Factor != 0) angle += _pose[joint.First.Number] * joint.First.Factor;
        if (joint.Second.Factor != 0) angle += _pose[joint.Second.Number] * joint.Second.Factor;
        if (joint.Follow != 0 && joint.Parent >= 0) angle += CarrierTurned(joint) * joint.Follow;
        return angle;
    }

    private float CarrierTurned(in Joint joint) =>
        joint.Parent < 0 ? 0 : Parts[joint.Parent].Angle - plan.Joints[joint.Parent].DrawnAngle;

    /// <summary>The sole stands where the pose says; thigh and shin reach for the ankle.</summary>
    private void Reach(Leg leg, ref PartPose thigh)
    {
        var (place, height, pitch) = (_pose[leg.Channel] * plan.Measure, _pose[leg.Channel + 1] * plan.Measure, _pose[leg.Channel + 2]);
        var pivot = pitch > 0 ? leg.Toe : leg.Heel;
        var touches = leg.Origin + place + pivot;
        if (_slope.Feet != 0) pitch -= MathF.Atan(_slope.Feet) * (180 / MathF.PI) * Math.Clamp(1 - height / Lifted, 0, 1);
        var ankle = Angles.Rotate(new Vector2(-pivot, -leg.High), pitch) + new Vector2(touches, -height - touches * _slope.Feet);
        var way = ankle - thigh.At;
        var (a, b) = (leg.Thigh, leg.Shin);
        var far = Math.Max(way.Length(), 0.01f);
        var reach = Math.Clamp(far, MathF.Abs(a - b) + 1, a + b - 0.01f);
        way *= reach / far;

        thigh.Turn(Angles.Of(way) - leg.Bend * Angles.Acos((a * a + reach * reach - b * b) / (2 * a * reach)));
        thigh.Size = Vector2.One;
        var knee = thigh.At + new Vector2(-thigh.Sin, thigh.Cos) * a;
        Parts[leg.Middle].Place(knee, Angles.Of(thigh.At + way - knee), Vector2.One);
        Parts[leg.Lower].Place(thigh.At + way, leg.Flat + pitch, Vector2.One);
    }

    /// <summary>
    /// Keeps a hand above the ground: the arm turns towards level until the wrist is high enough, then the hand bends
    /// until its tip only touches.
    /// </summary>
    private void Lift(Arm arm, float shoulder)
    {
        var (upper, fore, hand) = (_pose[arm.Channel], _pose[arm.Channel + 1], _pose[arm.Channel + 2]);
        var level = 0f;
        if (Wrist(0) < arm.Clear)
        {
            var step = 0.5f;
            for (var i = 0; i < 8; i++, step /= 2)
                if (Wrist(level + step) < arm.Clear)
                    level += step;
            level += step * 2;
        }
        var wrist = Wrist(level);
        var levelFore = Levelled(fore, level);
        var hangs = levelFore + hand;
        if (wrist >= 0 && wrist < arm.Hand && MathF.Abs(hangs) < 90)
            hangs = MathF.CopySign(Math.Max(MathF.Abs(hangs), Angles.Acos(wrist / arm.Hand)), hangs);
        _pose[arm.Channel] = Levelled(upper, level);
        _pose[arm.Channel + 1] = levelFore;
        _pose[arm.Channel + 2] = hangs - levelFore;

        float Wrist(float share) =>
            -shoulder - arm.Upper * Angles.Cos(Levelled(upper, share)) - arm.Fore * Angles.Cos(Levelled(fore, share));

        static float Levelled(float angle, float share) =>
            MathF.Abs(angle) < 90 ? angle + (MathF.CopySign(90, angle) - angle) * share : angle;
    }

    private void Hang(in Joint joint, ref PartPose part, bool air, Vector2 travel, float gust, float frames)
    {
        var link = plan.Cloth[joint.Index];
        ref var cloth = ref _cloth[joint.Index];
        var rest = joint.DrawnAngle + CarrierTurned(joint) * link.Stiff
            + link.Breeze * (1 + 2 * gust) * MathF.Sin(_breeze / link.Period * MathF.Tau - link.Late);
        if (link.Lift >= 0) rest += _pose[link.Lift];
        if (!cloth.Hangs) cloth = new ClothState { Hangs = true, Angle = rest, At = part.At };
        if (frames > 0)
        {
            var speed = (part.At - cloth.At) / frames + travel;
            var wanted = Angles.Of(Angles.Rotate(Vector2.UnitY, rest) - speed * link.Carry);
            cloth.Swing(link, wanted, frames);
            // Not once more round: what hangs on it turns with a share of its angle.
            cloth.Angle = rest + Angles.Turn(rest, cloth.Angle);
            cloth.At = part.At;
        }
        if (!air && part.At.Y < 0 && part.At.Y > -joint.Length) cloth.Lie(-part.At.Y - plan.ClothLies, joint.Length);
        part.Turn(cloth.Angle);
        part.Size = Vector2.One;
    }

    /// <summary>A weapon that would reach into the ground swings past the eye.</summary>
    private static void Shorten(Vector2 tip, ref PartPose part)
    {
        var deep = tip.X * part.Sin + tip.Y * part.Cos;
        if (part.At.Y < -70 && deep > 0 && part.At.Y + deep > -4) part.Size.Y = (-4 - part.At.Y) / deep;
    }

    private Matrix3x2 WholeFigure()
    {
        const float thinnest = 0.6f;
        var turn = Angles.Cos(_pose[plan.Turn]);
        if (MathF.Abs(turn) < thinnest) turn = MathF.CopySign(thinnest, turn);
        var whole = Matrix3x2.CreateScale(_pose[plan.Size] * turn, _pose[plan.Size + 1]);
        if (_pose[plan.Roll] != 0) whole = Matrix3x2.CreateRotation(_pose[plan.Roll] * (MathF.PI / 180), Parts[plan.Order[0]].At) * whole;
        return _slope.Body == 0 ? whole : whole * Matrix3x2.CreateRotation(-MathF.Atan(_slope.Body));
    }
}

/// <summary>Where a part is: its joint, angle and size, in the unit's space.</summary>
internal struct PartPose
{
    public Vector2 At;
    public Vector2 Size;
    public float Angle;
    public float Sin;
    public float Cos;

    public void Turn(float angle)
    {
        Angle = angle;
        (Sin, Cos) = MathF.SinCos(angle * (MathF.PI / 180));
    }

    public void Place(Vector2 at, float angle, Vector2 size)
    {
        At = at;
        Size = size;
        Turn(angle);
    }

    /// <summary>A point of the part in the unit's space.</summary>
    public readonly Vector2 Outside(Vector2 point)
    {
        point *= Size;
        return At + new Vector2(point.X * Cos - point.Y * Sin, point.X * Sin + point.Y * Cos);
    }

    /// <summary>From the part's space to the unit's.</summary>
    public readonly Matrix3x2 ToUnit => new(Cos * Size.X, Sin * Size.X, -Sin * Size.Y, Cos * Size.Y, At.X, At.Y);
}

/// <summary>What a link of cloth remembers from frame to frame.</summary>
internal struct ClothState
{
    public bool Hangs;
    public float Angle;
    public Vector2 At;
    private float _spin;

    public void Swing(ClothLink link, float wanted, float frames)
    {
        for (; frames > 0; frames--)
        {
            var time = Math.Min(frames, 1);
            var keeps = time == 1 ? link.Swing : MathF.Pow(link.Swing, time);
            _spin = _spin * keeps + Angles.Turn(Angle, wanted) * (1 - keeps) / link.Lag;
            Angle += _spin * time;
        }
    }

    public void Mirror() => (Angle, _spin, At.X) = (-Angle, -_spin, -At.X);

    /// <summary>It turns aside and lies on the ground where it would reach into it.</summary>
    public void Lie(float height, float length)
    {
        if (length * Angles.Cos(Angle) <= height) return;
        Angle = MathF.CopySign(Angles.Acos(Math.Clamp(height / length, -0.2f, 1)), Angles.Turn(0, Angle));
        _spin = 0;
    }
}
