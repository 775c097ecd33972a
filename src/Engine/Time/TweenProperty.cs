using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Accessor of a value that tweens can animate. Keep each accessor in a static field, so that starting a tween
/// allocates only the tween itself.
/// </summary>
public abstract class TweenProperty
{
    internal abstract Vector4 Read(object target);
    internal abstract void Write(object target, Vector4 value);
}

/// <inheritdoc/>
public sealed class TweenProperty<T>(Func<T, Vector4> read, Action<T, Vector4> write) : TweenProperty where T : class
{
    internal override Vector4 Read(object target) => read((T)target);
    internal override void Write(object target, Vector4 value) => write((T)target, value);
}
