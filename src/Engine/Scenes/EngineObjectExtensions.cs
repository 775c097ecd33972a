namespace Eightfold.Engine;

/// <summary>Makes references to objects that may be destroyed usable with the null operators of C#.</summary>
public static class EngineObjectExtensions
{
    /// <summary>Null when it is destroyed: <c>_target.OrNull()?.Hit()</c>.</summary>
    [return: AliveOrNull]
    public static T? OrNull<T>(this T? value) where T : class => EngineObject.Alive(value) ? value : null;
}

/// <summary>Marks a result that is either alive or really null, so that <c>?.</c>, <c>??</c> and patterns may follow the call.</summary>
[AttributeUsage(AttributeTargets.ReturnValue | AttributeTargets.Property)]
public sealed class AliveOrNullAttribute : Attribute;
