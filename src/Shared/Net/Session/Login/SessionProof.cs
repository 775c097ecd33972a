using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>How a side shows that it knows a secret without naming it. Both sides compute the same.</summary>
public static class SessionProof
{
    /// <summary>The client's answer to the server's challenge.</summary>
    public static string Challenge(string sharedSecret, long time) =>
        Hash(sharedSecret + time.ToString(CultureInfo.InvariantCulture));

    /// <summary>Ties a login to its connection: overheard, it is of no use on another one.</summary>
    public static string Login(string sharedSecret, string sessionSecret, AuthProvider provider, string token) =>
        Hash(sharedSecret + sessionSecret + ((int)provider).ToString(CultureInfo.InvariantCulture) + token);

    /// <summary>Compares without telling by its time how much was right.</summary>
    public static bool AreEqual(string proof, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(proof), Encoding.UTF8.GetBytes(expected));

    private static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
