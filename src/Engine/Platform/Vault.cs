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

    /// <summary>It isn't on the disk yet.</summary>
    private bool _isNew;

    /// <summary>Until somebody decides, this run has a key of its own.</summary>
    private bool _isDamaged;

    private byte[] Key => _key ??= ReadKey();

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

    /// <summary>Writes a new key to the disk. To be called before what was sealed with it goes there.</summary>
    public void Keep()
    {
        if (!_isNew) return;
        SafeFile.Write(keyFile, Key);
        _isNew = false;
    }

    /// <summary>Gives up a damaged key. What was sealed with it stays closed.</summary>
    public void BeginAnew()
    {
        if (!_isDamaged) return;
        SafeFile.BeginAnew(keyFile);
        (_isDamaged, _isNew) = (false, true);
    }

    private byte[] ReadKey()
    {
        try
        {
            if (SafeFile.Read(keyFile, bytes => bytes.Length == KeySize ? bytes : null) is { } known) return known;
            _isNew = true;
        }
        catch (Exception error) when (error is DamagedFileException or UnauthorizedAccessException)
        {
            _isDamaged = true;
        }
        return RandomNumberGenerator.GetBytes(KeySize);
    }
}
