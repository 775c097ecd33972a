using System.Reflection;

namespace Eightfold.Engine;

/// <summary>
/// Accesses a property that is known only at runtime. It uses plain delegates. Generated code would have to be compiled
/// first, which isn't worthwhile for the few accesses to most properties.
/// </summary>
internal abstract class PropertyAccess
{
    public abstract object? Get(object owner);

    public abstract void Set(object owner, object? value);

    public static PropertyAccess Of(PropertyInfo property) => Of(property.DeclaringType!, property.PropertyType, property.GetMethod, property.SetMethod);

    /// <summary>Creates the accessor from a getter and a setter, either of which may be null.</summary>
    public static PropertyAccess Of(Type owner, Type value, MethodInfo? get, MethodInfo? set) =>
        (PropertyAccess)Activator.CreateInstance(typeof(Typed<,>).MakeGenericType(owner, value), get, set)!;

    private sealed class Typed<TOwner, TValue>(MethodInfo? get, MethodInfo? set) : PropertyAccess where TOwner : class
    {
        private Func<TOwner, TValue>? _get;
        private Action<TOwner, TValue>? _set;

        public override object? Get(object owner) => (_get ??= get!.CreateDelegate<Func<TOwner, TValue>>())((TOwner)owner);

        public override void Set(object owner, object? value) => (_set ??= set!.CreateDelegate<Action<TOwner, TValue>>())((TOwner)owner, (TValue)value!);
    }
}
