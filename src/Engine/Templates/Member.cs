using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Eightfold.Engine;

/// <summary>A field, property or event that a file can set: public, or marked with <see cref="FromTemplateAttribute"/>.</summary>
internal sealed class Member
{
    private const BindingFlags DeclaredMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Dictionary<string, Member>> MembersByType = new();

    private readonly MemberInfo _info;
    private Action<object, object?>? _set;

    private Member(MemberInfo info, Type type)
    {
        _info = info;
        Type = type;
        TakesChildren = info.IsDefined(typeof(TakesChildrenAttribute));
    }

    public string Name => _info.Name;

    /// <summary>Type of the values that can be assigned. For a list of listeners, the type of one listener.</summary>
    public Type Type { get; }

    /// <summary>See <see cref="TakesChildrenAttribute"/>.</summary>
    public bool TakesChildren { get; }

    public bool IsTextKey => _info.IsDefined(typeof(TextKeyAttribute));

    /// <summary>Whether a template must provide a value: the member is marked for templates and not nullable.</summary>
    public bool IsRequired =>
        _info.IsDefined(typeof(FromTemplateAttribute)) && GetNullability() == NullabilityState.NotNull;

    public void Set(object owner, object? value) => (_set ??= CreateSetter())(owner, value);

    /// <summary>
    /// All settable members of a type, by their names in files: see <see cref="ToCamelCase"/>. Members of a subclass
    /// hide inherited ones.
    /// </summary>
    public static IReadOnlyDictionary<string, Member> GetAll(Type type) => MembersByType.GetOrAdd(type, Collect);

    public static Member? Find(Type type, string name) => GetAll(type).GetValueOrDefault(ToCamelCase(name));

    /// <summary>Converts a member's name to that used in files: "closeButton" for both CloseButton and _closeButton.</summary>
    public static string ToCamelCase(string name)
    {
        name = name.TrimStart('_');
        return name.Length == 0 || char.IsLower(name[0]) ? name : char.ToLowerInvariant(name[0]) + name[1..];
    }

    private static Dictionary<string, Member> Collect(Type type)
    {
        var found = new Dictionary<string, Member>();
        for (var current = type; current is not null && current != typeof(object); current = current.BaseType)
            foreach (var info in current.GetMembers(DeclaredMembers))
                if (GetValueType(info) is { } valueType)
                    found.TryAdd(ToCamelCase(info.Name), new Member(info, valueType));
        return found;
    }

    /// <summary>Type of the values that can be assigned to a member from a file, or null if it can't be set.</summary>
    private static Type? GetValueType(MemberInfo info)
    {
        var isMarked = info.IsDefined(typeof(FromTemplateAttribute));
        return info switch
        {
            FieldInfo field when !field.IsInitOnly && (field.IsPublic || isMarked) => field.FieldType,
            EventInfo { AddMethod.IsPublic: true } eventInfo => eventInfo.EventHandlerType,
            PropertyInfo property when property.GetIndexParameters().Length > 0 => null,
            PropertyInfo { SetMethod: { } set } property when set.IsPublic || isMarked => property.PropertyType,
            PropertyInfo { SetMethod: null, GetMethod.IsPublic: true } existing => GetCollectionType(existing.PropertyType),
            _ => null,
        };
    }

    /// <summary>Value type of a collection or listener list without a setter, which is filled in place; null for other types.</summary>
    private static Type? GetCollectionType(Type type)
    {
        if (!type.IsGenericType) return null;
        var kind = type.GetGenericTypeDefinition();
        if (kind == typeof(Listeners<>)) return typeof(Action<>).MakeGenericType(type.GenericTypeArguments);
        return kind == typeof(List<>) || kind == typeof(Dictionary<,>) ? type : null;
    }

    private NullabilityState GetNullability()
    {
        var context = new NullabilityInfoContext();
        return _info switch
        {
            FieldInfo field => context.Create(field).WriteState,
            PropertyInfo property => context.Create(property).WriteState,
            _ => NullabilityState.Nullable,
        };
    }

    /// <summary>Creates a getter and a setter that don't box the values.</summary>
    public (Func<object, T> Get, Action<object, T> Set) CreateAccessors<T>()
    {
        var owner = _info.DeclaringType!;
        var get = new DynamicMethod($"get {owner.Name}.{Name}", typeof(T), [typeof(object)], owner, skipVisibility: true);
        var set = new DynamicMethod($"set {owner.Name}.{Name}", null, [typeof(object), typeof(T)], owner, skipVisibility: true);
        var (getterCode, setterCode) = (get.GetILGenerator(), set.GetILGenerator());
        getterCode.Emit(OpCodes.Ldarg_0);
        setterCode.Emit(OpCodes.Ldarg_0);
        setterCode.Emit(OpCodes.Ldarg_1);
        if (_info is FieldInfo field)
        {
            getterCode.Emit(OpCodes.Ldfld, field);
            setterCode.Emit(OpCodes.Stfld, field);
        }
        else
        {
            getterCode.Emit(OpCodes.Callvirt, ((PropertyInfo)_info).GetMethod!);
            setterCode.Emit(OpCodes.Callvirt, ((PropertyInfo)_info).SetMethod!);
        }
        getterCode.Emit(OpCodes.Ret);
        setterCode.Emit(OpCodes.Ret);
        return (get.CreateDelegate<Func<object, T>>(), set.CreateDelegate<Action<object, T>>());
    }

    /// <summary>Creates the setter: it assigns the value, or copies it into the existing collection.</summary>
    private Action<object, object?> CreateSetter() => _info switch
    {
        EventInfo eventInfo => CreateCallSetter(eventInfo.AddMethod!),
        PropertyInfo { SetMethod: { } set } => CreateCallSetter(set),
        PropertyInfo existing when typeof(IList).IsAssignableFrom(Type) => (owner, items) => RefillList((IList)existing.GetValue(owner)!, (IList)items!),
        PropertyInfo existing when typeof(IDictionary).IsAssignableFrom(Type) =>
            (owner, entries) => RefillMap((IDictionary)existing.GetValue(owner)!, (IDictionary)entries!),
        PropertyInfo listeners => CreateListenerSetter(listeners),
        _ => ((FieldInfo)_info).SetValue,
    };

    private Action<object, object?> CreateCallSetter(MethodInfo set) => set.DeclaringType!.IsValueType
        ? (owner, value) => set.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, [value], null)
        : PropertyAccess.Of(set.DeclaringType, Type, null, set).Set;

    private static Action<object, object?> CreateListenerSetter(PropertyInfo listeners)
    {
        var add = listeners.PropertyType.GetMethod("Add")!;
        return (owner, listener) => add.Invoke(listeners.GetValue(owner), BindingFlags.DoNotWrapExceptions, null, [listener], null);
    }

    private static void RefillList(IList existing, IList items)
    {
        existing.Clear();
        foreach (var item in items) existing.Add(item);
    }

    private static void RefillMap(IDictionary existing, IDictionary entries)
    {
        existing.Clear();
        foreach (DictionaryEntry entry in entries) existing[entry.Key] = entry.Value;
    }
}
