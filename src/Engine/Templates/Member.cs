using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Eightfold.Engine;

/// <summary>
/// A field, property or event that a file can fill: public, or marked with <see cref="FromTemplateAttribute"/>.
/// </summary>
internal sealed class Member
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Dictionary<string, Member>> Known = new();

    private readonly MemberInfo _info;
    private Action<object, object?>? _set;

    private Member(MemberInfo info, Type type)
    {
        _info = info;
        Type = type;
        TakesChildren = info.IsDefined(typeof(TakesChildrenAttribute));
    }

    public string Name => _info.Name;

    /// <summary>Of the values it takes: for listeners, that of one listener.</summary>
    public Type Type { get; }

    /// <summary>See <see cref="TakesChildrenAttribute"/>.</summary>
    public bool TakesChildren { get; }

    public bool IsTextKey => _info.IsDefined(typeof(TextKeyAttribute));

    /// <summary>Marked for templates and not nullable: a template must find something for it.</summary>
    public bool IsRequired =>
        _info.IsDefined(typeof(FromTemplateAttribute)) && Nullability() == NullabilityState.NotNull;

    public void Set(object owner, object? value) => (_set ??= Setter())(owner, value);

    /// <summary>All that can be filled, by <see cref="Key"/>; what a subclass declares hides what it inherits.</summary>
    public static IReadOnlyDictionary<string, Member> Of(Type type) => Known.GetOrAdd(type, Collect);

    public static Member? Find(Type type, string name) => Of(type).GetValueOrDefault(Key(name));

    /// <summary>Files write "closeButton" for CloseButton and _closeButton alike.</summary>
    public static string Key(string name)
    {
        name = name.TrimStart('_');
        return name.Length == 0 || char.IsLower(name[0]) ? name : char.ToLowerInvariant(name[0]) + name[1..];
    }

    private static Dictionary<string, Member> Collect(Type type)
    {
        var found = new Dictionary<string, Member>();
        for (var at = type; at is not null && at != typeof(object); at = at.BaseType)
            foreach (var info in at.GetMembers(Own))
                if (Filled(info) is { } filled)
                    found.TryAdd(Key(info.Name), new Member(info, filled));
        return found;
    }

    /// <summary>The type of the values that a member takes from a file, or null if it takes none.</summary>
    private static Type? Filled(MemberInfo info)
    {
        var isMarked = info.IsDefined(typeof(FromTemplateAttribute));
        return info switch
        {
            FieldInfo field when !field.IsInitOnly && (field.IsPublic || isMarked) => field.FieldType,
            EventInfo { AddMethod: { } add } happening when add.IsPublic || isMarked => happening.EventHandlerType,
            PropertyInfo property when property.GetIndexParameters().Length > 0 => null,
            PropertyInfo { SetMethod: { } set } property when set.IsPublic || isMarked => property.PropertyType,
            PropertyInfo { SetMethod: null, GetMethod.IsPublic: true } kept => FilledInPlace(kept.PropertyType),
            _ => null,
        };
    }

    /// <summary>Lists and listeners that their owner made and keeps.</summary>
    private static Type? FilledInPlace(Type type)
    {
        if (!type.IsGenericType) return null;
        var kind = type.GetGenericTypeDefinition();
        if (kind == typeof(Listeners<>)) return typeof(Action<>).MakeGenericType(type.GenericTypeArguments);
        return kind == typeof(List<>) || kind == typeof(Dictionary<,>) ? type : null;
    }

    private NullabilityState Nullability()
    {
        var context = new NullabilityInfoContext();
        return _info switch
        {
            FieldInfo field => context.Create(field).WriteState,
            PropertyInfo property => context.Create(property).WriteState,
            _ => NullabilityState.Nullable,
        };
    }

    /// <summary>Reads and writes it without a box around each value.</summary>
    public (Func<object, T> Get, Action<object, T> Set) Access<T>()
    {
        var owner = _info.DeclaringType!;
        var get = new DynamicMethod($"get {owner.Name}.{Name}", typeof(T), [typeof(object)], owner, skipVisibility: true);
        var set = new DynamicMethod($"set {owner.Name}.{Name}", null, [typeof(object), typeof(T)], owner, skipVisibility: true);
        var (reading, writing) = (get.GetILGenerator(), set.GetILGenerator());
        reading.Emit(OpCodes.Ldarg_0);
        writing.Emit(OpCodes.Ldarg_0);
        writing.Emit(OpCodes.Ldarg_1);
        if (_info is FieldInfo field)
        {
            reading.Emit(OpCodes.Ldfld, field);
            writing.Emit(OpCodes.Stfld, field);
        }
        else
        {
            reading.Emit(OpCodes.Callvirt, ((PropertyInfo)_info).GetMethod!);
            writing.Emit(OpCodes.Callvirt, ((PropertyInfo)_info).SetMethod!);
        }
        reading.Emit(OpCodes.Ret);
        writing.Emit(OpCodes.Ret);
        return (get.CreateDelegate<Func<object, T>>(), set.CreateDelegate<Action<object, T>>());
    }

    /// <summary>What takes the value: the member itself, or a method that puts it into what the owner keeps.</summary>
    private Action<object, object?> Setter() => _info switch
    {
        EventInfo happening => Call(happening.AddMethod!),
        PropertyInfo { SetMethod: { } set } => Call(set),
        PropertyInfo kept when typeof(IList).IsAssignableFrom(Type) => (owner, items) => RefillList((IList)kept.GetValue(owner)!, (IList)items!),
        PropertyInfo kept when typeof(IDictionary).IsAssignableFrom(Type) =>
            (owner, entries) => RefillMap((IDictionary)kept.GetValue(owner)!, (IDictionary)entries!),
        PropertyInfo listeners => AddTo(listeners),
        _ => ((FieldInfo)_info).SetValue,
    };

    private Action<object, object?> Call(MethodInfo set) => set.DeclaringType!.IsValueType
        ? (owner, value) => set.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, [value], null)
        : PropertyAccess.Of(set.DeclaringType, Type, null, set).Set;

    private static Action<object, object?> AddTo(PropertyInfo listeners)
    {
        var add = listeners.PropertyType.GetMethod("Add")!;
        return (owner, listener) => add.Invoke(listeners.GetValue(owner), BindingFlags.DoNotWrapExceptions, null, [listener], null);
    }

    private static void RefillList(IList kept, IList items)
    {
        kept.Clear();
        foreach (var item in items) kept.Add(item);
    }

    private static void RefillMap(IDictionary kept, IDictionary entries)
    {
        kept.Clear();
        foreach (DictionaryEntry entry in entries) kept[entry.Key] = entry.Value;
    }
}
