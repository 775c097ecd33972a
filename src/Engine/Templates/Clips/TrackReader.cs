/*
 * Turns the paths and key texts of clips and tweens into values from which each instance of a
 * template gets its own field or track. ReadField and Read both look up their path with Find,
 * which chooses the object, and FindMember, which chooses the member. A member without a property
 * can't be interpolated, only set in steps, which Read accepts and ReadField reports. Targets are
 * resolved later, for a given instance, so reading needs none.
 */
namespace Eightfold.Engine;

/// <summary>Reads the animated members of clips and tweens, and the keys of tracks.</summary>
internal sealed class TrackReader(ValueReader valueReader, Action<FileLocation, string> report)
{
    public AnimatedFieldValue? ReadField(string path, FileLocation location, ObjectNode node)
    {
        if (Find(path, location, node) is not var (target, member, property)) return null;
        if (property is not null) return new AnimatedFieldValue(target, property);
        report(location, $"{member!.Name} can't change bit by bit");
        return null;
    }

    /// <summary>
    /// Reads a track. Its keys are written as <c>keys="0 -60, 0.3 0"</c> (time and value of each), or as child elements
    /// <c>key</c> with the attributes <c>time</c> and <c>value</c>.
    /// </summary>
    public TrackValue? Read(TemplateElement element, ObjectNode node)
    {
        var field = element.Find("field") ?? new AttributeNode("field", "", element.Location);
        if (element.Attributes.Find(attribute => attribute.Name is not ("field" or "keys" or "linear")) is { } unknown)
            report(unknown.Location, $"a track has no \"{unknown.Name}\"");
        if (Find(field.Text, field.Location, node) is not var (target, member, property)) return null;

        var keys = ReadKeys(element);
        var times = new float[keys.Count];
        var keyValues = new object?[keys.Count];
        for (var i = 0; i < keys.Count; i++)
        {
            var (time, text, location) = keys[i];
            // Times must rise strictly, because Track.Apply scans them in order: in "0 1, 0.5 2,
            // 0.5 3" the third key is reported. A rejected time stays 0 and the loop goes on, so
            // later keys are checked too.
            if (Literals.Parse(typeof(float), time) is float seconds && (i == 0 || seconds > times[i - 1])) times[i] = seconds;
            else report(location, $"\"{time}\" is no time after the one before");
            if (valueReader.ReadText(property is null ? member!.Type : typeof(AnimatedValue), text, location, node) is not FixedValue value) return null;
            keyValues[i] = value.SharedValue;
        }
        // Track.Length reads the last time and would fail on an empty array. Only child elements
        // can lead here, since an empty keys attribute still splits into one key.
        if (keys.Count == 0)
        {
            report(element.Location, "a track needs keys");
            return null;
        }
        // The target is resolved for each instance, but the key arrays are shared by the tracks
        // created here, so a track mustn't change them.
        if (property is null) return new TrackValue(instance => new StepTrack(target.Resolve(instance)!, member!, times, keyValues));
        var animatedValues = Array.ConvertAll(keyValues, value => (AnimatedValue)value!);
        var isLinear = element.Find("linear")?.Text == "true";
        return new TrackValue(instance => new SmoothTrack(new AnimatedField(target.Resolve(instance)!, property), times, animatedValues, isLinear));
    }

    /// <summary>Resolves "title/icon:Image.color": an object, one of its components and a member. Only the member is mandatory.</summary>
    private (Value Target, Member? Member, TweenProperty<object>? Property)? Find(string path, FileLocation location, ObjectNode node)
    {
        // Without a colon the index is −1, so the whole path names a member of the node itself. In
        // "title/icon:color", "title/icon" is resolved from the node and "color" is looked up
        // there.
        var colon = path.IndexOf(':');
        var found = colon < 0 ? node : node.ResolvePath(path[..colon], _ => true).FirstOrDefault();
        var field = found is null ? null : FindMember(path[(colon + 1)..], found);
        if (field is null) report(location, $"there is no \"{path}\" to change");
        return field;
    }

    /// <summary>
    /// Transform names win over members of components, so a component's own "size" needs its type
    /// in front, as in "Image.size". Otherwise the first component with a matching member is taken.
    /// </summary>
    private static (Value, Member?, TweenProperty<object>?)? FindMember(string name, ObjectNode node)
    {
        if (AnimatedField.GetTransformProperty(name) is { } transformProperty) return (new ObjectValue(node.Index, AsTransform: true), null, transformProperty);
        if (name == "active") return (new ObjectValue(node.Index, AsTransform: false), Member.Find(typeof(SceneObject), "activeSelf"), null);
        var dot = name.IndexOf('.');
        foreach (var (index, type) in node.Components)
            if ((dot < 0 || type.Name == name[..dot]) && Member.Find(type, name[(dot + 1)..]) is { } member)
                return (new ComponentValue(index), member, AnimatedField.CreateProperty(member));
        return null;
    }

    private static List<(string Time, string Value, FileLocation Location)> ReadKeys(TemplateElement element)
    {
        if (element.Find("keys") is not { } attribute)
            return element.Children.ConvertAll(key => (key.Find("time")?.Text ?? "", key.Find("value")?.Text ?? "", key.Location));
        var keys = new List<(string, string, FileLocation)>();
        foreach (var key in attribute.Text.Split(',', StringSplitOptions.TrimEntries))
        {
            // Only the first space separates, so "0.3 10 20" gives the time "0.3" and the value
            // "10 20".
            var space = key.IndexOf(' ');
            keys.Add(space < 0 ? (key, "", attribute.Location) : (key[..space], key[(space + 1)..].Trim(), attribute.Location));
        }
        return keys;
    }
}
