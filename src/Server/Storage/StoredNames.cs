using System.Reflection;

namespace Eightfold.Server;

/// <summary>
/// Names under which records are stored, from their <see cref="StoredAsAttribute"/>. The server doesn't start if a name
/// is used twice, since the records would overwrite each other.
/// </summary>
internal static class StoredNames
{
    private static readonly Dictionary<Type, string> Names = Read(typeof(StoredAsAttribute).Assembly, typeof(StoredNames).Assembly);

    public static string GetName(Type record) => Names.GetValueOrDefault(record)
        ?? throw new InvalidOperationException($"{record.Name} has no name to be stored under: give it [StoredAs(\"...\")]");

    internal static Dictionary<Type, string> Read(params IEnumerable<Assembly> assemblies)
    {
        var names = new Dictionary<string, Type>();
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()))
            if (type.GetCustomAttribute<StoredAsAttribute>() is { Name: var name } && !names.TryAdd(name, type))
                throw new InvalidOperationException($"{type} and {names[name]} are both stored as \"{name}\"");
        return names.ToDictionary(entry => entry.Value, entry => entry.Key);
    }
}
