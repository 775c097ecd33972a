using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>Proofs that one side knows a secret, without revealing it. Client and server compute the same hash.</summary>
public static class SessionProof
{
    /// <summary>Returns the client's response to the server's challenge.</summary>
    public static string AnswerChallenge(string sharedSecret, long time) =>
        Hash(sharedSecret + time.ToString(CultureInfo.InvariantCulture));

    /// <summary>Returns a proof that is only valid for this connection, which prevents replay attacks.</summary>
    public static string CreateLoginProof(string sharedSecret, string sessionSecret, AuthProvider provider, string token) =>
        Hash(sharedSecret + sessionSecret + ((int)provider).ToString(CultureInfo.InvariantCulture) + token);

    /// <summary>Compares in constant time, to prevent timing attacks.</summary>
    public static bool AreEqual(string proof, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(proof), Encoding.UTF8.GetBytes(expected));

    private static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
