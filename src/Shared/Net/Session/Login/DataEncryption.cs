using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>Encrypts texts with a password. The result is the text's SHA-256, a dot, and the Base64 of the AES-128 cipher text.</summary>
public sealed class DataEncryption
{
    private const int Iterations = 100;
    private const int KeyAndBlockSize = 16;

    private readonly byte[] _key;
    private readonly byte[] _iv;

    public DataEncryption(string password, string salt)
    {
        var derived = Rfc2898DeriveBytes.Pbkdf2(
            Encoding.UTF8.GetBytes(password), Encoding.UTF8.GetBytes(salt), Iterations, HashAlgorithmName.SHA1, 2 * KeyAndBlockSize);
        _key = derived[..KeyAndBlockSize];
        _iv = derived[KeyAndBlockSize..];
    }

    public string Encrypt(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        using var aes = Aes.Create();
        aes.Key = _key;
        return $"{Convert.ToHexStringLower(SHA256.HashData(bytes))}.{Convert.ToBase64String(aes.EncryptCbc(bytes, _iv))}";
    }

    /// <exception cref="InvalidDataException">The message was encrypted with another password, or is damaged.</exception>
    public string Decrypt(string message)
    {
        try
        {
            var dot = message.IndexOf('.');
            using var aes = Aes.Create();
            aes.Key = _key;
            var bytes = aes.DecryptCbc(Convert.FromBase64String(message[(dot + 1)..]), _iv);
            if (message[..Math.Max(0, dot)] == Convert.ToHexStringLower(SHA256.HashData(bytes))) return Encoding.UTF8.GetString(bytes);
        }
        catch (Exception error) when (error is CryptographicException or FormatException)
        {
            // Handled below, like a wrong hash.
        }
        throw new InvalidDataException("no such cipher text");
    }
}
