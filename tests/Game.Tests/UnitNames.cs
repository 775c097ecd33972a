/*
 * Resolves the strings in a unit's component properties against what the unit can actually play or
 * show, and returns those that lead nowhere. Unknown creates an instance, which learns names from
 * skeletons and sounds, and then lets CheckAll and Check read the properties by reflection.
 * Looking up a name can discover an effect, which IsEffect puts in a queue; Unknown creates each
 * queued effect, learns its names and checks it in the same way. Names and visited objects are
 * kept until the queue is empty, so later effects also profit from names learned earlier.
 */
using System.Collections;
using System.Reflection;

namespace Eightfold.Tests;

/// <summary>
/// Checks every name that a unit's templates refer to. It has to be an animation, animation event, skin or part of one
/// of the unit's skeletons, or one of its sounds, or else an effect or text key.
/// </summary>
internal sealed class UnitNames
{
    /// <summary>
    /// Static, so the reflection work for a type is done once and shared by the checks of all
    /// units.
    /// </summary>
    private static readonly Dictionary<Type, List<PropertyInfo>> Properties = [];
    private static readonly Dictionary<Type, object> Fresh = [];

    private readonly HashSet<string> _known = ["", OffscreenCharge.PassStartEvent, AttackRunner.HitEvent];
    /// <summary>
    /// Identity counts here, not equality. This ends recursion through objects that refer to each
    /// other without skipping a different object that happens to be equal.
    /// </summary>
    private readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);
    private readonly List<Skeleton> _figures = [];
    /// <summary>
    /// Effects that were found but not yet checked themselves.
    /// </summary>
    private readonly Queue<string> _effects = [];
    private readonly PlayerHero? _hero;

    private UnitNames(SceneObject unit)
    {
        _hero = unit.Get<PlayerController>()?.PlayerHero;
        Learn(unit);
        var voices = new List<SoundController>();
        unit.GetAllInChildren(voices, includeInactive: true);
        foreach (var voice in voices) _known.UnionWith(voice.Sounds.Keys);
    }

    /// <summary>Returns a message for each unknown name, with the files and lines that contain it.</summary>
    public static List<string> Unknown(SceneObject unit)
    {
        var names = new UnitNames(unit);
        // The set has to be built before the loop starts: enumerating the lazy checks is what puts
        // the first effects in the queue.
        var unknown = names.CheckAll(unit).ToHashSet();
        while (names._effects.TryDequeue(out var effect))
        {
            var shown = World.Assets.Template(effect)!.CreateInactive();
            // Has to come before CheckAll, or names from the effect's own skeleton would be
            // reported as unknown.
            names.Learn(shown);
            unknown.UnionWith(names.CheckAll(shown));
            // Safe to remove only after UnionWith, which enumerates the checks and so reads the
            // object's properties.
            shown.DestroyNow();
        }
        return [.. unknown.Select(unknown => $"{Find(unknown.Name)}: {unit.Name} has nothing called \"{unknown.Name}\" ({unknown.Member})")];
    }

    /// <summary>Adds the names that the object's skeletons define. Some effects have a skeleton of their own.</summary>
    private void Learn(SceneObject owner)
    {
        owner.GetAllInChildren(_figures, includeInactive: true);
        foreach (var figure in _figures)
            if (figure.Data is { } data)
            {
                _known.UnionWith(data.Animations);
                _known.UnionWith(data.Skins);
                // Events belong to single animations, so they are collected from each animation in
                // turn.
                _known.UnionWith(data.Animations.SelectMany(data.Events).Select(happening => happening.Name));
            }
    }

    private IEnumerable<(string Name, string Member)> CheckAll(SceneObject owner)
    {
        var components = new List<SceneComponent>();
        owner.GetAllInChildren(components, includeInactive: true);
        // SelectMany is lazy, so the checks and their additions to the queue happen while the
        // caller enumerates.
        return components.SelectMany(component => Check(component, component.GetType().Name));
    }

    private IEnumerable<(string Name, string Member)> Check(object owner, string place)
    {
        // An object that was visited before yields nothing, even if it is reached through another
        // property.
        if (!_seen.Add(owner)) yield break;
        var untouched = Untouched(owner.GetType());
        foreach (var property in PropertiesOf(owner.GetType()))
            foreach (var value in Items(property.GetValue(owner)))
                if (value is string name)
                {
                    // Default values are skipped: they may be meant for other units.
                    if (!IsKnown(name) && !Equals(property.GetValue(untouched), value)) yield return (name, $"{place}.{property.Name}");
                }
                else if (value is not null && IsRecord(value.GetType()))
                    foreach (var unknown in Check(value, value.GetType().Name))
                        yield return unknown;
    }

    /// <summary>
    /// Lets Check treat single values and collections alike. Strings are excluded, as they would
    /// otherwise be split into characters.
    /// </summary>
    private static IEnumerable<object?> Items(object? value) => value is IEnumerable items and not string ? items.Cast<object?>() : [value];

    /// <summary>
    /// Tries the sources without side effects first. A name that is already known as an animation,
    /// for example, never reaches IsEffect and queues nothing.
    /// </summary>
    private bool IsKnown(string name) =>
        _known.Contains(name) || _figures.Exists(figure => figure.Part(name) is not null) || World.Assets.Localization.Contains(name)
        || IsEffect(name) || _hero is not null && IsEffect(_hero.PathOfEffect(name));

    /// <summary>Queues the effect for checking too, as it can refer to other effects.</summary>
    private bool IsEffect(string path)
    {
        // An effect is recognized only by its template file, so any existing template path counts
        // as one.
        if (World.Assets.Find(path + ".xml") is null) return false;
        // The known names double as a record of queued effects: only the first mention of a path
        // adds it to the queue.
        if (_known.Add(path)) _effects.Enqueue(path);
        return true;
    }

    /// <summary>Returns the properties that a template can set and that may contain names.</summary>
    private static List<PropertyInfo> PropertiesOf(Type type)
    {
        // Properties with an index are left out, as they can't be read without an argument.
        if (!Properties.TryGetValue(type, out var found))
            Properties[type] = found =
                [.. type.GetProperties().Where(property => property.CanRead && property.GetIndexParameters().Length == 0 && HoldsNames(property))];
        return found;
    }

    private static object Untouched(Type type)
    {
        // Created once per type and only read afterwards. Creation throws if the type has no
        // public parameterless constructor.
        if (!Fresh.TryGetValue(type, out var fresh)) Fresh[type] = fresh = Activator.CreateInstance(type)!;
        return fresh;
    }

    private static bool HoldsNames(PropertyInfo property)
    {
        var type = property.PropertyType;
        // Looks through an array or List to its items: string[] and List<string> both give string.
        // Other generic types are judged as they are.
        var item = type.IsArray ? type.GetElementType()!
            : type is { IsGenericType: true } && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GenericTypeArguments[0]
            : type;
        // If item differs from type, the property is a collection, which can be filled without a
        // setter. All other properties need a public one.
        return (item == typeof(string) || IsRecord(item) || item == typeof(AttackAction)) && (property.SetMethod is { IsPublic: true } || item != type);
    }

    /// <summary>
    /// The assembly test keeps out library classes, including string, which Check handles
    /// separately. Assets and components are not entered from a property.
    /// </summary>
    private static bool IsRecord(Type type) =>
        type is { IsClass: true, IsAbstract: false } && (type.Assembly == typeof(Loaders).Assembly || type.Assembly == typeof(GameLoaders).Assembly)
        && !typeof(SceneComponent).IsAssignableFrom(type) && !typeof(IAsset).IsAssignableFrom(type) && type.GetConstructor(Type.EmptyTypes) is not null;

    private static string Find(string name)
    {
        // Only whole quoted values match. For a path, the bare file name is searched too, because
        // a template may contain just the short name of a hero's effect.
        var places = from file in World.Assets.FindFiles("", ".xml")
                     from line in File.ReadLines(World.Assets.Find(file)!).Index()
                     where line.Item.Contains($"\"{Path.GetFileName(name)}\"") || line.Item.Contains($"\"{name}\"")
                     select $"{file}({line.Index + 1})";
        // A name that is in no template must have been set by code, so the message says that
        // instead of giving a place.
        return string.Join(", ", places.DefaultIfEmpty("in code"));
    }
}
