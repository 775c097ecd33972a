/*
 * Turns the attributes and nested elements of a template element into Value objects, which produce
 * the member values later, for each instance. ReadMembers handles a whole element: attribute texts
 * go to ReadText, nested elements through ReadNested or ReadItems to ReadObjectOrValue, which
 * returns to ReadMembers for a plain object and to ReadText for a simple value. The member's type
 * decides how a text is read. Problems go to the report callback with their location, and reading
 * continues without the value or with a substitute. RequiredAssets fills up as a side effect.
 */
using System.Collections;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>Reads the member values of components and of plain objects inside them.</summary>
internal sealed class ValueReader(AssetStore assets, Action<FileLocation, string> report)
{
    /// <summary>Assets that the values refer to.</summary>
    public List<IAsset> RequiredAssets { get; } = [];

    public static bool IsReference(Type type) =>
        type == typeof(SceneObject) || typeof(Transform).IsAssignableFrom(type) || typeof(SceneComponent).IsAssignableFrom(type);

    /// <summary>Creates a reference to an object, its transform or its component, depending on the type; null if it has no such component.</summary>
    public static Value? CreateReference(ObjectNode node, Type type)
    {
        if (type == typeof(SceneObject)) return new ObjectValue(node.Index, AsTransform: false);
        if (typeof(Transform).IsAssignableFrom(type)) return new ObjectValue(node.Index, AsTransform: true);
        // A negative index means that the object has no such component. ReadReference and ReadList
        // also use the resulting null to test whether an object on a path is suitable.
        return node.FindComponentIndex(type) is var componentIndex and >= 0 ? new ComponentValue(componentIndex) : null;
    }

    /// <summary>Reads attributes and nested elements as values for the members of a type.</summary>
    public IEnumerable<(Member Member, Value Value, FileLocation Location)> ReadMembers(Type type, TemplateElement element, ObjectNode node,
        string? ignoredAttribute = null) =>
        ReadAttributes(type, element, node, ignoredAttribute).Concat(ReadElements(type, element, node));

    /// <summary>
    /// Runs lazily, as does ReadElements: problems are reported and RequiredAssets is filled only
    /// while the caller enumerates, and a second enumeration would do both again.
    /// </summary>
    private IEnumerable<(Member, Value, FileLocation)> ReadAttributes(Type type, TemplateElement element, ObjectNode node, string? ignoredAttribute)
    {
        foreach (var (name, text, location) in element.Attributes)
        {
            if (name == ignoredAttribute) continue;
            if (Member.Find(type, name) is not { } member)
            {
                report(location, $"{type.Name} has no \"{name}\"");
                continue;
            }
            // A missing text is only reported, the key is still assigned. Without a localization
            // source there is nothing to check against.
            if (member.IsTextKey && assets.Localization.Source is not null && !assets.Localization.Contains(text))
                report(location, $"there is no text \"{text}\"");
            if (ReadText(member.Type, text, location, node) is { } value) yield return (member, value, location);
        }
    }

    private IEnumerable<(Member, Value, FileLocation)> ReadElements(Type type, TemplateElement element, ObjectNode node)
    {
        // Component children are grouped under the name of the member that takes children, so they
        // end up in one list even if their own names differ.
        var childList = Member.GetAll(type).Values.FirstOrDefault(member => member.TakesChildren);
        foreach (var group in element.Children.GroupBy(child => childList is not null && child.IsComponent ? childList.Name : child.Name))
        {
            var location = group.First().Location;
            // Elements named "track" are the items of a list named "tracks".
            var member = Member.Find(type, group.Key);
            // The group itself forms the list if only the plural is a member, or if the member
            // takes children. For another list member that is named directly, this stays null and
            // ReadNested looks for the items inside the element.
            var list = member is null ? Member.Find(type, group.Key + "s") : member == childList ? childList : null;
            if (list is not null && GetItemType(list.Type) is { } itemType)
                yield return (list, new ListValue(list.Type, itemType, ReadItems(itemType, group, node)), location);
            else if (member is null) report(location, $"{type.Name} has no \"{group.Key}\"");
            else if (ReadNested(member.Type, group.First(), node) is { } value) yield return (member, value, location);
        }
    }

