using System.Security.Cryptography;
using System.Text;

namespace Eightfold.Server;

/// <summary>The providers that lead to an account.</summary>
internal sealed class Identities
{
    public List<AuthProvider> Providers { get; set; } = [];
}

/// <summary>A player as a provider knows him. The token itself is kept nowhere.</summary>
internal readonly record struct Identity(AuthProvider Provider, string Token)
{
    public string Kind => "identity " + (int)Provider;

    public string Value => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Token)));
}
