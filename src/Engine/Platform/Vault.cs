using System.Security.Cryptography;
using System.Text;

namespace Eightfold.Engine;

/// <summary>
/// Makes short secrets unreadable for whoever has only the file that they are kept in, a report about a fault for
/// example. The key lies in a file of its own that no other user can read.
/// </summary>
public sealed class Vault(string keyFile)
{
    private const int KeySize = 32;

    private static readonly int NonceSize = AesGcm.NonceByteSizes.MaxSize;
    private static readonly int TagSize = AesGcm.TagByteSizes.MaxSize;

    private byte[]? _key;
    private bool _isKept = true;

    private byte[] Key => _key ??= ReadKey() ?? MakeKey();

    public string Seal(string secret)
    {
        var text = Encoding.UTF8.GetBytes(secret);
        var box = new byte[NonceSize + TagSize + text.Length];
        var nonce = box.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(Key, TagSize);
        cipher.Encrypt(nonce, text, box.AsSpan(NonceSize + TagSize), box.AsSpan(NonceSize, TagSize));
        return Convert.ToBase64String(box);
    }

    /// <summary>Null when it wasn't sealed with this key.</summary>
    public string? Open(string sealedSecret)
    {
        var box = new byte[sealedSecret.Length];
        if (!Convert.TryFromBase64String(sealedSecret, box, out var size) || size < NonceSize + TagSize) return null;
        var text = new byte[size - NonceSize - TagSize];
        try
        {
            using var cipher = new AesGcm(Key, TagSize);
            cipher.Decrypt(box.AsSpan(0, NonceSize), box.AsSpan(NonceSize + TagSize, text.Length), box.AsSpan(NonceSize, TagSize), text);
            return Encoding.UTF8.GetString(text);
        }
        catch (CryptographicException)
        {
            return null;
        }
    }

    /// <summary>Gives up a damaged key. What was sealed with it stays closed.</summary>
    public void BeginAnew()
    {
        if (_isKept) return;
        SafeFile.BeginAnew(keyFile);
        SafeFile.Write(keyFile, Key);
        _isKept = true;
    }

    private byte[]? ReadKey()
    {
        try
        {
            return SafeFile.Read(keyFile, bytes => bytes.Length == KeySize ? bytes : null);
        }
        catch (DamagedFileException)
        {
            // Until somebody decides, this run has a key of its own.
            _isKept = false;
            return RandomNumberGenerator.GetBytes(KeySize);
        }
    }

    private byte[] MakeKey()
    {
        var key = RandomNumberGenerator.GetBytes(KeySize);
        SafeFile.Write(keyFile, key);
        return key;
    }
}
