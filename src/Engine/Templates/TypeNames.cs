using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Eightfold.Engine;

/// <summary>
/// Finds classes by the short names that templates use. Names are read from the assemblies' metadata, so that only
/// classes in use are loaded.
/// </summary>
internal sealed class TypeNames
{
    private readonly Dictionary<string, List<(Module Module, int Token)>> _tokens = [];
    private readonly HashSet<Assembly> _assemblies = [];

    public unsafe void Add(Assembly assembly)
    {
        if (!_assemblies.Add(assembly) || !assembly.TryGetRawMetadata(out var start, out var length)) return;
        var reader = new MetadataReader(start, length);
        foreach (var handle in reader.TypeDefinitions)
        {
            var name = reader.GetString(reader.GetTypeDefinition(handle).Name);
            if (name.Contains('<') || name.Contains('`')) continue;
            if (!_tokens.TryGetValue(name, out var tokens)) _tokens[name] = tokens = [];
            tokens.Add((assembly.ManifestModule, MetadataTokens.GetToken(handle)));
        }
    }

    /// <summary>Finds the class with a name that is assignable to <paramref name="baseType"/>, or null.</summary>
    public Type? Find(string name, Type baseType)
    {
        if (!_tokens.TryGetValue(name, out var tokens)) return null;
        foreach (var (module, token) in tokens)
            if (module.ResolveType(token) is { IsAbstract: false } type && baseType.IsAssignableFrom(type))
                return type;
        return null;
    }
}
