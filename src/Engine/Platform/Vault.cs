using System.Security.Cryptography;
using System.Text;

namespace Eightfold.Engine;

/// <summary>
/// Encrypts short secrets, so that they can't be read from the file that contains them, for example when that file is
/// attached to a bug report. The key is in a separate file that no other user can read.
/// </summary>
public sealed class Vault(string keyFile)
{
    private const int KeySize = 32;

    private static readonly int NonceSize = AesGcm.NonceByteSizes.MaxSize;
    private static readonly int TagSize = AesGcm.TagByteSizes.MaxSize;

    private byte[]? _key;

    /// <summary>Whether the key hasn't been saved yet.</summary>
    private bool _isNew;

    /// <summary>Whether the key file is damaged. A temporary key is used until the player has chosen to start over.</summary>
    private bool _isDamaged;

    private byte[] Key => _key ??= ReadKey();

    public string Encrypt(string secret)
    {
        var plainBytes = Encoding.UTF8.GetBytes(secret);
        var data = new byte[NonceSize + TagSize + plainBytes.Length];
        var nonce = data.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(Key, TagSize);
        cipher.Encrypt(nonce, plainBytes, data.AsSpan(NonceSize + TagSize), data.AsSpan(NonceSize, TagSize));
        return Convert.ToBase64String(data);
    }

    /// <summary>Decrypts a secret. Returns null if it wasn't encrypted with this key.</summary>
    public string? Decrypt(string encrypted)
    {
        var data = new byte[encrypted.Length];
        if (!Convert.TryFromBase64String(encrypted, data, out var size) || size < NonceSize + TagSize) return null;
        var plainBytes = new byte[size - NonceSize - TagSize];
        try
        {
            using var cipher = new AesGcm(Key, TagSize);
            cipher.Decrypt(data.AsSpan(0, NonceSize), data.AsSpan(NonceSize + TagSize, plainBytes.Length), data.AsSpan(NonceSize, TagSize), plainBytes);
            return Encoding.UTF8.GetString(plainBytes);
        }
        catch (CryptographicException)
        {
            return null;
        }
    }

    /// <summary>Saves a new key. Must be called before anything that was encrypted with it is saved.</summary>
    public void SaveKey()
    {
        if (!_isNew) return;
        SafeFile.Write(keyFile, Key);
        _isNew = false;
    }

    /// <summary>Replaces a damaged key. Secrets that were encrypted with it stay unreadable.</summary>
    public void ReplaceDamagedKey()
    {
        if (!_isDamaged) return;
        SafeFile.MoveAside(keyFile);
        (_isDamaged, _isNew) = (false, true);
    }

    private byte[] ReadKey()
    {
        try
        {
            if (SafeFile.Read(keyFile, bytes => bytes.Length == KeySize ? bytes : null) is { } savedKey) return savedKey;
            _isNew = true;
        }
        catch (Exception error) when (error is DamagedFileException or UnauthorizedAccessException)
        {
            _isDamaged = true;
        }
        return RandomNumberGenerator.GetBytes(KeySize);
    }
}
