/*
 * Joins a rig with the rules of a motion set into the plan that a figure solves each frame. Build
 * first makes one joint for each part, then lets the rules change these joints in place, so a
 * later step overrides an earlier one. Arms, legs, coil and cloth also set the rule by which a
 * joint is solved, and the index of its entry in their lists. Names are looked up only here; the
 * plan holds indices of parts and numbers of channels.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Makes the plan of a unit: looks up once which part each channel and rule means.</summary>
internal sealed class FigurePlanner(Rig rig, MotionSet motion)
{
    private readonly MotionRules _rules = motion.Rules;
    private readonly Channels _channels = motion.Channels;
    /// <summary>
    /// In the order of the rig's parts, so an index found there is valid here too. The plan and the
    /// coil get this same array.
    /// </summary>
    private readonly Joint[] _joints = new Joint[rig.Parts.Length];

    /// <summary>Measured by its legs, as all who share the poses of one figure; others have poses of their own.</summary>
    private readonly bool _isMeasured = motion.Rules.Leg > 0;

    public FigurePlan Build()
    {
        for (var i = 0; i < _joints.Length; i++) _joints[i] = Carried(rig.Parts[i]);
        Lean();
        // Turned parts start from their drawn angle and stop following their carrier. Bends,
        // below, set only the first term, so those parts keep their angle and go on following.
        foreach (var (channel, part) in _rules.Turns)
            if (Find(part) is >= 0 and var i)
                Turn(part, _joints[i].DrawnAngle, new Term(_channels.Find(channel), 1));
        foreach (var (channel, part) in _rules.Bends)
            if (Find(part) is >= 0 and var i)
                _joints[i].First = new Term(_channels.Find(channel), 1);
        foreach (var (channel, part) in _rules.Swells)
            if (Find(part) is >= 0 and var i)
                _joints[i].Size = _channels.Find(channel);
        PointWeapons();

        // Thigh and shin drawn 110 and 100 long, with a rule of 200, give 1.05: lengths in the
        // shared poses grow by that much for this unit.
        var measure = _isMeasured ? (Between("thighFront", "shinFront") + Between("shinFront", "footFront")) / _rules.Leg : 1;
        // Cloth must come after these three: it takes only joints whose rule is still Turned, and
        // would otherwise claim parts that a limb or the coil already moves.
        var arms = Arms();
        var legs = Legs();
        var coil = Coil();
        var cloth = Cloth();
        // The first entry has no carrier, as nothing precedes it; its drawn joint is the origin of
        // units that aren't measured by their legs.
        var order = CarriersFirst();
        return new FigurePlan
        {
            Joints = _joints,
            Order = order,
            Legs = legs,
            Arms = arms,
            Cloth = cloth,
            Coil = coil,
            Measure = measure,
            Origin = _isMeasured ? new Vector2(0, -_rules.Stand * measure) : _joints[order[0]].Drawn,
            TwistsWithChest = _isMeasured,
            ClothLies = _isMeasured ? 20 : 10,
            Numbers = _channels.Count,
            At = _channels.Find("at"),
            Roll = _channels.Find("roll"),
            Turn = _channels.Find("turn"),
            Size = _channels.Find("size"),
        };
    }

    /// <summary>
    /// The offset is turned back by the carrier's drawn angle, into the carrier's own axes, so that
    /// the carrier's pose can turn it again. Follow is looked up for this rig's part, then for the
    /// part's name in general, and is 1 if neither is there. Size -1 means that no channel scales
    /// the part.
    /// </summary>
    private Joint Carried(RigPart part)
    {
        var parent = part.Parent is null ? -1 : Find(part.Parent);
        if (part.Parent is not null && parent < 0) throw rig.Mistake(part.Drawing, $"\"{part.Name}\" is carried by \"{part.Parent}\", which isn't there");
        var carrier = parent < 0 ? null : rig.Parts[parent];
        return new Joint
        {
            Drawn = part.Joint,
            DrawnAngle = part.Angle,
            Parent = parent,
            Offset = carrier is null ? default : Angles.Rotate(part.Joint - carrier.Joint, -carrier.Angle),
            Angle = part.Angle,
            Follow = _rules.Follow.GetValueOrDefault(Own(part.Name), _rules.Follow.GetValueOrDefault(part.Name, 1)),
            Twist = part.Name switch
            {
                "upperArmFront" when _channels.Has("twist") => new Term(_channels.Find("twist"), 1),
                "upperArmBack" when _channels.Has("twist") => new Term(_channels.Find("twist"), -1),
                _ => default,
            },
            Size = -1,
            Tip = part.Tip ?? default,
            Length = part.Length ?? Math.Max(part.Box.Max.Y, 1),
        };
    }

    /// <summary>
    /// These angles are absolute, not added up along the spine. The neck takes half of each
    /// neighbour: chest 20 and head 10 give 15.
    /// </summary>
    private void Lean()
    {
        var (hips, chest, head) = (_channels.Find("lean"), _channels.Find("lean", 1), _channels.Find("lean", 2));
        if (hips < 0) return;
        Turn("hips", 0, new Term(hips, 1));
        Turn("chest", 0, new Term(chest, 1));
        Turn("neck", 0, new Term(chest, 0.5f), new Term(head, 0.5f));
        Turn("head", 0, new Term(head, 1));
    }

    /// <summary>
    /// Angle 0 points down, so 180 points up; a point of 30 and a pose of 20 give 130. A weapon
    /// with a follow rule of its own for this rig is left to that rule.
    /// </summary>
    private void PointWeapons()
    {
        foreach (var weapon in (ReadOnlySpan<string>)["weapon", "weaponBack"])
            if (_channels.Has(weapon) && !_rules.Follow.ContainsKey(Own(weapon)))
                Turn(weapon, 180 - _rules.Point.GetValueOrDefault(Own(weapon)), new Term(_channels.Find(weapon), -1));
    }

    /// <summary>
    /// Channels hold upper arm, forearm and hand in turn, with the opposite sign to joint angles.
    /// The first two are absolute, while the hand's number is added to the forearm's.
    /// </summary>
    private Arm[] Arms()
    {
        var arms = new List<Arm>();
        foreach (var (channel, parts) in _rules.Arms)
        {
            if (Find(parts[0]) is not (>= 0 and var upper)) continue;
            var start = _channels.Find(channel);
            Turn(parts[0], 0, new Term(start, -1));
            Turn(parts[1], 0, new Term(start + 1, -1));
            if (parts.Length == 2) // a wing: its third number is the size of both parts
            {
                _joints[upper].Size = _joints[Find(parts[1])].Size = start + 2;
                continue;
            }
            Turn(parts[2], 0, new Term(start + 1, -1), new Term(start + 2, -1));
            // Without clearances the arm keeps its plain turning rule, and nothing holds its hand
            // above the ground.
            if (_rules.Clear is null) continue;
            _joints[upper].Rule = JointRule.Arm;
            _joints[upper].Index = arms.Count;
            // The offsets of forearm and hand from their carriers serve as the lengths of the two
            // bones.
            var hand = _joints[Find(parts[2])];
            arms.Add(new Arm(start, _joints[Find(parts[1])].Offset.Length(), hand.Offset.Length(), hand.Length * 1.08f,
                _rules.Clear.GetValueOrDefault(Own(parts[2]), 34)));
        }
        return [.. arms];
    }

    private Leg[] Legs()
    {
        var legs = new List<Leg>();
        foreach (var (channel, parts) in _rules.Legs)
        {
            if (Find(parts[0]) is not (>= 0 and var upper)) continue;
            var (middle, lower) = (Find(parts[1]), Find(parts[2]));
            _joints[upper].Rule = JointRule.Leg;
            _joints[upper].Index = legs.Count;
            // The solver skips Given joints; the thigh's step places shin and foot along with it.
            _joints[middle].Rule = _joints[lower].Rule = JointRule.Given;
            // The sole of this rig's own foot goes before the one for all, "*".
            if (!_rules.Sole.TryGetValue(Own(parts[2]), out var sole) && !_rules.Sole.TryGetValue("*", out sole))
                throw new ContentException(motion.File, 0, $"\"sole\" says nothing of \"{Own(parts[2])}\"");
            // If the legs aren't measured, the origin puts the toe below the upper joint: a joint
            // at x 40 and a toe at 12 give 28.
            legs.Add(new Leg(
                _channels.Find(channel), middle, lower, _joints[middle].Offset.Length(), _joints[lower].Offset.Length(),
                Bend: float.Parse(parts[3]), Toe: sole[0], High: sole[1], Heel: sole[2],
                Origin: _isMeasured ? 0 : _joints[upper].Drawn.X - sole[0],
                Flat: sole.Length > 3 ? sole[3] : _isMeasured ? 0 : _joints[lower].DrawnAngle));
        }
        return [.. legs];
    }

    private ClothLink[] Cloth()
    {
        var links = new List<ClothLink>();
        for (var i = 0; i < _joints.Length; i++)
        {
            var name = rig.Parts[i].Name;
            // "skirtFront2" becomes "skirt", so front and back share one rule; its digit makes it
            // link 1, whose breeze comes 1.1 radians late.
            var kind = name.Replace("Front", "").Replace("Back", "").TrimEnd("0123456789".ToCharArray());
            if (_joints[i].Rule != JointRule.Turned || !_rules.Cloth.TryGetValue(kind, out var cloth)) continue;
            var link = char.IsDigit(name[^1]) ? name[^1] - '1' : 0;
            _joints[i].Rule = JointRule.Cloth;
            _joints[i].Index = links.Count;
            links.Add(new ClothLink(
                cloth.Lag.At(link), cloth.Swing.At(link), cloth.Stiff, cloth.Carry, cloth.Breeze, cloth.Period,
                Late: link * 1.1f, Lift: _channels.Find(kind, link == 0 ? 0 : 1)));
        }
        return [.. links];
    }

    private Coil? Coil()
    {
        // Links are counted from "tail1" to the first gap. If there are no more than the rule's
        // Free, no joint is changed and the parts turn like others.
        if (_rules.Coil is not { } rules) return null;
        var links = new List<int>();
        while (Find($"tail{links.Count + 1}") is >= 0 and var link) links.Add(link);
        if (links.Count <= rules.Free) return null;
        foreach (var link in links) _joints[link].Rule = JointRule.Given;
        // Must follow the loop, which marks this link too: the first link solves the whole chain,
        // the others are skipped.
        _joints[links[0]].Rule = JointRule.Coil;
        return new Coil(rules, [.. links], _joints, Find("hips"), _channels.Find("coil"), _channels.Find("tail"));
    }

    /// <summary>
    /// Repeats passes until all parts are in: if part 0 is carried by part 1, the first pass adds 1
    /// and the second 0. A pass that adds nothing proves a circle.
    /// </summary>
    private int[] CarriersFirst()
    {
        var order = new List<int>();
        while (order.Count < _joints.Length)
        {
            var before = order.Count;
            for (var i = 0; i < _joints.Length; i++)
                if (!order.Contains(i) && (_joints[i].Parent < 0 || order.Contains(_joints[i].Parent)))
                    order.Add(i);
            if (order.Count == before) throw new ContentException(rig.File, 0, "parts carry each other in a circle");
        }
        return [.. order];
    }

    /// <summary>From now on the pose alone says its angle.</summary>
    private void Turn(string part, float angle, Term first, Term second = default)
    {
        // Rules may name parts that this rig lacks; these are passed over, whereas Drawn throws
        // because the measure can't do without them.
        if (Find(part) is not (>= 0 and var i)) return;
        (_joints[i].Angle, _joints[i].Follow, _joints[i].First, _joints[i].Second) = (angle, 0, first, second);
    }

    private float Between(string part, string next) => Vector2.Distance(Drawn(part).Joint, Drawn(next).Joint);

    private RigPart Drawn(string part) =>
        Find(part) is >= 0 and var i ? rig.Parts[i] : throw new ContentException(rig.File, 0, $"it has no part \"{part}\", which \"{motion.File}\" moves");

    /// <summary>
    /// Gives -1 if no part has the name, which callers test with &gt;= 0.
    /// </summary>
    private int Find(string part) => Array.FindIndex(rig.Parts, p => p.Name == part);

    private string Own(string part) => $"{rig.Name}.{part}";
}
