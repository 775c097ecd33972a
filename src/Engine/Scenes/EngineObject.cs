using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>
/// What lives in a scene and can be destroyed: a destroyed one equals null. <c>?.</c>, <c>??</c> and <c>is null</c>
/// can't see that, so the build forbids them on these types, except right behind a call that never answers with a
/// destroyed one: <see cref="Existence.OrNull{T}"/> and the look-ups.
/// </summary>
public abstract class EngineObject
{
    /// <summary>True once it is destroyed; code outside the engine compares with null instead.</summary>
    internal bool IsDestroyed { get; private protected set; }

    /// <summary>Answers for a reference of any type, an interface for example, whether it still stands for something.</summary>
    public static bool Alive([NotNullWhen(true)] object? thing) =>
        thing is EngineObject engineObject ? !engineObject.IsDestroyed : thing is not null;

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || ((a is null || a.IsDestroyed) && (b is null || b.IsDestroyed));

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public override bool Equals(object? other) => other is null ? IsDestroyed : ReferenceEquals(this, other);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
