using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>
/// Signing key derived from the player's secret. It provides a hash that identifies the account, and signatures that
/// only the player can create. The secret itself never leaves the device, and the server can't sign in the player's
/// place either.
/// </summary>
public sealed class LoginKey(string secret)
{
    /// <summary>Length in Base64, including the name of the curve.</summary>
    private const int PublicKeyLength = 124;

    private readonly ECDsa _key = ECDsa.Create(new ECParameters { Curve = ECCurve.NamedCurves.nistP256, D = DerivePrivateKey(secret) });

    /// <summary>Hash of the secret, which identifies the account. It was in use before signatures were introduced.</summary>
    public string SecretHash { get; } = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>Public key for verifying the signatures, in Base64.</summary>
    public string PublicKey => Convert.ToBase64String(_key.ExportSubjectPublicKeyInfo());

    public string Sign(string text) => Convert.ToBase64String(_key.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256));

    /// <summary>Whether a text has the form of a <see cref="SecretHash"/>.</summary>
    public static bool IsSecretHash(string text) => text.Length == 2 * SHA256.HashSizeInBytes && text.All(char.IsAsciiHexDigitLower);

    /// <summary>Whether the signature was created with the private key of this public key.</summary>
    public static bool IsSigned(string text, string signature, string publicKey)
    {
        if (publicKey.Length != PublicKeyLength) return false;
        try
        {
            using var key = ECDsa.Create();
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(publicKey), out _);
            return key.VerifyData(Encoding.UTF8.GetBytes(text), Convert.FromBase64String(signature), HashAlgorithmName.SHA256);
        }
        catch (Exception error) when (error is CryptographicException or FormatException)
        {
            return false;
        }
    }

    /// <summary>
    /// Derives the private key from the secret, by another way than <see cref="SecretHash"/>, which isn't secret. The
    /// highest bit is cleared, since the curve only allows keys below a certain number.
    /// </summary>
    private static byte[] DerivePrivateKey(string secret)
    {
        var privateKey = HMACSHA256.HashData("login key"u8, Encoding.UTF8.GetBytes(secret));
        privateKey[0] &= 0x7F;
        return privateKey;
    }
}
