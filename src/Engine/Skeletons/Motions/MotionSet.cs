using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>Poses and animations for a kind of unit: content/motions/NAME.motion.json. A file may inherit from another one.</summary>
public sealed class MotionSet : IAsset<MotionSet>
{
    private readonly JObject _unitSections;

    private MotionSet(string file, JObject rules, JObject poses, JObject animations, JObject unitSections)
    {
        (File, RulesJson, Poses, Animations, _unitSections) = (file, rules, poses, animations, unitSections);
        Rules = Read<MotionRules>(rules);
        var neutral = poses["neutral"] ?? throw CreateError(poses, "there is no pose \"neutral\"");
        Channels = new Channels(Read<Dictionary<string, Numbers>>(neutral).ToDictionary(c => c.Key, c => c.Value.Values), Rules);
        FootIndices = [.. Rules.Legs.Keys.Where(Channels.Contains).Select(leg => Channels[leg].Start)];
    }

    internal string File { get; }

    internal MotionRules Rules { get; }

    internal Channels Channels { get; }

    /// <summary>Index of each foot's position in a pose. The next number is the foot's height.</summary>
    internal int[] FootIndices { get; }

    internal JObject Poses { get; }

    internal JObject Animations { get; }

    private JObject RulesJson { get; }

    public static MotionSet? Load(AssetStore assets, string name)
    {
        var file = $"motions/{name}.motion.json";
        if (assets.ReadText(file) is not { } text) return null;
        var json = Parse(file, text);
        JObject Section(string section) => json[section] as JObject ?? [];
        if ((string?)json["from"] is not { } from)
            return new MotionSet(file, Section("rig"), Section("poses"), Section("animations"), Section("heroes"));
        var inherited = assets.Get<MotionSet>(from.Replace(".motion.json", ""))
            ?? throw new ContentException(file, LineOf(json["from"]), $"it builds on \"{from}\", which can't be read");
        return new MotionSet(
            file,
            Merge(inherited.RulesJson, Section("rig"), deep: true),
            Merge(inherited.Poses, Section("poses")),
            Merge(inherited.Animations, Section("animations")),
            Section("heroes"));
    }

    /// <summary>Returns the "poses" or "animations" of one unit, merged with those of the unit that it inherits from, if any.</summary>
    internal JObject GetUnitSection(string unit, string section)
    {
        var json = _unitSections[unit];
        var ownSection = (json as JObject)?[section] as JObject ?? [];
        return (string?)(json is JObject ? json["from"] : json) is { } baseUnit ? Merge(GetUnitSection(baseUnit, section), ownSection) : ownSection;
    }

    internal T Read<T>(JToken token) => Guard(token, () => token.ToObject<T>()!);

    internal ContentException CreateError(JToken token, string problem) => new(File, LineOf(token), problem);

    private T Guard<T>(JToken token, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidCastException)
        {
            throw CreateError(token, error.Message);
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

    private static int LineOf(JToken? token) => token is IJsonLineInfo lineInfo ? lineInfo.LineNumber : 0;

    /// <summary>
    /// Merges two sections by name; <paramref name="overrides"/> has priority. <paramref name="deep"/> also merges the
    /// content of entries with the same name. A pose that inherits from its own name is always merged.
    /// </summary>
    private static JObject Merge(JObject inherited, JObject overrides, bool deep = false)
    {
        var merged = new JObject(inherited);
        foreach (var (name, value) in overrides)
            if (merged[name] is JObject old && value is JObject json && (deep || (string?)json["from"] == name))
            {
                merged[name] = Merge(old, json);
                if (!deep) merged[name]!["from"] = old["from"];
            }
            else merged[name] = value;
        return merged;
    }
}
