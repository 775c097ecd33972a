/*
 * Merges a unit's JSON with the common motion set and turns it into clips that can be sampled.
 * BuildAll chooses the common or the unit's version of each animation, and Build reads its keys in
 * order. Each key starts from a pose that ResolvePose merges along its "from" chain, then applies
 * its own changes. ClipCurves turns the finished keys into cubics, which are adjusted for planted
 * feet before the clip is created. All animations share the cache of resolved poses, so its arrays
 * must be copied before they are changed.
 */
using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>Builds the clips of one unit from the poses and animations of its motion set.</summary>
internal sealed class ClipBuilder(MotionSet motionSet, string unit)
{
    private readonly Channels _channels = motionSet.Channels;
    private readonly JObject _unitPoses = motionSet.GetUnitSection(unit, "poses");
    private readonly Dictionary<string, float[]> _poses = [];

    /// <summary>Builds all animations of the unit, by name. Invalid ones are reported and skipped.</summary>
    public Dictionary<string, SkeletonClip> BuildAll(Action<string> report)
    {
        var clips = new Dictionary<string, SkeletonClip>();
        var unitOverrides = motionSet.GetUnitSection(unit, "animations");
        // An animation of the unit replaces the common one as a whole, whereas poses are merged
        // channel by channel.
        foreach (var (name, animation) in motionSet.Animations)
            if (unitOverrides[name] is null)
                Add(name, animation);
        foreach (var (name, animation) in unitOverrides) Add(name, animation);
        return clips;

        void Add(string name, JToken? animation)
        {
            try
            {
                // The entry is set only after Build has returned, so an animation that throws
                // leaves none behind.
                clips[name] = Build(name, (JObject)animation!);
            }
            catch (ContentException error)
            {
                report(error.Message);
            }
        }
    }

    /// <summary>Resolves a pose, including the values that it inherits from other poses.</summary>
    /// <param name="reference">JSON element that names the pose, for the line number in error messages.</param>
    public float[] ResolvePose(string name, JToken? reference = null)
    {
        if (_poses.TryGetValue(name, out var resolved)) return resolved;
        var commonPose = motionSet.Poses[name] as JObject;
        var unitOverrides = _unitPoses[name] as JObject;
        if (commonPose is null && unitOverrides is null) throw motionSet.CreateError(reference ?? motionSet.Poses, $"there is no pose \"{name}\"");
        // Ends the recursion if poses inherit from each other.
        _poses[name] = _channels.NeutralPose;
        // The unit's "from" wins over the common one, even if the unit changes nothing else.
        var from = unitOverrides?["from"] ?? commonPose?["from"];
        // The copy keeps the changes below out of the parent's cached array.
        var pose = from is null ? [.. _channels.NeutralPose] : (float[])ResolvePose((string)from!, from).Clone();
        // A channel that the unit mentions is skipped here entirely, not number by number. With
        // "at" as [3, 5] in the common pose and [null, 2] in the unit's, x comes from the
        // inherited pose, not from the 3.
        if (commonPose is not null) ApplyChanges(pose, commonPose, ignoredChannels: unitOverrides);
        if (unitOverrides is not null) ApplyChanges(pose, unitOverrides);
        return _poses[name] = pose;
    }

    private void ApplyChanges(float[] pose, JObject changes, JObject? ignoredChannels = null)
    {
        foreach (var (name, value) in changes)
        {
            if (name == "from" || ignoredChannels?[name] is not null) continue;
            if (!_channels.Contains(name)) throw motionSet.CreateError(value!, $"there is no channel \"{name}\"");
            var (start, count) = _channels[name];
            // A lone number counts as an array of one. Numbers that are null or left out at the
            // end keep the value already in the pose.
            var numbers = value as JArray ?? [value!];
            if (numbers.Count > count) throw motionSet.CreateError(value!, $"\"{name}\" has {count} numbers, not {numbers.Count}");
            for (var i = 0; i < numbers.Count; i++)
                if (numbers[i].Type != JTokenType.Null)
                    pose[start + i] = motionSet.Read<float>(numbers[i]);
        }
    }

