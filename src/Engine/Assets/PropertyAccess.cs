using System.Reflection;

namespace Eightfold.Engine;

/// <summary>
/// A property of a class for those who know it only at run time. It goes through plain delegates: code made for each
/// would have to be compiled first, which takes longer than most are ever used.
/// </summary>
internal abstract class PropertyAccess
{
    public abstract object? Get(object owner);

    public abstract void Set(object owner, object? value);

    public static PropertyAccess Of(PropertyInfo property) => Of(property.DeclaringType!, property.PropertyType, property.GetMethod, property.SetMethod);

    /// <summary>The same for two methods, either of which may be missing.</summary>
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
