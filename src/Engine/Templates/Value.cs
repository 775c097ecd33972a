using System.Collections;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>What a template puts into a member, for each copy.</summary>
internal abstract record Value
{
    public abstract object? In(Copy copy);
}

/// <summary>The same for all copies.</summary>
internal sealed record FixedValue(object? Shared) : Value
{
    public override object? In(Copy copy) => Shared;
}

/// <summary>An object of the copy, or its transform.</summary>
internal sealed record ObjectValue(int Index, bool AsTransform) : Value
{
    public override object In(Copy copy) => AsTransform ? copy.Objects[Index].Transform : copy.Objects[Index];
}

/// <summary>A component of the copy.</summary>
internal sealed record ComponentValue(int Index) : Value
{
    public override object? In(Copy copy) => copy.Components[Index];
}

/// <summary>A list or array, new for each copy.</summary>
internal sealed record ListValue(Type Type, Type Item, List<Value> Items) : Value
{
    public override object In(Copy copy)
    {
        if (!Type.IsArray && !Type.IsInterface)
        {
            var list = (IList)Activator.CreateInstance(Type)!;
            foreach (var item in Items) list.Add(item.In(copy));
            return list;
        }
        var array = Array.CreateInstance(Item, Items.Count);
        for (var i = 0; i < Items.Count; i++) array.SetValue(Items[i].In(copy), i);
        return array;
    }
}

/// <summary>A map, new for each copy.</summary>
internal sealed record MapValue(Type Type, List<(object Key, Value Value)> Entries) : Value
{
    public override object In(Copy copy)
    {
        var map = (IDictionary)Activator.CreateInstance(Type)!;
        foreach (var (key, value) in Entries) map[key] = value.In(copy);
        return map;
    }
}

/// <summary>A plain object inside a component, new for each copy.</summary>
internal sealed record RecordValue(Type Type, List<(Member Member, Value Value)> Members) : Value
{
    public override object In(Copy copy)
    {
        var made = Activator.CreateInstance(Type)!;
        foreach (var (member, value) in Members) member.Set(made, value.In(copy));
        return made;
    }
}

/// <summary>A method of a component, as a listener.</summary>
internal sealed record MethodValue(int Component, MethodInfo Method, Type Listener) : Value
{
    public override object? In(Copy copy) =>
        copy.Components[Component] is { } target ? Method.CreateDelegate(Listener, target) : null;
}

/// <summary>A method that doesn't care what it is told, with what the template wrote in its brackets.</summary>
internal sealed record CallValue(int Component, MethodInvoker Method, object?[] Arguments, Type Listener) : Value
{
    private readonly MethodInfo _shape = Listener.GetMethod("Invoke")!.GetParameters() is [var told]
        ? typeof(Call).GetMethod(nameof(Call.Told))!.MakeGenericMethod(told.ParameterType)
        : typeof(Call).GetMethod(nameof(Call.Plain))!;

    public override object In(Copy copy) => _shape.CreateDelegate(Listener, new Call(copy.Components[Component], Method, Arguments));

    private sealed class Call(object? target, MethodInvoker method, object?[] arguments)
    {
        public void Plain() => method.Invoke(target, arguments.AsSpan());

        public void Told<T>(T _) => method.Invoke(target, arguments.AsSpan());
    }
}

/// <summary>A member of an object or component that changes over time.</summary>
internal sealed record FieldValue(Value Target, TweenProperty<object> Property) : Value
{
    public override AnimatedField In(Copy copy) => new(Target.In(copy)!, Property);
}

/// <summary>The changes of one member in a clip.</summary>
internal sealed record TrackValue(Func<Copy, Track> Make) : Value
{
    public override Track In(Copy copy) => Make(copy);
}
