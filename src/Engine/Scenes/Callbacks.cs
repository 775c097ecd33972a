using System.Collections.Concurrent;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>The callbacks of <see cref="SceneComponent"/> that a type overrides.</summary>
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

/// <summary>Looks up once a type which callbacks it overrides.</summary>
internal static class CallbackTable
{
    private static readonly ConcurrentDictionary<Type, Callbacks> Known = new();

    public static Callbacks Of(Type type) => Known.GetOrAdd(type, static type =>
    {
        var found = Callbacks.None;
        foreach (var callback in Enum.GetValues<Callbacks>())
        {
            if (callback == Callbacks.None) continue;
            var method = type.GetMethod("On" + callback, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
            if (method!.GetBaseDefinition().DeclaringType == typeof(SceneComponent) && method.DeclaringType != typeof(SceneComponent))
                found |= callback;
        }
        return found;
    });
}
