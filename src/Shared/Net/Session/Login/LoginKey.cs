using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>
/// What a player's secret makes of him on the way to the server: a name by which he is known, and signatures that only
/// he can give. The secret itself never leaves the device, and the server couldn't sign in his place either.
/// </summary>
public sealed class LoginKey(string secret)
{
    /// <summary>In Base64, with the name of the curve.</summary>
    private const int KeyLength = 124;

    private readonly ECDsa _key = ECDsa.Create(new ECParameters { Curve = ECCurve.NamedCurves.nistP256, D = Number(secret) });

    /// <summary>Accounts were known by it before there were signatures.</summary>
    public string Name { get; } = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>Checks the signatures.</summary>
    public string PublicKey => Convert.ToBase64String(_key.ExportSubjectPublicKeyInfo());

    public string Sign(string proof) => Convert.ToBase64String(_key.SignData(Encoding.UTF8.GetBytes(proof), HashAlgorithmName.SHA256));

    /// <summary>So are all that <see cref="Name"/> gives.</summary>
    public static bool IsName(string text) => text.Length == 2 * SHA256.HashSizeInBytes && text.All(char.IsAsciiHexDigitLower);

    /// <summary>Whether somebody signed it who has the key.</summary>
    public static bool IsSigned(string proof, string signature, string publicKey)
    {
        if (publicKey.Length != KeyLength) return false;
        try
        {
            using var key = ECDsa.Create();
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(publicKey), out _);
            return key.VerifyData(Encoding.UTF8.GetBytes(proof), Convert.FromBase64String(signature), HashAlgorithmName.SHA256);
        }
        catch (Exception error) when (error is CryptographicException or FormatException)
        {
            return false;
        }
    }

    /// <summary>Another one than the name, and below the order of the curve.</summary>
    private static byte[] Number(string secret)
    {
        var number = HMACSHA256.HashData("login key"u8, Encoding.UTF8.GetBytes(secret));
        number[0] &= 0x7F;
        return number;
    }
}
