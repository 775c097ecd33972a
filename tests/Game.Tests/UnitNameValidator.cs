/*
 * Gathers the names that a unit's skeletons and sounds define, then walks the properties of its
 * components by reflection and reports each string that can't be resolved. FindUnknownNames drives
 * this: it checks the unit, then works through a queue of effects that IsEffect fills while names
 * are being looked up. Check follows nested settings objects recursively. One instance serves one
 * unit and keeps its known names, visited objects and queue across the unit's effects, while
 * property lists and default instances are cached per type for all validators.
 */
using System.Collections;
using System.Reflection;

namespace Eightfold.Tests;

/// <summary>
/// Checks every name that a unit's templates refer to. It has to be an animation, animation event, skin or part of one
/// of the unit's skeletons, or one of its sounds, or else an effect or text key.
/// </summary>
internal sealed class UnitNameValidator
{
    private static readonly Dictionary<Type, List<PropertyInfo>> Properties = [];
    private static readonly Dictionary<Type, object> DefaultInstances = [];

    /// <summary>
    /// Starts with names that no skeleton has to define and grows with each skeleton, sound and
    /// effect found.
    /// </summary>
    private readonly HashSet<string> _knownNames = ["", OffscreenCharge.PassStartEvent, AttackRunner.HitEvent];
    /// <summary>
    /// Compares by reference, so two separate objects with equal contents are both checked, while a
    /// shared or circular reference is followed only once.
    /// </summary>
    private readonly HashSet<object> _checked = new(ReferenceEqualityComparer.Instance);
    private readonly List<Skeleton> _skeletons = [];
    private readonly Queue<string> _uncheckedEffects = [];
    private readonly PlayerHero? _hero;

    private UnitNameValidator(SceneObject unit)
    {
        _hero = unit.Get<PlayerController>()?.PlayerHero;
        AddSkeletonNames(unit);
        var soundControllers = new List<SoundController>();
        unit.GetAllInChildren(soundControllers, includeInactive: true);
        foreach (var soundController in soundControllers) _knownNames.UnionWith(soundController.Sounds.Keys);
    }

    /// <summary>Returns a message for each unknown name, with the files and lines that contain it.</summary>
    public static List<string> FindUnknownNames(SceneObject unit)
    {
        var validator = new UnitNameValidator(unit);
        // ToHashSet runs the lazy checks at once. The loop below relies on that, as the checks
        // fill its queue, and duplicate findings are merged.
        var unknown = validator.CheckAll(unit).ToHashSet();
        while (validator._uncheckedEffects.TryDequeue(out var effect))
        {
            // The template exists, because IsEffect queues a path only after finding its file.
            var effectObject = World.Assets.Template(effect)!.CreateInactive();
            validator.AddSkeletonNames(effectObject);
            unknown.UnionWith(validator.CheckAll(effectObject));
            // UnionWith has already read all results, so the object is no longer needed by the
            // lazy iterators.
            effectObject.DestroyNow();
        }
        return [.. unknown.Select(unknown => $"{FindOccurrences(unknown.Name)}: {unit.Name} has nothing called \"{unknown.Name}\" ({unknown.Member})")];
    }

    /// <summary>Adds the names that the object's skeletons define. Some effects have a skeleton of their own.</summary>
    private void AddSkeletonNames(SceneObject owner)
    {
        owner.GetAllInChildren(_skeletons, includeInactive: true);
        foreach (var skeleton in _skeletons)
            if (skeleton.Data is { } data)
            {
                _knownNames.UnionWith(data.Animations);
                _knownNames.UnionWith(data.Skins);
                _knownNames.UnionWith(data.Animations.SelectMany(data.Events).Select(animationEvent => animationEvent.Name));
            }
    }

    private IEnumerable<(string Name, string Member)> CheckAll(SceneObject owner)
    {
        var components = new List<SceneComponent>();
        owner.GetAllInChildren(components, includeInactive: true);
        // Nothing is checked until the caller enumerates the result.
        return components.SelectMany(component => Check(component, component.GetType().Name));
    }

