using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>Builds the clips of one unit from the poses and animations of its motion set.</summary>
internal sealed class ClipBuilder(MotionSet set, string unit)
{
    private readonly Channels _channels = set.Channels;
    private readonly JObject _ownPoses = set.GetUnitSection(unit, "poses");
    private readonly Dictionary<string, float[]> _poses = [];

    /// <summary>Builds all animations of the unit, by name. Invalid ones are reported and skipped.</summary>
    public Dictionary<string, Clip> BuildAll(Action<string> report)
    {
        var clips = new Dictionary<string, Clip>();
        var own = set.GetUnitSection(unit, "animations");
        foreach (var (name, animation) in set.Animations)
            if (own[name] is null)
                Add(name, animation);
        foreach (var (name, animation) in own) Add(name, animation);
        return clips;

        void Add(string name, JToken? animation)
        {
            try
            {
                clips[name] = Build(name, (JObject)animation!);
            }
            catch (ContentException error)
            {
                report(error.Message);
            }
        }
    }

    /// <summary>Resolves a pose, including the values that it inherits from other poses.</summary>
    public float[] ResolvePose(string name, JToken? mentionedAt = null)
    {
        if (_poses.TryGetValue(name, out var resolved)) return resolved;
        var common = set.Poses[name] as JObject;
        var own = _ownPoses[name] as JObject;
        if (common is null && own is null) throw set.CreateError(mentionedAt ?? set.Poses, $"there is no pose \"{name}\"");
        _poses[name] = _channels.Neutral;
        var from = own?["from"] ?? common?["from"];
        var pose = from is null ? [.. _channels.Neutral] : (float[])ResolvePose((string)from!, from).Clone();
        if (common is not null) ApplyChanges(pose, common, ignored: own);
        if (own is not null) ApplyChanges(pose, own);
        return _poses[name] = pose;
    }

    private void ApplyChanges(float[] pose, JObject changes, JObject? ignored = null)
    {
        foreach (var (name, value) in changes)
        {
            if (name == "from" || ignored?[name] is not null) continue;
            if (!_channels.Contains(name)) throw set.CreateError(value!, $"there is no channel \"{name}\"");
            var (start, count) = _channels[name];
            var numbers = value as JArray ?? [value!];
            if (numbers.Count > count) throw set.CreateError(value!, $"\"{name}\" has {count} numbers, not {numbers.Count}");
            for (var i = 0; i < numbers.Count; i++)
                if (numbers[i].Type != JTokenType.Null)
                    pose[start + i] = set.Read<float>(numbers[i]);
        }
    }

    private Clip Build(string name, JObject animation)
    {
        if (animation["keys"] is not JArray { Count: > 0 } list) throw set.CreateError(animation, $"\"{name}\" has no keys");
        var keys = new ClipKey[list.Count];
        for (var i = 0; i < keys.Length; i++) keys[i] = ReadKey((JArray)list[i], i == 0 ? null : keys[i - 1]);

        var loops = (bool?)animation["loop"] ?? false;
        var isAirborne = (bool?)animation["air"] ?? false;
        var speed = (float?)animation["speed"] ?? 0;
        var curves = new ClipCurves(_channels, keys, loops);
        foreach (var foot in set.Feet) curves.PlantFoot(foot, speed > 0, isAirborne ? 0 : set.Rules.Step);
        return new Clip(_channels, [.. keys.Select(key => key.Frame)], curves.Coefficients, CreateDelays((float?)animation["loose"] ?? 1))
        {
            Loops = loops,
            IsAirborne = isAirborne,
            Speed = speed,
            Mix = (float?)animation["mix"] ?? set.Rules.Mix,
            HidesBelowGround = (bool?)animation["buried"] ?? false,
            SmearPart = (string?)animation["trail"] ?? "weapon",
            Events = [.. (animation["events"] ?? new JArray()).Select(e => new ClipEvent((float)e[0]!, (string)e[1]!)).OrderBy(e => e.Frame)],
            Smears = [.. (animation["smear"] ?? new JArray()).Select(s => new Vector2((float)s[0]!, (float)s[1]!))],
            OverriddenNumbers = animation["over"] is JArray over ? [.. over.SelectMany(IndicesOf)] : null,
        };
    }

    private ClipKey ReadKey(JArray text, ClipKey? previous)
    {
        var pose = (float[])ResolvePose((string)text[1]!, text).Clone();
        var ease = KeyEase.Flow;
        foreach (var option in text.Skip(2))
            if (option is JObject changes) ApplyChanges(pose, changes);
            else if (!Enum.TryParse((string?)option, ignoreCase: true, out ease)) throw set.CreateError(option, $"there is no ease \"{option}\"");
        // Weapons rotate the short way round.
        foreach (var weapon in (ReadOnlySpan<string>)["weapon", "weaponBack"])
            if (previous is not null && _channels.IndexOf(weapon) is >= 0 and var i)
                pose[i] = previous.Pose[i] + Angles.ShortestRotation(previous.Pose[i], pose[i]);
        return new ClipKey((float)text[0], pose, ease);
    }

    private IEnumerable<int> IndicesOf(JToken channel)
    {
        var name = (string)channel!;
        if (!_channels.Contains(name)) throw set.CreateError(channel, $"there is no channel \"{name}\"");
        var (start, count) = _channels[name];
        return Enumerable.Range(start, count);
    }

    private ClipDelays CreateDelays(float lagFactor)
    {
        var frames = _channels.Lag.Select(lag => lag * lagFactor).Distinct().ToArray();
        return new ClipDelays(frames, [.. _channels.Lag.Select(lag => (byte)Array.IndexOf(frames, lag * lagFactor))]);
    }
}

/// <summary>A pose at a frame, and the easing towards it.</summary>
internal sealed record ClipKey(float Frame, float[] Pose, KeyEase Ease);

/// <summary>
/// Easing towards a key. Flow, a smooth curve through the keys, is the default. Rest comes to a stop at the key, and
/// Hold keeps the previous pose until then.
/// </summary>
internal enum KeyEase { Flow, Rest, Linear, In, Out, Hold }
