/*
 * Finds by reflection which virtual callbacks of SceneComponent a component class overrides, and
 * caches the answer per type as a flag mask. The SceneComponent constructor asks for the mask, and
 * RunCallback skips a callback whose bit is missing.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>Callbacks of a <see cref="SceneComponent"/>, as flags.</summary>
[Flags]
internal enum Callbacks
{
    None = 0,
    Created = 1 << 0,
    Activated = 1 << 1,
    FirstFrame = 1 << 2,
    EveryFrame = 1 << 3,
    LateFrame = 1 << 4,
    FixedStep = 1 << 5,
    Deactivated = 1 << 6,
    Teardown = 1 << 7,
    ContactBegin = 1 << 8,
    ContactStay = 1 << 9,
    ContactEnd = 1 << 10,
    HitBegin = 1 << 11,
    HitEnd = 1 << 12,
    AppPaused = 1 << 13,
    AppFocused = 1 << 14,
    AppQuitting = 1 << 15,
}

/// <summary>Determines which callbacks a type overrides, once per type.</summary>
internal static class OverriddenCallbacks
{
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly ConcurrentDictionary<Type, Callbacks> ByType = new();

    private static readonly (Callbacks Callback, string Name, Type[] Parameters)[] All =
        [.. Enum.GetValues<Callbacks>().Where(callback => callback != Callbacks.None).Select(callback =>
        {
            // The flag's name forms the method name: Teardown gives OnTeardown. Renaming either
            // side alone makes this lookup return null, and the initialization of the class fails.
            var method = typeof(SceneComponent).GetMethod("On" + callback, Instance)!;
            return (callback, method.Name, method.GetParameters().Select(parameter => parameter.ParameterType).ToArray());
        })];

    public static Callbacks Of(Type type) => ByType.GetOrAdd(type, static type =>
    {
        var found = Callbacks.None;
        // Matching parameter types keeps an unrelated overload in a subclass from being found. An
        // override inherited from an intermediate base class counts too, since its declaring type
        // isn't SceneComponent.
        foreach (var (callback, name, parameters) in All)
            if (type.GetMethod(name, Instance, parameters)!.DeclaringType != typeof(SceneComponent))
                found |= callback;
        return found;
    });
}