    private SkeletonClip Build(string name, JObject animation)
    {
        if (animation["keys"] is not JArray { Count: > 0 } list) throw motionSet.CreateError(animation, $"\"{name}\" has no keys");
        var keys = new ClipKey[list.Count];
        // Each key needs the finished previous one, because weapon angles continue from it: after
        // 170, a pose with −170 becomes 190, so the weapon turns by 20 degrees instead of back by
        // 340. Angles may therefore exceed 180.
        for (var i = 0; i < keys.Length; i++) keys[i] = ReadKey((JArray)list[i], i == 0 ? null : keys[i - 1]);

        var loops = (bool?)animation["loop"] ?? false;
        var isAirborne = (bool?)animation["air"] ?? false;
        var speed = (float?)animation["speed"] ?? 0;
        var curves = new ClipCurves(_channels, keys, loops);
        // Must follow the constructor of ClipCurves, since it overwrites or adds to the
        // coefficients made there. A step height of 0 adds no lift in the air.
        foreach (var foot in motionSet.FootIndices) curves.PlantFoot(foot, speed > 0, isAirborne ? 0 : motionSet.Rules.RelativeStepHeight);
        return new SkeletonClip(_channels, [.. keys.Select(key => key.Frame)], curves.Coefficients, CreateDelays((float?)animation["loose"] ?? 1))
        {
            Loops = loops,
            IsAirborne = isAirborne,
            GroundSpeed = speed,
            BlendFrames = (float?)animation["mix"] ?? motionSet.Rules.BlendFrames,
            HidesBelowGround = (bool?)animation["buried"] ?? false,
            SmearPartName = (string?)animation["trail"] ?? "weapon",
            Events = [.. (animation["events"] ?? new JArray()).Select(e => new ClipEvent((float)e[0]!, (string)e[1]!)).OrderBy(e => e.Frame)],
            Smears = [.. (animation["smear"] ?? new JArray()).Select(s => new Vector2((float)s[0]!, (float)s[1]!))],
            OverriddenIndices = animation["over"] is JArray over ? [.. over.SelectMany(IndicesOf)] : null,
        };
    }

    /// <summary>
    /// A key is [frame, pose, options...]. Objects among the options change the pose, strings set
    /// the ease, and later ones win.
    /// </summary>
    private ClipKey ReadKey(JArray keyJson, ClipKey? previous)
    {
        var pose = (float[])ResolvePose((string)keyJson[1]!, keyJson).Clone();
        var ease = KeyEase.Flow;
        foreach (var option in keyJson.Skip(2))
            if (option is JObject changes) ApplyChanges(pose, changes);
            else if (!Enum.TryParse((string?)option, ignoreCase: true, out ease)) throw motionSet.CreateError(option, $"there is no ease \"{option}\"");
        // Weapons rotate the short way round.
        foreach (var weapon in (ReadOnlySpan<string>)["weapon", "weaponBack"])
            if (previous is not null && _channels.IndexOf(weapon) is >= 0 and var i)
                pose[i] = previous.Pose[i] + Angles.ShortestRotation(previous.Pose[i], pose[i]);
        return new ClipKey((float)keyJson[0], pose, ease);
    }

    private IEnumerable<int> IndicesOf(JToken channel)
    {
        var name = (string)channel!;
        if (!_channels.Contains(name)) throw motionSet.CreateError(channel, $"there is no channel \"{name}\"");
        var (start, count) = _channels[name];
        return Enumerable.Range(start, count);
    }

    /// <summary>
    /// With lags 0, 2, 4, 2 and a factor of 0.5, Frames is 0, 1, 2 and Of is 0, 1, 2, 1. A factor
    /// of 0 leaves one look-up for the whole pose.
    /// </summary>
    private ClipDelays CreateDelays(float delayFactor)
    {
        var frames = _channels.Delays.Select(lag => lag * delayFactor).Distinct().ToArray();
        // Repeats the same multiplication as above, so that the search finds exactly equal floats.
        // An index has to fit into a byte.
        return new ClipDelays(frames, [.. _channels.Delays.Select(lag => (byte)Array.IndexOf(frames, lag * delayFactor))]);
    }
}

/// <summary>A pose at a frame, and the easing towards it.</summary>
internal sealed record ClipKey(float Frame, float[] Pose, KeyEase Ease);

/// <summary>
/// Easing towards a key. Flow, a smooth curve through the keys, is the default. Rest comes to a stop at the key, and
/// Hold keeps the previous pose until then.
/// </summary>
internal enum KeyEase { Flow, Rest, Linear, In, Out, Hold }
