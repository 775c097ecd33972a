using System.IO.Compression;
using System.Security.Cryptography;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Painted pictures on the disk: reading one takes a small part of the time of painting it.</summary>
internal sealed class PictureCache
{
    private static readonly TimeSpan Kept = TimeSpan.FromDays(30);

    /// <summary>To be raised when drawings are painted in another way than before.</summary>
    private const int Edition = 1;

    private readonly string _folder;

    public PictureCache(string folder)
    {
        _folder = folder;
        ThreadPool.QueueUserWorkItem(_ => Log.Guard(RemoveUnused, "removing old pictures"));
    }

    /// <summary>Where a drawing of this size is kept: a change of the drawing leads elsewhere.</summary>
    public string PlaceOf(string drawing, int width, int height)
    {
        var content = SHA256.HashData(File.ReadAllBytes(drawing));
        return Path.Combine(_folder, $"{Convert.ToHexString(content, 0, 16)}-{width}x{height}-{Edition}");
    }

    /// <summary>Fills the pixels, unless the picture isn't there or was damaged.</summary>
    public bool TryRead(string place, SKBitmap bitmap)
    {
        if (!File.Exists(place)) return false;
        try
        {
            using (var pixels = new DeflateStream(File.OpenRead(place), CompressionMode.Decompress)) pixels.ReadExactly(bitmap.GetPixelSpan());
            File.SetLastWriteTimeUtc(place, DateTime.UtcNow);
            return true;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>A disk that is full or locked only costs the time of painting it again.</summary>
    public void Write(string place, SKBitmap bitmap)
    {
        try
        {
            Directory.CreateDirectory(_folder);
            using var pixels = new DeflateStream(File.Create(place), CompressionLevel.Fastest);
            pixels.Write(bitmap.GetPixelSpan());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
        }
    }

    private void RemoveUnused()
    {
        if (!Directory.Exists(_folder)) return;
        foreach (var file in new DirectoryInfo(_folder).EnumerateFiles())
            if (DateTime.UtcNow - file.LastWriteTimeUtc > Kept)
                file.Delete();
    }
}