    /// <summary>Reads the value of an attribute. Reports an invalid value and returns null.</summary>
    public Value? ReadText(Type type, string text, FileLocation location, ObjectNode node)
    {
        // The order matters. Assets precede references because IAsset is itself an interface, and
        // lists do because a member declared as an interface like IList would otherwise be looked
        // up as a component. A type handled before the literals must also be listed in IsSimple,
        // or its nested elements are read as plain objects.
        if (typeof(IAsset).IsAssignableFrom(type)) return ReadAsset(type, text, location);
        if (typeof(Delegate).IsAssignableFrom(type)) return ReadMethod(type, text, location, node);
        if (type == typeof(AnimatedField)) return new TrackReader(this, report).ReadField(text, location, node);
        if (GetItemType(type) is { } itemType) return ReadList(type, itemType, text, location, node);
        if (IsReference(type) || type.IsInterface) return ReadReference(type, text, location, node);
        if (Literals.Parse(type, text) is { } value) return new FixedValue(value);
        report(location, $"\"{text}\" is no {Literals.Describe(type)}");
        return null;
    }

    /// <summary>
    /// Returns a value even if the asset is missing, so the member is assigned: a placeholder for
    /// sprites and templates, null for other types. Placeholders enter RequiredAssets too, and an
    /// asset used twice enters twice.
    /// </summary>
    private FixedValue ReadAsset(Type type, string name, FileLocation location)
    {
        if (name.Length == 0) return new FixedValue(null);
        var asset = assets.FindAsset(type, name, out var problem);
        if (problem is not null) report(location, problem);
        if (type == typeof(Sprite)) asset ??= assets.Atlas.PlaceholderSprite;
        if (type == typeof(Template)) asset ??= Template.CreatePlaceholder(name);
        if (asset is not null) RequiredAssets.Add(asset);
        return new FixedValue(asset);
    }

    /// <summary>
    /// An empty path assigns null without a report. If several objects suit the path, the first is
    /// taken.
    /// </summary>
    private Value? ReadReference(Type type, string path, FileLocation location, ObjectNode node)
    {
        if (path.Length == 0) return new FixedValue(null);
        if (node.ResolvePath(path, found => CreateReference(found, type) is not null) is [var found, ..]) return CreateReference(found, type);
        report(location, $"there is no \"{path}\" with a {type.Name}");
        return null;
    }

