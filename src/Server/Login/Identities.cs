namespace Eightfold.Server;

/// <summary>Login providers of an account, and the keys that they use.</summary>
[StoredAs("Identities")]
internal sealed class Identities
{
    public List<AuthProvider> Providers { get; set; } = [];

    /// <summary>Public key for each <see cref="Identity.Name"/>, which verifies its signatures.</summary>
    public Dictionary<string, string> Keys { get; set; } = [];

    /// <summary>
    /// Whether the key belongs to the identity. An identity without a stored key, from before keys were introduced,
    /// accepts the first one and stores it.
    /// </summary>
    public bool AcceptsKey(Identity identity, string key)
    {
        if (Keys.TryGetValue(identity.Name, out var known)) return known == key;
        Keys[identity.Name] = key;
        return true;
    }
}

/// <summary>Identity of a player at a login provider.</summary>
/// <param name="Name">Hash of the player's login secret, see <see cref="LoginKey.SecretHash"/>.</param>
internal readonly record struct Identity(AuthProvider Provider, string Name)
{
    /// <summary>Kind of unique key under which the account database stores the identity. Each provider has its own.</summary>
    public string KeyKind => "identity " + (int)Provider;
}
