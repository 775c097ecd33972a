namespace Eightfold.Server;

/// <summary>The providers that lead to an account.</summary>
[StoredAs("Identities")]
internal sealed class Identities
{
    public List<AuthProvider> Providers { get; set; } = [];

    /// <summary>What checks the signatures of each <see cref="Identity.Name"/>.</summary>
    public Dictionary<string, string> Keys { get; set; } = [];

    /// <summary>A name from before there were keys takes the first one that comes.</summary>
    public bool Admits(Identity identity, string key)
    {
        if (Keys.TryGetValue(identity.Name, out var known)) return known == key;
        Keys[identity.Name] = key;
        return true;
    }
}

/// <summary>A player as a provider knows him.</summary>
/// <param name="Name">See <see cref="LoginKey.Name"/>.</param>
internal readonly record struct Identity(AuthProvider Provider, string Name)
{
    public string Kind => "identity " + (int)Provider;
}
