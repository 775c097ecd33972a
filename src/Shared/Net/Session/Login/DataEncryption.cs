using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>A text under a password: its SHA-256, a dot, then the Base64 of its AES-128.</summary>
public sealed class DataEncryption
{
    private const int Rounds = 100;
    private const int BlockSize = 16;

    private readonly byte[] _key;
    private readonly byte[] _start;

    public DataEncryption(string password, string salt)
    {
        var derived = Rfc2898DeriveBytes.Pbkdf2(
            Encoding.UTF8.GetBytes(password), Encoding.UTF8.GetBytes(salt), Rounds, HashAlgorithmName.SHA1, 2 * BlockSize);
        _key = derived[..BlockSize];
        _start = derived[BlockSize..];
    }

    public string Encrypt(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        using var aes = Aes.Create();
        aes.Key = _key;
        return $"{Convert.ToHexStringLower(SHA256.HashData(bytes))}.{Convert.ToBase64String(aes.EncryptCbc(bytes, _start))}";
    }

    /// <exception cref="InvalidDataException">It was written under another password, or changed on the way.</exception>
    public string Decrypt(string message)
    {
        try
        {
            var dot = message.IndexOf('.');
            using var aes = Aes.Create();
            aes.Key = _key;
            var bytes = aes.DecryptCbc(Convert.FromBase64String(message[(dot + 1)..]), _start);
            if (message[..Math.Max(0, dot)] == Convert.ToHexStringLower(SHA256.HashData(bytes))) return Encoding.UTF8.GetString(bytes);
        }
        catch (Exception error) when (error is CryptographicException or FormatException)
        {
            // The same answer as to a wrong hash.
        }
        throw new InvalidDataException("no such cipher text");
    }
}
