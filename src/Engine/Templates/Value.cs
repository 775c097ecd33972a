using System.Collections;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>A value that a template assigns to a member, resolved for each instance.</summary>
internal abstract record Value
{
    public abstract object? Resolve(InstanceBuffer instance);
}

/// <summary>A value shared by all instances.</summary>
internal sealed record FixedValue(object? SharedValue) : Value
{
    public override object? Resolve(InstanceBuffer instance) => SharedValue;
}

/// <summary>An object of the instance, or its transform.</summary>
internal sealed record ObjectValue(int Index, bool AsTransform) : Value
{
    public override object Resolve(InstanceBuffer instance) => AsTransform ? instance.Objects[Index].Transform : instance.Objects[Index];
}

/// <summary>A component of the instance.</summary>
internal sealed record ComponentValue(int Index) : Value
{
    public override object? Resolve(InstanceBuffer instance) => instance.Components[Index];
}

/// <summary>A list or array, created for each instance.</summary>
internal sealed record ListValue(Type Type, Type ItemType, List<Value> Items) : Value
{
    public override object Resolve(InstanceBuffer instance)
    {
        if (!Type.IsArray && !Type.IsInterface)
        {
            var list = (IList)Activator.CreateInstance(Type)!;
            foreach (var item in Items) list.Add(item.Resolve(instance));
            return list;
        }
        var array = Array.CreateInstance(ItemType, Items.Count);
        for (var i = 0; i < Items.Count; i++) array.SetValue(Items[i].Resolve(instance), i);
        return array;
    }
}

/// <summary>A dictionary, created for each instance.</summary>
internal sealed record MapValue(Type Type, List<(object Key, Value Value)> Entries) : Value
{
    public override object Resolve(InstanceBuffer instance)
    {
        var map = (IDictionary)Activator.CreateInstance(Type)!;
        foreach (var (key, value) in Entries) map[key] = value.Resolve(instance);
        return map;
    }
}

/// <summary>A plain object inside a component, created for each instance.</summary>
internal sealed record PlainObjectValue(Type Type, List<(Member Member, Value Value)> Members) : Value
{
    public override object Resolve(InstanceBuffer instance)
    {
        var created = Activator.CreateInstance(Type)!;
        foreach (var (member, value) in Members) member.Set(created, value.Resolve(instance));
        return created;
    }
}

/// <summary>A method of a component, as a listener.</summary>
internal sealed record MethodValue(int ComponentIndex, MethodInfo Method, Type ListenerType) : Value
{
    public override object? Resolve(InstanceBuffer instance) =>
        instance.Components[ComponentIndex] is { } target ? Method.CreateDelegate(ListenerType, target) : null;
}

/// <summary>A method with fixed arguments from the template, as a listener. The event's own argument is ignored.</summary>
internal sealed record CallValue(int ComponentIndex, MethodInvoker Method, object?[] Arguments, Type ListenerType) : Value
{
    private readonly MethodInfo _adapterMethod = ListenerType.GetMethod("Invoke")!.GetParameters() is [var parameter]
        ? typeof(Call).GetMethod(nameof(Call.WithArgument))!.MakeGenericMethod(parameter.ParameterType)
        : typeof(Call).GetMethod(nameof(Call.WithoutArgument))!;

    public override object Resolve(InstanceBuffer instance) =>
        _adapterMethod.CreateDelegate(ListenerType, new Call(instance.Components[ComponentIndex], Method, Arguments));

    private sealed class Call(object? target, MethodInvoker method, object?[] arguments)
    {
        public void WithoutArgument() => method.Invoke(target, arguments.AsSpan());

        public void WithArgument<T>(T _) => method.Invoke(target, arguments.AsSpan());
    }
}

/// <summary>An animatable member of an object or component.</summary>
internal sealed record AnimatedFieldValue(Value Target, TweenProperty<object> Property) : Value
{
    public override AnimatedField Resolve(InstanceBuffer instance) => new(Target.Resolve(instance)!, Property);
}

/// <summary>An animation track for one member.</summary>
internal sealed record TrackValue(Func<InstanceBuffer, Track> Create) : Value
{
    public override Track Resolve(InstanceBuffer instance) => Create(instance);
}
