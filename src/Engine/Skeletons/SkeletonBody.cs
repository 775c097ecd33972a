using System.Numerics;

namespace Eightfold.Engine;

/// <summary>One skeleton's body: its pose now, and where that is in the world.</summary>
internal sealed class SkeletonBody
{
    /// <summary>Nobody goes so far in a frame, in units of the drawing: it was placed elsewhere.</summary>
    private const float Leap = 250;

    /// <summary>The way of a blade, in units of the drawing, that its smear draws as a straight line.</summary>
    private const float StraightCut = 30;

    /// <summary>The height at which a track begins to bend along the ground.</summary>
    private const float BendsAt = 90;

    private readonly Skeleton _skeleton;
    private readonly PoseMixer _mixer;
    private readonly Figure _figure;
    private readonly Figure _past;
    private readonly float[] _pastPose;
    private Vector2 _place;
    private bool _hasPlace;
    private Vector2 _travel;
    private bool _isMirrored;

    /// <summary>From where the unit is to where it is drawn, between two fixed steps.</summary>
    private Vector2 _lag;

    public SkeletonBody(Skeleton skeleton, SkeletonData data, Tracks tracks)
    {
        (_skeleton, Data) = (skeleton, data);
        _mixer = new PoseMixer(data, tracks);
        _figure = new Figure(data.Plan);
        _past = new Figure(data.Plan);
        _pastPose = new float[data.Plan.Numbers];
        Parts = [.. data.Rig.Parts.Select((part, i) => new SkeletonPart(this, part, i))];
        Look = new SkeletonLook(skeleton, this);
        _figure.Solve(_mixer.Pose, air: false, default, 0);
    }

    public SkeletonData Data { get; }

    /// <summary>As the drawing numbers them, back to front.</summary>
    public SkeletonPart[] Parts { get; }

    public SkeletonLook Look { get; }

    public Smear Smear { get; } = new();

    /// <summary>How fast an animation over the ground plays, so that feet don't slide.</summary>
    public float Stride { get; private set; } = 1;

    /// <summary>What is below the ground isn't seen.</summary>
    public bool IsBuried => _mixer.Main is { Buried: true };

