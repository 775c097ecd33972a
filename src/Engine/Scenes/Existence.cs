namespace Eightfold.Engine;

/// <summary>Makes a reference that may be destroyed usable with the operators of the language.</summary>
public static class Existence
{
    /// <summary>Null when it is destroyed: <c>_target.OrNull()?.Hit()</c>.</summary>
    [return: AliveOrNull]
    public static T? OrNull<T>(this T? thing) where T : class => EngineObject.Alive(thing) ? thing : null;
}

/// <summary>What this gives is alive or really null, so that <c>?.</c>, <c>??</c> and patterns may follow the call.</summary>
[AttributeUsage(AttributeTargets.ReturnValue | AttributeTargets.Property)]
public sealed class AliveOrNullAttribute : Attribute;
