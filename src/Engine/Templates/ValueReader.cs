using System.Collections;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>Reads the members of components and of the records inside them.</summary>
internal sealed class ValueReader(AssetStore assets, Action<Place, string> report)
{
    private const BindingFlags AnyInstance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>The assets that were named.</summary>
    public List<IAsset> Needs { get; } = [];

    public static bool IsReference(Type type) =>
        type == typeof(SceneObject) || typeof(Transform).IsAssignableFrom(type) || typeof(SceneComponent).IsAssignableFrom(type);

    /// <summary>An object, its transform or the component on it that has the type; null when it has none.</summary>
    public static Value? Refer(ObjectNode node, Type type)
    {
        if (type == typeof(SceneObject)) return new ObjectValue(node.Index, AsTransform: false);
        if (typeof(Transform).IsAssignableFrom(type)) return new ObjectValue(node.Index, AsTransform: true);
        return node.Find(type) is var component and >= 0 ? new ComponentValue(component) : null;
    }

    /// <summary>Attributes and nested elements, each as a member of the type with its value.</summary>
    public IEnumerable<(Member Member, Value Value, Place Place)> ReadMembers(Type type, Element element, ObjectNode node, string? except = null) =>
        ReadAttributes(type, element, node, except).Concat(ReadElements(type, element, node));

    private IEnumerable<(Member, Value, Place)> ReadAttributes(Type type, Element element, ObjectNode node, string? except)
    {
        foreach (var (name, text, place) in element.Settings)
        {
            if (name == except) continue;
            if (Member.Find(type, name) is not { } member)
            {
                report(place, $"{type.Name} has no \"{name}\"");
                continue;
            }
            if (member.IsTextKey && assets.Wording.Source is not null && !assets.Wording.Knows(text)) report(place, $"there is no text \"{text}\"");
            if (ReadText(member.Type, text, place, node) is { } value) yield return (member, value, place);
        }
    }

    private IEnumerable<(Member, Value, Place)> ReadElements(Type type, Element element, ObjectNode node)
    {
        var taker = Member.Of(type).Values.FirstOrDefault(member => member.TakesChildren);
        foreach (var group in element.Children.GroupBy(child => taker is not null && child.IsComponent ? taker.Name : child.Name))
        {
            var place = group.First().Place;
            // Elements named "track" are the items of a list named "tracks".
            var member = Member.Find(type, group.Key);
            var list = member is null ? Member.Find(type, group.Key + "s") : member == taker ? taker : null;
            if (list is not null && ItemType(list.Type) is { } item)
                yield return (list, new ListValue(list.Type, item, ReadItems(item, group, node)), place);
            else if (member is null) report(place, $"{type.Name} has no \"{group.Key}\"");
            else if (ReadNested(member.Type, group.First(), node) is { } value) yield return (member, value, place);
        }
    }

    /// <summary>What an attribute says; null when it is wrong, which is reported.</summary>
    public Value? ReadText(Type type, string text, Place place, ObjectNode node)
    {
        if (typeof(IAsset).IsAssignableFrom(type)) return ReadAsset(type, text, place);
        if (typeof(Delegate).IsAssignableFrom(type)) return ReadMethod(type, text, place, node);
        if (type == typeof(AnimatedField)) return new TrackReader(this, report).ReadField(text, place, node);
        if (ItemType(type) is { } item) return ReadList(type, item, text, place, node);
        if (IsReference(type) || type.IsInterface) return ReadReference(type, text, place, node);
        if (Literals.Read(type, text) is { } value) return new FixedValue(value);
        report(place, $"\"{text}\" is no {Literals.Describe(type)}");
        return null;
    }

    private FixedValue ReadAsset(Type type, string name, Place place)
    {
        if (name.Length == 0) return new FixedValue(null);
        var asset = assets.Find(type, name, out var problem);
        if (problem is not null) report(place, problem);
        if (type == typeof(Sprite)) asset ??= assets.Atlas.Missing;
        if (type == typeof(Template)) asset ??= Template.Missing(name);
        if (asset is not null) Needs.Add(asset);
        return new FixedValue(asset);
    }

    private Value? ReadReference(Type type, string path, Place place, ObjectNode node)
    {
        if (path.Length == 0) return new FixedValue(null);
        if (node.Follow(path, found => Refer(found, type) is not null) is [var found, ..]) return Refer(found, type);
        report(place, $"there is no \"{path}\" with a {type.Name}");
        return null;
    }

