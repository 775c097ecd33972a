using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>
/// Poses and animations for a kind of unit: content/motions/NAME.motion.json. One file may build on another.
/// </summary>
public sealed class MotionSet : IAsset<MotionSet>
{
    private readonly JObject _heroes;

    private MotionSet(string file, JObject rules, JObject poses, JObject animations, JObject heroes)
    {
        (File, RulesText, Poses, Animations, _heroes) = (file, rules, poses, animations, heroes);
        Rules = Read<MotionRules>(rules);
        var neutral = poses["neutral"] ?? throw Mistake(poses, "there is no pose \"neutral\"");
        Channels = new Channels(Read<Dictionary<string, Numbers>>(neutral).ToDictionary(c => c.Key, c => c.Value.All), Rules);
        Feet = [.. Rules.Legs.Keys.Where(Channels.Has).Select(leg => Channels[leg].Start)];
    }

    internal string File { get; }

    internal MotionRules Rules { get; }

    internal Channels Channels { get; }

    /// <summary>Where the places of the soles stand; the height of each follows.</summary>
    internal int[] Feet { get; }

    internal JObject Poses { get; }

    internal JObject Animations { get; }

    private JObject RulesText { get; }

    public static MotionSet? Load(AssetStore assets, string name)
    {
        var file = $"motions/{name}.motion.json";
        if (assets.Text(file) is not { } text) return null;
        var own = Parse(file, text);
        JObject Section(string section) => own[section] as JObject ?? [];
        if ((string?)own["from"] is not { } from)
            return new MotionSet(file, Section("rig"), Section("poses"), Section("animations"), Section("heroes"));
        var below = assets.Get<MotionSet>(from.Replace(".motion.json", ""))
            ?? throw new ContentException(file, Line(own["from"]), $"it builds on \"{from}\", which can't be read");
        return new MotionSet(
            file,
            Over(below.RulesText, Section("rig"), deep: true),
            Over(below.Poses, Section("poses")),
            Over(below.Animations, Section("animations")),
            Section("heroes"));
    }

    /// <summary>What one unit has of its own, "poses" or "animations": over those of another that it is built like, if it names one.</summary>
    internal JObject OwnOf(string unit, string section)
    {
        var own = _heroes[unit];
        var mine = (own as JObject)?[section] as JObject ?? [];
        return (string?)(own is JObject ? own["from"] : own) is { } like ? Over(OwnOf(like, section), mine) : mine;
    }

    internal T Read<T>(JToken token) => Guard(token, () => token.ToObject<T>()!);

    internal ContentException Mistake(JToken token, string problem) => new(File, Line(token), problem);

    private T Guard<T>(JToken token, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidCastException)
        {
            throw Mistake(token, error.Message);
        }
    }

    private static JObject Parse(string file, string text)
    {
        try
        {
            return JObject.Parse(text);
        }
        catch (JsonReaderException error)
        {
            throw new ContentException(file, error.LineNumber, error.Message);
        }
    }

    private static int Line(JToken? token) => token is IJsonLineInfo place ? place.LineNumber : 0;

    /// <summary>
    /// One section laid over another, name by name. <paramref name="deep"/> goes one step further down, and so does a
    /// pose that builds on the one of its own name.
    /// </summary>
    private static JObject Over(JObject below, JObject above, bool deep = false)
    {
        var merged = new JObject(below);
        foreach (var (name, value) in above)
            if (merged[name] is JObject old && value is JObject own && (deep || (string?)own["from"] == name))
            {
                merged[name] = Over(old, own);
                if (!deep) merged[name]!["from"] = old["from"];
            }
            else merged[name] = value;
        return merged;
    }
}