    private IEnumerable<(string Name, string Member)> Check(object owner, string ownerName)
    {
        if (!_checked.Add(owner)) yield break;
        // Supplies the default values for the comparison below.
        var defaults = GetDefaultInstance(owner.GetType());
        foreach (var property in GetNameProperties(owner.GetType()))
            foreach (var value in ToItems(property.GetValue(owner)))
                if (value is string name)
                {
                    // Default values are skipped: they may be meant for other units.
                    if (!IsKnown(name) && !Equals(property.GetValue(defaults), value)) yield return (name, $"{ownerName}.{property.Name}");
                }
                else if (value is not null && IsRecord(value.GetType()))
                    foreach (var unknown in Check(value, value.GetType().Name))
                        yield return unknown;
    }

    /// <summary>
    /// A string is itself a sequence of characters, so it is kept whole. A null value becomes a
    /// single null item, which Check ignores.
    /// </summary>
    private static IEnumerable<object?> ToItems(object? value) => value is IEnumerable items and not string ? items.Cast<object?>() : [value];

    /// <summary>
    /// The order matters: IsEffect has the side effect of queueing, so it runs only if no other
    /// source knows the name. For a player hero, the name may also be a short form that
    /// GetEffectPath turns into a path.
    /// </summary>
    private bool IsKnown(string name) =>
        _knownNames.Contains(name) || _skeletons.Exists(skeleton => skeleton.Part(name) is not null) || World.Assets.Localization.Contains(name)
        || IsEffect(name) || _hero is not null && IsEffect(_hero.GetEffectPath(name));

    /// <summary>Queues the effect for checking too, as it can refer to other effects.</summary>
    private bool IsEffect(string path)
    {
        if (World.Assets.FindFile(path + ".xml") is null) return false;
        // Add returns false for a known path. Each effect is therefore queued once, and effects
        // that refer to each other can't keep the loop running forever.
        if (_knownNames.Add(path)) _uncheckedEffects.Enqueue(path);
        return true;
    }

    /// <summary>Returns the properties that a template can set and that may contain names.</summary>
    private static List<PropertyInfo> GetNameProperties(Type type)
    {
        if (!Properties.TryGetValue(type, out var found))
            Properties[type] = found =
                [.. type.GetProperties().Where(property => property.CanRead && property.GetIndexParameters().Length == 0 && CanContainNames(property))];
        return found;
    }

    private static object GetDefaultInstance(Type type)
    {
        // Needs a public parameterless constructor. IsRecord demands one of nested objects, and
        // component types must have one too.
        if (!DefaultInstances.TryGetValue(type, out var instance)) DefaultInstances[type] = instance = Activator.CreateInstance(type)!;
        return instance;
    }

    private static bool CanContainNames(PropertyInfo property)
    {
        var type = property.PropertyType;
        var item = type.IsArray ? type.GetElementType()!
            : type is { IsGenericType: true } && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GenericTypeArguments[0]
            : type;
        // A single value needs a public setter, but an array or list doesn't, as its items can be
        // added to the existing collection. A List<string> without a setter is accepted, a string
        // without one isn't.
        return (item == typeof(string) || IsRecord(item) || item == typeof(AttackAction)) && (property.SetMethod is { IsPublic: true } || item != type);
    }

    /// <summary>
    /// Accepts plain concrete classes of the two game assemblies, not just C# records. Components
    /// are left out because CheckAll collects them itself.
    /// </summary>
    private static bool IsRecord(Type type) =>
        type is { IsClass: true, IsAbstract: false } && (type.Assembly == typeof(AssetPaths).Assembly || type.Assembly == typeof(GameAssetPaths).Assembly)
        && !typeof(SceneComponent).IsAssignableFrom(type) && !typeof(IAsset).IsAssignableFrom(type) && type.GetConstructor(Type.EmptyTypes) is not null;

    private static string FindOccurrences(string name)
    {
        // Searches for the name in quotes, with and without its folder: "fx/star" is found as
        // "fx/star" or "star", but not within "starfish". Index counts from 0, so 1 is added for
        // the line number.
        var occurrences = from file in World.Assets.FindFiles("", ".xml")
                     from line in File.ReadLines(World.Assets.FindFile(file)!).Index()
                     where line.Item.Contains($"\"{Path.GetFileName(name)}\"") || line.Item.Contains($"\"{name}\"")
                     select $"{file}({line.Index + 1})";
        return string.Join(", ", occurrences.DefaultIfEmpty("in code"));
    }
}