    private ListValue ReadList(Type type, Type item, string text, Place place, ObjectNode node)
    {
        var items = new List<Value>();
        foreach (var part in text.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            if (part.EndsWith("/*") && IsReference(item))
                items.AddRange(node.Follow(part, found => Refer(found, item) is not null).ConvertAll(found => Refer(found, item)!));
            else if (ReadText(item, part, place, node) is { } value) items.Add(value);
        return new ListValue(type, item, items);
    }

    /// <summary>"Close" or "Choose(3)": a method of the nearest component that has it, on the object or above.</summary>
    private Value? ReadMethod(Type listener, string text, Place place, ObjectNode node)
    {
        var bracket = text.IndexOf('(');
        var name = bracket < 0 ? text : text[..bracket];
        for (var at = node; at is not null; at = at.Parent)
            foreach (var (index, type) in at.Components)
            {
                if (type.GetMethods(AnyInstance).FirstOrDefault(method => method.Name == name && IsOpen(method)) is not { } method) continue;
                return bracket < 0 && Fits(method, listener)
                    ? new MethodValue(index, method, listener)
                    : ReadCall(index, method, listener, bracket < 0 ? null : text[(bracket + 1)..].TrimEnd(')'), place);
            }
        report(place, $"no component here or above has a method {name}");
        return null;
    }

    private CallValue? ReadCall(int component, MethodInfo method, Type listener, string? argument, Place place)
    {
        var wanted = method.GetParameters();
        if (wanted.Length == 0 && argument is null) return new CallValue(component, MethodInvoker.Create(method), [], listener);
        if (wanted.Length == 1 && argument is not null && Literals.Read(wanted[0].ParameterType, argument) is { } value)
            return new CallValue(component, MethodInvoker.Create(method), [value], listener);
        report(place, $"{method.DeclaringType!.Name}.{method.Name} can't be called like this");
        return null;
    }

    private static bool IsOpen(MethodInfo method) => method.IsPublic || method.IsDefined(typeof(FromTemplateAttribute));

    private static bool Fits(MethodInfo method, Type listener)
    {
        var given = listener.GetMethod("Invoke")!;
        return method.ReturnType == given.ReturnType
            && method.GetParameters().Select(parameter => parameter.ParameterType)
                .SequenceEqual(given.GetParameters().Select(parameter => parameter.ParameterType));
    }

    /// <summary>A list, map, curve or record, or a plain value written between the tags.</summary>
    private Value? ReadNested(Type type, Element element, ObjectNode node)
    {
        if (type == typeof(Curve) && element.Children.Count > 0) return ReadCurve(element, node);
        if (typeof(IDictionary).IsAssignableFrom(type)) return ReadMap(type, element, node);
        if (element.Children.Count > 0 && ItemType(type) is { } item)
            return new ListValue(type, item, ReadItems(item, element.Children, node));
        return ReadItem(type, element, node);
    }

    private List<Value> ReadItems(Type type, IEnumerable<Element> elements, ObjectNode node) =>
        elements.Select(element => ReadItem(type, element, node)).OfType<Value>().ToList();

    private MapValue ReadMap(Type type, Element element, ObjectNode node)
    {
        var (keyType, valueType) = (type.GenericTypeArguments[0], type.GenericTypeArguments[1]);
        var entries = new List<(object, Value)>();
        foreach (var child in element.Children)
            if (child.Find("key") is not { } key) report(child.Place, "an entry needs a key");
            else if (Literals.Read(keyType, key.Text) is not { } read) report(key.Place, $"\"{key.Text}\" is no {Literals.Describe(keyType)}");
            else if (ReadItem(valueType, child, node, except: "key") is { } value) entries.Add((read, value));
        return new MapValue(type, entries);
    }

    private FixedValue ReadCurve(Element element, ObjectNode node)
    {
        var keys = element.Children.Select(child => ReadItem(typeof(Curve.Key), child, node)).OfType<RecordValue>();
        return new FixedValue(new Curve(keys.Select(key => (Curve.Key)key.In(new Copy(0, 0))).ToArray()));
    }

    /// <summary>
    /// A record by its members, one of a certain class where the element has its name; or a plain value, in the attribute
    /// <c>value</c> or between the tags.
    /// </summary>
    private Value? ReadItem(Type type, Element element, ObjectNode node, string? except = null)
    {
        if (element.IsComponent)
        {
            if (assets.Types.Find(element.Name, type) is { } named) return ReadRecord(named, element, node, except);
            report(element.Place, $"there is no {type.Name} called {element.Name}");
            return null;
        }
        if (type == typeof(Track)) return new TrackReader(this, report).Read(element, node);
        if (!IsPlain(type)) return ReadRecord(type, element, node, except);
        var value = element.Find("value");
        if (element.Settings.Find(setting => setting.Name != "value" && setting.Name != except) is { } unknown)
            report(unknown.Place, $"{Literals.Describe(type)} has no \"{unknown.Name}\"");
        return ReadText(type, value?.Text ?? element.Text, value?.Place ?? element.Place, node);
    }

    private RecordValue? ReadRecord(Type type, Element element, ObjectNode node, string? except)
    {
        if (type.IsValueType || type is { IsAbstract: false } && type.GetConstructor(Type.EmptyTypes) is not null)
            return new RecordValue(type, ReadMembers(type, element, node, except).Select(read => (read.Member, read.Value)).ToList());
        report(element.Place, $"{type.Name} can't be written here");
        return null;
    }

    private static bool IsPlain(Type type) =>
        Literals.CanRead(type) || typeof(IAsset).IsAssignableFrom(type) || typeof(Delegate).IsAssignableFrom(type)
        || type == typeof(AnimatedField) || IsReference(type) || type.IsInterface || ItemType(type) is not null;

    /// <summary>What a list or array holds; null for anything else.</summary>
    private static Type? ItemType(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        if (!type.IsGenericType || typeof(IDictionary).IsAssignableFrom(type)) return null;
        var item = type.GenericTypeArguments[0];
        return type.GenericTypeArguments.Length == 1 && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item : null;
    }
}
