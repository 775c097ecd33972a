using System.Collections.Concurrent;
using System.Reflection;

namespace Eightfold;

/// <summary>
/// A screen or the controller of a scene: once destroyed it lets go of all it knew, so that a stray reference to it
/// keeps nothing else alive. What it shared with others stays as it is.
/// </summary>
public abstract class BaseSceneBehaviour : SceneComponent
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> References = new();

    protected override void OnTeardown()
    {
        foreach (var field in References.GetOrAdd(GetType(), FindReferences)) field.SetValue(this, null);
    }

    private static FieldInfo[] FindReferences(Type type) => type
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        .Where(field => !field.FieldType.IsValueType && !field.IsInitOnly)
        .ToArray();
}