    /// <summary>From the unit's own space (units of the drawing, y down, the ground at 0) to the world.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            if (_skeleton.Transform is not UiTransform element)
                return Matrix3x2.CreateScale(Data.Scale, -Data.Scale) * _skeleton.Transform.ToPlane;
            var area = element.Area;
            var scale = area.Height / Data.Rig.Height;
            return new Matrix3x2(scale, 0, 0, -scale, area.Center.X, area.Min.Y) * element.ToPlane;
        }
    }

    /// <summary>Rolls, turns and squashes the figure as a whole.</summary>
    public Matrix3x2 Whole => _figure.Whole;

    /// <summary>From the space of parts as the pose has them to the world.</summary>
    public Matrix3x2 PosedToWorld => _figure.Whole * ToWorld;

    public ref readonly PartPose this[int part] => ref _figure.Parts[part];

    /// <summary>A number of the pose that only some units have.</summary>
    public float Number(string channel, float otherwise) =>
        Data.Motion.Channels.Find(channel) is >= 0 and var i ? _mixer.Pose[i] : otherwise;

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
        _figure.Settle();
        _figure.Solve(_mixer.Pose, air: false, default, 0);
        Smear.Forget();
    }

    /// <summary>Notes how far the unit went since the last frame.</summary>
    public void Travel(float frames)
    {
        var place = _skeleton.Transform.DrawnPosition.AsVector2();
        _lag = place - _skeleton.Transform.Position.AsVector2();
        if (frames > 0)
        {
            _travel = _hasPlace ? Inwards(place - _place) / frames : default;
            if (_travel.LengthSquared() > Leap * Leap) _travel = default;
        }
        var isMirrored = _skeleton.Transform.ToPlane.GetDeterminant() < 0;
        if (_hasPlace && isMirrored != _isMirrored) _figure.Mirror();
        (_place, _hasPlace, _isMirrored) = (place, true, isMirrored);

        var drawnSpeed = (_mixer.Main?.Speed ?? 0) * Data.Motion.Rules.Unit / 60 * Data.Plan.Measure;
        var stride = drawnSpeed > 0 ? _travel.Length() / drawnSpeed : 1;
        // Running on the spot, or against a wall, still looks like running.
        stride = stride < 0.05f ? 1 : Math.Clamp(stride, 0.4f, 2);
        Stride += (stride - Stride) * 0.3f;
    }

    /// <param name="frames">0 shows the pose as it should be, whatever was shown before.</param>
    public void Advance(float frames)
    {
        _mixer.Advance(frames);
        if (frames == 0) _mixer.Finish();
        foreach (var part in Parts)
            if (part.Driver != null)
                Drive(part);
        _figure.Slope = _past.Slope = _skeleton.Slope;
        _figure.Solve(_mixer.Pose, _mixer.Main is { Air: true }, _travel, frames);
        if (frames <= 0) return;
        Smear.Age(frames);
        if (_mixer.Main is { } main && main.IsSmeared(_mixer.MainFrame)) Cut(main, frames);
        else Smear.Lift();
    }

    /// <summary>Notes the way of the blade since the last frame: the faster, the more places make its curve.</summary>
    private void Cut(Clip clip, float frames)
    {
        if ((Part(clip.Trail) ?? Part("handFront")) is not { } blade) return;
        var before = Track(blade, 1, clip.Air, frames);
        var now = Track(blade, 1, clip.Air, 0);
        var cuts = Math.Clamp((int)(Vector2.Distance(before, now) * 1.3f / StraightCut), 2, 16);
        var toWorld = ToWorld;
        var moved = Vector2.TransformNormal(_travel * frames, toWorld);
        var inner = blade.Name.StartsWith("weapon") ? 0.35f : -0.8f;
        for (var i = 1; i <= cuts; i++)
        {
            var back = 1 - (float)i / cuts;
            var outer = Track(blade, 1, clip.Air, frames * back);
            var near = Track(blade, inner, clip.Air);
            var place = toWorld * Matrix3x2.CreateTranslation(_lag - moved * back);
            Smear.Add(Vector2.Transform(outer, place), Vector2.Transform(near, place), frames * back);
        }
    }

    /// <summary>What a point of the blade went through some frames ago, in the unit's space; 1 is the tip.</summary>
    private Vector2 Track(SkeletonPart blade, float share, bool air, float framesBack)
    {
        _mixer.Look(framesBack, _pastPose);
        _past.Solve(_pastPose, air, default, 0);
        return Track(blade, share, air);
    }

    private Vector2 Track(SkeletonPart blade, float share, bool air)
    {
        var pose = _past.Parts[blade.Index];
        // Near the ground a blade is drawn shorter. Its track bends along the ground instead.
        pose.Size.Y = pose.Size.X;
        var point = Vector2.Transform(pose.Outside(blade.End * share), _past.Whole);
        if (!air && -point.Y < BendsAt) point.Y = -BendsAt * MathF.Exp(-point.Y / BendsAt - 1);
        return point;
    }

    private void Drive(SkeletonPart part)
    {
        Matrix3x2.Invert(PosedToWorld, out var toUnit);
        var at = part.Driver!.ToPlane * toUnit;
        // A drawing has its y axis down.
        _figure.Drive(part.Index, at.Translation, Angles.Of(new Vector2(-at.M21, -at.M22)));
    }

    /// <summary>A way through the world as the unit itself sees it: forward is positive whatever way it faces.</summary>
    private Vector2 Inwards(Vector2 way)
    {
        var m = ToWorld;
        var size = m.GetDeterminant();
        return size == 0 ? default : new Vector2(way.X * m.M22 - way.Y * m.M21, way.Y * m.M11 - way.X * m.M12) / size;
    }
}
