using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Eightfold.Engine;

/// <summary>
/// Finds classes by the short names that templates use. Names are read from the assemblies' tables, so that only
/// classes that are used get loaded.
/// </summary>
internal sealed class TypeNames
{
    private readonly Dictionary<string, List<(Module Module, int Token)>> _places = [];
    private readonly HashSet<Assembly> _known = [];

    public unsafe void Add(Assembly assembly)
    {
        if (!_known.Add(assembly) || !assembly.TryGetRawMetadata(out var start, out var length)) return;
        var reader = new MetadataReader(start, length);
        foreach (var handle in reader.TypeDefinitions)
        {
            var name = reader.GetString(reader.GetTypeDefinition(handle).Name);
            if (name.Contains('<') || name.Contains('`')) continue;
            if (!_places.TryGetValue(name, out var places)) _places[name] = places = [];
            places.Add((assembly.ManifestModule, MetadataTokens.GetToken(handle)));
        }
    }

    /// <summary>The class of that name which can stand for <paramref name="kind"/>, or null.</summary>
    public Type? Find(string name, Type kind)
    {
        if (!_places.TryGetValue(name, out var places)) return null;
        foreach (var (module, token) in places)
            if (module.ResolveType(token) is { IsAbstract: false } type && kind.IsAssignableFrom(type))
                return type;
        return null;
    }
}