    /// <summary>
    /// Blank parts are dropped, so "a, ;b" gives two items. A part that can't be read is reported
    /// and skipped, which shortens the list. A literal that contains a comma needs an element of
    /// its own, as the text is split first.
    /// </summary>
    private ListValue ReadList(Type type, Type itemType, string text, FileLocation location, ObjectNode node)
    {
        var items = new List<Value>();
        foreach (var part in text.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            if (part.EndsWith("/*") && IsReference(itemType))
            {
                var children = node.ResolvePath(part, found => CreateReference(found, itemType) is not null);
                if (children.Count == 0) report(location, $"there is no \"{part}\" with a {itemType.Name}");
                items.AddRange(children.ConvertAll(found => CreateReference(found, itemType)!));
            }
            else if (ReadText(itemType, part, location, node) is { } value) items.Add(value);
        return new ListValue(type, itemType, items);
    }

    /// <summary>Reads a listener: "Close" or "Choose(3)" is a method of a component on the object, or on the nearest ancestor that has one.</summary>
    private Value? ReadMethod(Type listenerType, string text, FileLocation location, ObjectNode node)
    {
        // For "Choose(3)" the bracket is at 6, which gives the name "Choose" and, further down,
        // the argument "3".
        var bracket = text.IndexOf('(');
        var name = bracket < 0 ? text : text[..bracket];
        for (var current = node; current is not null; current = current.Parent)
            foreach (var (index, type) in current.Components)
            {
                // The first component with a public method of this name ends the search, even if
                // ReadCall then rejects the method.
                if (type.GetMethods(BindingFlags.Instance | BindingFlags.Public).FirstOrDefault(method => method.Name == name) is not { } method) continue;
                // An exact match becomes a delegate directly and receives the event's argument.
                // Other methods go through ReadCall, so one without parameters can listen to an
                // event that passes a bool.
                return bracket < 0 && HasSignature(method, listenerType)
                    ? new MethodValue(index, method, listenerType)
                    : ReadCall(index, method, listenerType, bracket < 0 ? null : text[(bracket + 1)..].TrimEnd(')'), location);
            }
        report(location, $"no component here or above has a method {name}");
        return null;
    }

    /// <summary>
    /// Allows no argument for a method without parameters, or one literal for a method with one.
    /// The literal is parsed once, here, and reused for each instance.
    /// </summary>
    private CallValue? ReadCall(int componentIndex, MethodInfo method, Type listenerType, string? argument, FileLocation location)
    {
        var parameters = method.GetParameters();
        if (parameters.Length == 0 && argument is null) return new CallValue(componentIndex, MethodInvoker.Create(method), [], listenerType);
        if (parameters.Length == 1 && argument is not null && Literals.Parse(parameters[0].ParameterType, argument) is { } value)
            return new CallValue(componentIndex, MethodInvoker.Create(method), [value], listenerType);
        report(location, $"{method.DeclaringType!.Name}.{method.Name} can't be called like this");
        return null;
    }

    /// <summary>
    /// Types must be equal, not just assignable. A method without parameters that returns a value
    /// doesn't match a void listener, but still works through CallValue, which drops the result.
    /// </summary>
    private static bool HasSignature(MethodInfo method, Type listenerType)
    {
        var invoke = listenerType.GetMethod("Invoke")!;
        return method.ReturnType == invoke.ReturnType
            && method.GetParameters().Select(parameter => parameter.ParameterType)
                .SequenceEqual(invoke.GetParameters().Select(parameter => parameter.ParameterType));
    }

    /// <summary>Reads a list, dictionary, curve or plain object, or a simple value between the tags.</summary>
    private Value? ReadNested(Type type, TemplateElement element, ObjectNode node)
    {
        // A curve or list without child elements passes on to ReadObjectOrValue and then ReadText,
        // so a list can also be written as text between the tags.
        if (type == typeof(Curve) && element.Children.Count > 0) return ReadCurve(element, node);
        if (typeof(IDictionary).IsAssignableFrom(type)) return ReadMap(type, element, node);
        if (element.Children.Count > 0 && GetItemType(type) is { } itemType)
            return new ListValue(type, itemType, ReadItems(itemType, element.Children, node));
        return ReadObjectOrValue(type, element, node);
    }

    /// <summary>
    /// Items that can't be read were reported and are null here. OfType drops them.
    /// </summary>
    private List<Value> ReadItems(Type type, IEnumerable<TemplateElement> elements, ObjectNode node) =>
        elements.Select(element => ReadObjectOrValue(type, element, node)).OfType<Value>().ToList();

    /// <summary>
    /// The member's type must itself have the key and value types as its generic arguments. Entries
    /// with equal keys are both kept, and the later one wins when MapValue fills the dictionary.
    /// "key" is passed on as ignored, or it would be reported as unknown to the value.
    /// </summary>
    private MapValue ReadMap(Type type, TemplateElement element, ObjectNode node)
    {
        var (keyType, valueType) = (type.GenericTypeArguments[0], type.GenericTypeArguments[1]);
        var entries = new List<(object, Value)>();
        foreach (var child in element.Children)
            if (child.Find("key") is not { } key) report(child.Location, "an entry needs a key");
            else if (Literals.Parse(keyType, key.Text) is not { } parsed) report(key.Location, $"\"{key.Text}\" is no {Literals.Describe(keyType)}");
            else if (ReadObjectOrValue(valueType, child, node, ignoredAttribute: "key") is { } value) entries.Add((parsed, value));
        return new MapValue(type, entries);
    }

    /// <summary>
    /// The keys are resolved at once with a new buffer, not that of an instance, so they can't
    /// refer to an instance's objects. The finished curve is shared by the instances.
    /// </summary>
    private FixedValue ReadCurve(TemplateElement element, ObjectNode node)
    {
        var keys = element.Children.Select(child => ReadObjectOrValue(typeof(Curve.Key), child, node)).OfType<PlainObjectValue>();
        return new FixedValue(new Curve(keys.Select(key => (Curve.Key)key.Resolve(new InstanceBuffer(0, 0))).ToArray()));
    }

    /// <summary>
    /// Reads a plain object, or a simple value. An element whose name begins with a capital is an object of the class
    /// with that name. A simple value is in the attribute <c>value</c> or between the tags.
    /// </summary>
    private Value? ReadObjectOrValue(Type type, TemplateElement element, ObjectNode node, string? ignoredAttribute = null)
    {
        if (element.IsComponent)
        {
            // The declared type is only the base here: a member of an abstract type can hold an
            // object of a derived class that the element names.
            if (assets.Types.Find(element.Name, type) is { } named) return ReadPlainObject(named, element, node, ignoredAttribute);
            report(element.Location, $"there is no {type.Name} called {element.Name}");
            return null;
        }
        if (type == typeof(Track)) return new TrackReader(this, report).Read(element, node);
        if (!IsSimple(type)) return ReadPlainObject(type, element, node, ignoredAttribute);
        var value = element.Find("value");
        if (element.Attributes.Find(attribute => attribute.Name != "value" && attribute.Name != ignoredAttribute) is { } unknown)
            report(unknown.Location, $"{Literals.Describe(type)} has no \"{unknown.Name}\"");
        return ReadText(type, value?.Text ?? element.Text, value?.Location ?? element.Location, node);
    }

    /// <summary>
    /// Activator must be able to create the type later: a value type, or a class that isn't
    /// abstract and has a public constructor without parameters. ToList runs the lazy ReadMembers
    /// now, so problems are reported once, while reading, and not at each Resolve.
    /// </summary>
    private PlainObjectValue? ReadPlainObject(Type type, TemplateElement element, ObjectNode node, string? ignoredAttribute)
    {
        if (type.IsValueType || type is { IsAbstract: false } && type.GetConstructor(Type.EmptyTypes) is not null)
            return new PlainObjectValue(type, ReadMembers(type, element, node, ignoredAttribute).Select(parsed => (parsed.Member, parsed.Value)).ToList());
        report(element.Location, $"{type.Name} can't be written here");
        return null;
    }

    /// <summary>
    /// Mirrors the cases of ReadText. A type that is not simple is read member by member instead.
    /// </summary>
    private static bool IsSimple(Type type) =>
        Literals.CanParse(type) || typeof(IAsset).IsAssignableFrom(type) || typeof(Delegate).IsAssignableFrom(type)
        || type == typeof(AnimatedField) || IsReference(type) || type.IsInterface || GetItemType(type) is not null;

    /// <summary>Element type of a list or array; null for any other type.</summary>
    private static Type? GetItemType(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        if (!type.IsGenericType || typeof(IDictionary).IsAssignableFrom(type)) return null;
        var itemType = type.GenericTypeArguments[0];
        // Accepts List and the generic interfaces it implements. A nullable int also has one type
        // argument, but a List of int can't be assigned to it, so the result is null.
        return type.GenericTypeArguments.Length == 1 && type.IsAssignableFrom(typeof(List<>).MakeGenericType(itemType)) ? itemType : null;
    }
}
