using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>
/// Base class of everything in a scene that can be destroyed. A destroyed object equals null. The operators <c>?.</c>,
/// <c>??</c> and <c>is null</c> ignore this, so the build forbids them on these types. They are only allowed directly
/// after a call that never returns a destroyed object, which has the attribute <see cref="AliveOrNullAttribute"/>.
/// </summary>
public abstract class EngineObject
{
    /// <summary>Whether the object is destroyed. Code outside the engine compares it with null instead.</summary>
    internal bool IsDestroyed { get; private protected set; }

    /// <summary>Whether a reference of any type, such as an interface, is neither null nor destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] object? value) =>
        value is EngineObject engineObject ? !engineObject.IsDestroyed : value is not null;

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || ((a is null || a.IsDestroyed) && (b is null || b.IsDestroyed));

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public override bool Equals(object? other) => other is null ? IsDestroyed : ReferenceEquals(this, other);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
