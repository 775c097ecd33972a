namespace Eightfold.Engine;

/// <summary>Reads what clips and tweens change, and the keys of a track.</summary>
internal sealed class TrackReader(ValueReader values, Action<Place, string> report)
{
    public FieldValue? ReadField(string path, Place place, ObjectNode node)
    {
        if (Find(path, place, node) is not var (target, member, property)) return null;
        if (property is not null) return new FieldValue(target, property);
        report(place, $"{member!.Name} can't change bit by bit");
        return null;
    }

    /// <summary>
    /// The keys of one member: <c>keys="0 -60, 0.3 0"</c>, time and value of each; or an element <c>key</c> for each,
    /// with <c>time</c> and <c>value</c>.
    /// </summary>
    public TrackValue? Read(Element element, ObjectNode node)
    {
        var field = element.Find("field") ?? new Setting("field", "", element.Place);
        if (element.Settings.Find(setting => setting.Name is not ("field" or "keys" or "linear")) is { } unknown)
            report(unknown.Place, $"a track has no \"{unknown.Name}\"");
        if (Find(field.Text, field.Place, node) is not var (target, member, property)) return null;

        var keys = Keys(element);
        var times = new float[keys.Count];
        var read = new object?[keys.Count];
        for (var i = 0; i < keys.Count; i++)
        {
            var (time, text, place) = keys[i];
            if (Literals.Read(typeof(float), time) is float seconds && (i == 0 || seconds > times[i - 1])) times[i] = seconds;
            else report(place, $"\"{time}\" is no time after the one before");
            if (values.ReadText(property is null ? member!.Type : typeof(Amount), text, place, node) is not FixedValue value) return null;
            read[i] = value.Shared;
        }
        if (keys.Count == 0)
        {
            report(element.Place, "a track needs keys");
            return null;
        }
        if (property is null) return new TrackValue(copy => new StepTrack(target.In(copy)!, member!, times, read));
        var amounts = Array.ConvertAll(read, value => (Amount)value!);
        var linear = element.Find("linear")?.Text == "true";
        return new TrackValue(copy => new SmoothTrack(new AnimatedField(target.In(copy)!, property), times, amounts, linear));
    }

    /// <summary>"title/icon:Image.color": an object, one of its components and a member. Only the last must be there.</summary>
    private (Value Target, Member? Member, TweenProperty<object>? Property)? Find(string path, Place place, ObjectNode node)
    {
        var colon = path.IndexOf(':');
        var found = colon < 0 ? node : node.Follow(path[..colon], _ => true).FirstOrDefault();
        var field = found is null ? null : FindMember(path[(colon + 1)..], found);
        if (field is null) report(place, $"there is no \"{path}\" to change");
        return field;
    }

    private static (Value, Member?, TweenProperty<object>?)? FindMember(string name, ObjectNode node)
    {
        if (AnimatedField.OfObject(name) is { } own) return (new ObjectValue(node.Index, AsTransform: true), null, own);
        if (name == "active") return (new ObjectValue(node.Index, AsTransform: false), Member.Find(typeof(SceneObject), "activeSelf"), null);
        var dot = name.IndexOf('.');
        foreach (var (index, type) in node.Components)
            if ((dot < 0 || type.Name == name[..dot]) && Member.Find(type, name[(dot + 1)..]) is { } member)
                return (new ComponentValue(index), member, AnimatedField.Of(member));
        return null;
    }

    private static List<(string Time, string Value, Place Place)> Keys(Element element)
    {
        if (element.Find("keys") is not { } written)
            return element.Children.ConvertAll(key => (key.Find("time")?.Text ?? "", key.Find("value")?.Text ?? "", key.Place));
        var keys = new List<(string, string, Place)>();
        foreach (var key in written.Text.Split(',', StringSplitOptions.TrimEntries))
        {
            var space = key.IndexOf(' ');
            keys.Add(space < 0 ? (key, "", written.Place) : (key[..space], key[(space + 1)..].Trim(), written.Place));
        }
        return keys;
    }
}
