namespace Eightfold.Engine;

/// <summary>Allows the null operators of C# on references to objects that may be destroyed.</summary>
public static class EngineObjectExtensions
{
    /// <summary>Returns null if the object is destroyed: <c>_target.OrNull()?.Hit()</c>.</summary>
    [return: AliveOrNull]
    public static T? OrNull<T>(this T? value) where T : class => EngineObject.IsAlive(value) ? value : null;
}

/// <summary>
/// Marks a method or property that never returns a destroyed object, so that <c>?.</c>, <c>??</c> and patterns may be
/// applied to the result.
/// </summary>
[AttributeUsage(AttributeTargets.ReturnValue | AttributeTargets.Property)]
public sealed class AliveOrNullAttribute : Attribute;
