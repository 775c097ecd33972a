/*
 * Turns the drawn parts of a rig and the rules of a motion set into joints that a solver can
 * evaluate without looking up names. Each part first gets a joint that simply follows its parent;
 * the later steps of Build then overwrite angle terms, scales and rules in the shared joint array.
 * Their order matters: a later step wins over an earlier one for the same part, and cloth takes
 * only joints that no limb or snake has claimed. The finished rig and the snake body keep using
 * the same array.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Builds the <see cref="SolverRig"/> of a unit: resolves the parts that the channels and rules of its motion set refer to.</summary>
internal sealed class SolverRigBuilder(Rig rig, MotionSet motion)
{
    private readonly MotionRules _rules = motion.Rules;
    private readonly Channels _channels = motion.Channels;
    private readonly Joint[] _joints = new Joint[rig.Parts.Length];

    /// <summary>Whether poses are scaled to the length of the unit's legs. This is needed if several units share the poses.</summary>
    private readonly bool _isScaledToLegs = motion.Rules.ReferenceLegLength > 0;

    public SolverRig Build()
    {
        for (var i = 0; i < _joints.Length; i++) _joints[i] = CreateJoint(rig.Parts[i]);
        ApplyLean();
        // These parts keep their drawn angle as the base, but no longer turn with the parent. This
        // runs after the lean, so a part named here loses its lean terms.
        foreach (var (channel, part) in _rules.RotatedParts)
            if (FindPartIndex(part) is >= 0 and var i)
                SetRotation(part, _joints[i].AngleInDrawing, new PoseTerm(_channels.IndexOf(channel), 1));
        // Unlike a rotated part, a bent one keeps its base angle and its share of the parent's
        // rotation; the pose's number is added on top.
        foreach (var (channel, part) in _rules.BentParts)
            if (FindPartIndex(part) is >= 0 and var i)
                _joints[i].FirstAngleTerm = new PoseTerm(_channels.IndexOf(channel), 1);
        foreach (var (channel, part) in _rules.ScaledParts)
            if (FindPartIndex(part) is >= 0 and var i)
                _joints[i].ScaleIndex = _channels.IndexOf(channel);
        PointWeapons();

        // Thigh and shin lengths of 90 each with a reference of 200 give 0.9, so shared poses take
        // shorter steps on shorter legs. A missing leg part throws here, whereas most rules skip
        // absent parts.
        var poseScale = _isScaledToLegs ? (JointDistance("thighFront", "shinFront") + JointDistance("shinFront", "footFront")) / _rules.ReferenceLegLength : 1;
        var arms = CreateArms();
        var legs = CreateLegs();
        var snakeBody = CreateSnakeBody();
        var cloth = CreateCloth();
        var order = SortParentsFirst();
        return new SolverRig
        {
            Joints = _joints,
            SolvingOrder = order,
            Legs = legs,
            Arms = arms,
            ClothLinks = cloth,
            SnakeBody = snakeBody,
            PoseScale = poseScale,
            RootRestPosition = _isScaledToLegs ? new Vector2(0, -_rules.ReferenceHipHeight * poseScale) : _joints[order[0]].PositionInDrawing,
            TwistsWithChest = _isScaledToLegs,
            ClothRestHeight = _isScaledToLegs ? 20 : 10,
            NumberCount = _channels.NumberCount,
            PositionIndex = _channels.IndexOf("at"),
            RollIndex = _channels.IndexOf("roll"),
            TurnIndex = _channels.IndexOf("turn"),
            ScaleIndex = _channels.IndexOf("size"),
        };
    }

    private Joint CreateJoint(RigPart part)
    {
        var parentIndex = part.ParentName is null ? -1 : FindPartIndex(part.ParentName);
        // Checked before the parent is looked up, since −1 is otherwise the valid mark of a root.
        if (part.ParentName is not null && parentIndex < 0)
            throw rig.CreateError(part.Drawing, $"\"{part.Name}\" is carried by \"{part.ParentName}\", which isn't there");
        var parentPart = parentIndex < 0 ? null : rig.Parts[parentIndex];
        // The offset is turned back by the parent's drawn angle, so that a parent at that angle
        // puts the joint exactly where it was drawn. A rotation fraction for this unit's part
        // beats one for the part's name alone, and without either the part follows its parent
        // fully. The scale index must be set to −1, because the default 0 would select the pose's
        // first number.
        return new Joint
        {
            PositionInDrawing = part.Joint,
            AngleInDrawing = part.Angle,
            ParentIndex = parentIndex,
            Offset = parentPart is null ? default : Angles.Rotate(part.Joint - parentPart.Joint, -parentPart.Angle),
            BaseAngle = part.Angle,
            ParentRotationFraction = _rules.ParentRotationFractions.GetValueOrDefault(UnitKey(part.Name),
                _rules.ParentRotationFractions.GetValueOrDefault(part.Name, 1)),
            ShoulderTwist = part.Name switch
            {
                "upperArmFront" when _channels.Contains("twist") => new PoseTerm(_channels.IndexOf("twist"), 1),
                "upperArmBack" when _channels.Contains("twist") => new PoseTerm(_channels.IndexOf("twist"), -1),
                _ => default,
            },
            ScaleIndex = -1,
            Tip = part.Tip ?? default,
            Length = part.Length ?? Math.Max(part.Bounds.Max.Y, 1),
        };
    }

    /// <summary>
    /// Gives the trunk absolute angles, so that leaning the hips doesn't tilt the chest or head.
    /// The neck takes half of each neighbour: chest 20 and head 10 make 15. Without a lean channel
    /// the parts keep following their parents.
    /// </summary>
    private void ApplyLean()
    {
        var (hips, chest, head) = (_channels.IndexOf("lean"), _channels.IndexOf("lean", 1), _channels.IndexOf("lean", 2));
        if (hips < 0) return;
        SetRotation("hips", 0, new PoseTerm(hips, 1));
        SetRotation("chest", 0, new PoseTerm(chest, 1));
        SetRotation("neck", 0, new PoseTerm(chest, 0.5f), new PoseTerm(head, 0.5f));
        SetRotation("head", 0, new PoseTerm(head, 1));
    }

    private void PointWeapons()
    {
        // A weapon with a rotation fraction of its own for this unit is left to follow its parent.
        // Otherwise its angle is 180 minus its direction minus the pose's number: direction 90 and
        // number 30 give 60.
        foreach (var weapon in (ReadOnlySpan<string>)["weapon", "weaponBack"])
            if (_channels.Contains(weapon) && !_rules.ParentRotationFractions.ContainsKey(UnitKey(weapon)))
                SetRotation(weapon, 180 - _rules.WeaponDirections.GetValueOrDefault(UnitKey(weapon)), new PoseTerm(_channels.IndexOf(weapon), -1));
    }

    private Arm[] CreateArms()
    {
        var arms = new List<Arm>();
        foreach (var (channel, parts) in _rules.Arms)
        {
            if (FindPartIndex(parts[0]) is not (>= 0 and var upper)) continue;
            var start = _channels.IndexOf(channel);
            SetRotation(parts[0], 0, new PoseTerm(start, -1));
            SetRotation(parts[1], 0, new PoseTerm(start + 1, -1));
            if (parts.Length == 2) // a wing: its third number is the size of both parts
            {
                _joints[upper].ScaleIndex = _joints[FindPartIndex(parts[1])].ScaleIndex = start + 2;
                continue;
            }
            // The hand's bend is relative to the forearm, so both numbers are summed: forearm 30
            // and bend 10 give −40. The solver relies on this when it writes the bend back as hand
            // angle minus forearm angle.
            SetRotation(parts[2], 0, new PoseTerm(start + 1, -1), new PoseTerm(start + 2, -1));
            // Without minimum heights the arm keeps the plain rotation rule, and its hand isn't
            // held above the ground.
            if (_rules.MinWristHeights is null) continue;
            _joints[upper].Rule = JointRule.Arm;
            // The count before adding is the index that the new arm will get, which is how the
            // solver finds it from the joint.
            _joints[upper].LimbIndex = arms.Count;
            var hand = _joints[FindPartIndex(parts[2])];
            arms.Add(new Arm(start, _joints[FindPartIndex(parts[1])].Offset.Length(), hand.Offset.Length(), hand.Length * 1.08f,
                _rules.MinWristHeights.GetValueOrDefault(UnitKey(parts[2]), 34)));
        }
        return [.. arms];
    }

    private Leg[] CreateLegs()
    {
        var legs = new List<Leg>();
        foreach (var (channel, parts) in _rules.Legs)
        {
            if (FindPartIndex(parts[0]) is not (>= 0 and var upper)) continue;
            var (middle, lower) = (FindPartIndex(parts[1]), FindPartIndex(parts[2]));
            _joints[upper].Rule = JointRule.Leg;
            _joints[upper].LimbIndex = legs.Count;
            // The solver skips these two joints in its loop; their poses are written while the
            // thigh is solved.
            _joints[middle].Rule = _joints[lower].Rule = JointRule.Dependent;
            // An entry for this unit's foot takes precedence over the general one, "*".
            if (!_rules.Sole.TryGetValue(UnitKey(parts[2]), out var sole) && !_rules.Sole.TryGetValue("*", out sole))
                throw new ContentException(motion.File, 0, $"\"sole\" says nothing of \"{UnitKey(parts[2])}\"");
            // Each length is the distance from one joint to the next, taken from the child's
            // offset. For unscaled poses the origin is chosen so that position 0 puts the toe
            // below the thigh's drawn joint: with the joint at x 40 and the toe at 15, the origin
            // is 25.
            legs.Add(new Leg(
                _channels.IndexOf(channel), middle, lower, _joints[middle].Offset.Length(), _joints[lower].Offset.Length(),
                BendDirection: float.Parse(parts[3]), ToeX: sole[0], AnkleHeight: sole[1], HeelX: sole[2],
                OriginX: _isScaledToLegs ? 0 : _joints[upper].PositionInDrawing.X - sole[0],
                FlatAngle: sole.Length > 3 ? sole[3] : _isScaledToLegs ? 0 : _joints[lower].AngleInDrawing));
        }
        return [.. legs];
    }

    private ClothLink[] CreateCloth()
    {
        var links = new List<ClothLink>();
        for (var i = 0; i < _joints.Length; i++)
        {
            var name = rig.Parts[i].Name;
            // Front and back parts and all links of a chain share one entry: "capeFront2" becomes
            // "cape", and its last digit makes it link 1, counted from 0.
            var kind = name.Replace("Front", "").Replace("Back", "").TrimEnd("0123456789".ToCharArray());
            // Must run after arms, legs and snake have set their rules, or cloth would claim their
            // joints.
            if (_joints[i].Rule != JointRule.Rotated || !_rules.Cloth.TryGetValue(kind, out var cloth)) continue;
            var link = char.IsDigit(name[^1]) ? name[^1] - '1' : 0;
            _joints[i].Rule = JointRule.Cloth;
            _joints[i].LimbIndex = links.Count;
            // Each link sways 1.1 radians behind the previous one, which makes a wave run down the
            // chain. The first link is lifted by the first number of its channel, all further
            // links by the second.
            links.Add(new ClothLink(
                cloth.ResponseFrames.AtOrLast(link), cloth.Damping.AtOrLast(link), cloth.ParentRotationFraction, cloth.MovementInfluence, cloth.SwayDegrees,
                    cloth.SwayPeriodFrames,
                PhaseDelay: link * 1.1f, LiftIndex: _channels.IndexOf(kind, link == 0 ? 0 : 1)));
        }
        return [.. links];
    }

    private SnakeBody? CreateSnakeBody()
    {
        if (_rules.Coil is not { } rules) return null;
        var links = new List<int>();
        while (FindPartIndex($"tail{links.Count + 1}") is >= 0 and var link) links.Add(link);
        // A tail too short for a free link gets no snake body, and its joints keep their rule, so
        // they can still become cloth.
        if (links.Count <= rules.FirstFreeLink) return null;
        foreach (var link in links) _joints[link].Rule = JointRule.Dependent;
        // Only the first link triggers the solver of the body, which then places all the others;
        // the rest stay dependent, so the loop passes over them.
        _joints[links[0]].Rule = JointRule.SnakeBody;
        return new SnakeBody(rules, [.. links], _joints, FindPartIndex("hips"), _channels.IndexOf("coil"), _channels.IndexOf("tail"));
    }

    private int[] SortParentsFirst()
    {
        // Repeated passes add each part whose parent is already in the list. If part 0 hangs on 2,
        // 1 on 0, and 2 is the root, the order is 2, 0, 1. The first entry is therefore a root, on
        // which the root's rest position and the roll of the figure rely. A pass that adds nothing
        // means that the remaining parts form a circle.
        var order = new List<int>();
        while (order.Count < _joints.Length)
        {
            var previousCount = order.Count;
            for (var i = 0; i < _joints.Length; i++)
                if (!order.Contains(i) && (_joints[i].ParentIndex < 0 || order.Contains(_joints[i].ParentIndex)))
                    order.Add(i);
            if (order.Count == previousCount) throw new ContentException(rig.File, 0, "parts carry each other in a circle");
        }
        return [.. order];
    }

    /// <summary>Makes the angle of a part depend on the pose alone, not on its parent.</summary>
    private void SetRotation(string part, float angle, PoseTerm firstTerm, PoseTerm secondTerm = default)
    {
        // Absent parts are ignored, so one motion set can name parts that only some units have.
        if (FindPartIndex(part) is not (>= 0 and var i)) return;
        (_joints[i].BaseAngle, _joints[i].ParentRotationFraction, _joints[i].FirstAngleTerm, _joints[i].SecondAngleTerm) = (angle, 0, firstTerm, secondTerm);
    }

    private float JointDistance(string part, string nextPart) => Vector2.Distance(GetPart(part).Joint, GetPart(nextPart).Joint);

    private RigPart GetPart(string part) =>
        FindPartIndex(part) is >= 0 and var i ? rig.Parts[i]
            : throw new ContentException(rig.File, 0, $"it has no part \"{part}\", which \"{motion.File}\" moves");

    private int FindPartIndex(string part) => Array.FindIndex(rig.Parts, p => p.Name == part);

    private string UnitKey(string part) => $"{rig.Name}.{part}";
}
