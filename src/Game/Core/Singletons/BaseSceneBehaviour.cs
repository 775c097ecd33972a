using System.Collections.Concurrent;
using System.Reflection;

namespace Eightfold;

/// <summary>
/// Base class of screens and scene controllers. When an object is destroyed, the fields that its own class declares are
/// set to null, so that a leaked reference to it doesn't keep other objects in memory.
/// </summary>
public abstract class BaseSceneBehaviour : SceneComponent
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> ReferenceFields = new();

    protected override void OnTeardown()
    {
        foreach (var field in ReferenceFields.GetOrAdd(GetType(), FindReferences)) field.SetValue(this, null);
    }

    private static FieldInfo[] FindReferences(Type type) => type
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        .Where(field => !field.FieldType.IsValueType && !field.IsInitOnly)
        .ToArray();
}
