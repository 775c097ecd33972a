using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>Resolves the poses of a motion set for one unit and makes its clips.</summary>
internal sealed class ClipBuilder(MotionSet set, string unit)
{
    private readonly Channels _channels = set.Channels;
    private readonly JObject _ownPoses = set.OwnOf(unit, "poses");
    private readonly Dictionary<string, float[]> _poses = [];

    /// <summary>All that the unit can play, by name; what is wrong is reported and left out.</summary>
    public Dictionary<string, Clip> BuildAll(Action<string> report)
    {
        var clips = new Dictionary<string, Clip>();
        var own = set.OwnOf(unit, "animations");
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
            catch (ContentException mistake)
            {
                report(mistake.Message);
            }
        }
    }

    /// <summary>A pose with all that it takes from others.</summary>
    public float[] Pose(string name, JToken? mentionedAt = null)
    {
        if (_poses.TryGetValue(name, out var known)) return known;
        var common = set.Poses[name] as JObject;
        var own = _ownPoses[name] as JObject;
        if (common is null && own is null) throw set.Mistake(mentionedAt ?? set.Poses, $"there is no pose \"{name}\"");
        _poses[name] = _channels.Neutral;
        var from = own?["from"] ?? common?["from"];
        var pose = from is null ? [.. _channels.Neutral] : (float[])Pose((string)from!, from).Clone();
        if (common is not null) Change(pose, common, except: own);
        if (own is not null) Change(pose, own);
        return _poses[name] = pose;
    }

    private void Change(float[] pose, JObject changes, JObject? except = null)
    {
        foreach (var (name, value) in changes)
        {
            if (name == "from" || except?[name] is not null) continue;
            if (!_channels.Has(name)) throw set.Mistake(value!, $"there is no channel \"{name}\"");
            var (start, count) = _channels[name];
            var numbers = value as JArray ?? [value!];
            if (numbers.Count > count) throw set.Mistake(value!, $"\"{name}\" has {count} numbers, not {numbers.Count}");
            for (var i = 0; i < numbers.Count; i++)
                if (numbers[i].Type != JTokenType.Null)
                    pose[start + i] = set.Read<float>(numbers[i]);
        }
    }

    private Clip Build(string name, JObject animation)
    {
        if (animation["keys"] is not JArray { Count: > 0 } list) throw set.Mistake(animation, $"\"{name}\" has no keys");
        var keys = new ClipKey[list.Count];
        for (var i = 0; i < keys.Length; i++) keys[i] = ReadKey((JArray)list[i], i == 0 ? null : keys[i - 1]);

        var loops = (bool?)animation["loop"] ?? false;
        var air = (bool?)animation["air"] ?? false;
        var speed = (float?)animation["speed"] ?? 0;
        var curves = new ClipCurves(_channels, keys, loops);
        foreach (var foot in set.Feet) curves.Plant(foot, speed > 0, air ? 0 : set.Rules.Step);
        return new Clip(_channels, [.. keys.Select(key => key.Frame)], curves.All, Delays((float?)animation["loose"] ?? 1))
        {
            Loops = loops,
            Air = air,
            Speed = speed,
            Mix = (float?)animation["mix"] ?? set.Rules.Mix,
            Buried = (bool?)animation["buried"] ?? false,
            Trail = (string?)animation["trail"] ?? "weapon",
            Events = [.. (animation["events"] ?? new JArray()).Select(e => new ClipEvent((float)e[0]!, (string)e[1]!)).OrderBy(e => e.Frame)],
            Smears = [.. (animation["smear"] ?? new JArray()).Select(s => new Vector2((float)s[0]!, (float)s[1]!))],
            Over = animation["over"] is JArray over ? [.. over.SelectMany(Numbers)] : null,
        };
    }

    private ClipKey ReadKey(JArray text, ClipKey? before)
    {
        var pose = (float[])Pose((string)text[1]!, text).Clone();
        var ease = KeyEase.Flow;
        foreach (var more in text.Skip(2))
            if (more is JObject changes) Change(pose, changes);
            else if (!Enum.TryParse((string?)more, ignoreCase: true, out ease)) throw set.Mistake(more, $"there is no ease \"{more}\"");
        // A weapon takes the short way round.
        foreach (var weapon in (ReadOnlySpan<string>)["weapon", "weaponBack"])
            if (before is not null && _channels.Find(weapon) is >= 0 and var i)
                pose[i] = before.Pose[i] + Angles.Turn(before.Pose[i], pose[i]);
        return new ClipKey((float)text[0], pose, ease);
    }

    private IEnumerable<int> Numbers(JToken channel)
    {
        var name = (string)channel!;
        if (!_channels.Has(name)) throw set.Mistake(channel, $"there is no channel \"{name}\"");
        var (start, count) = _channels[name];
        return Enumerable.Range(start, count);
    }

    private ClipDelays Delays(float loose)
    {
        var frames = _channels.Lag.Select(lag => lag * loose).Distinct().ToArray();
        return new ClipDelays(frames, [.. _channels.Lag.Select(lag => (byte)Array.IndexOf(frames, lag * loose))]);
    }
}

/// <summary>A pose at a frame, and how it is reached.</summary>
internal sealed record ClipKey(float Frame, float[] Pose, KeyEase Ease);

/// <summary>Flow, which nobody writes, is a curve through the keys; the others are named in the file.</summary>
internal enum KeyEase { Flow, Rest, Linear, In, Out, Hold }
