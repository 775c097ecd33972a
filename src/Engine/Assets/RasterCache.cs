using System.IO.Compression;
using System.Security.Cryptography;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Disk cache of rasterised sprites. Reading them is much faster than rasterising.</summary>
internal sealed class RasterCache
{
    /// <summary>Time after which an unused image is deleted.</summary>
    private static readonly TimeSpan MaxAge = TimeSpan.FromDays(30);

    /// <summary>Version of the rasteriser. Must be increased when it changes, to invalidate the cache.</summary>
    private const int Version = 1;

    private readonly string _folder;

    public RasterCache(string folder)
    {
        _folder = folder;
        ThreadPool.QueueUserWorkItem(_ => Log.Guard(RemoveUnused, "removing old rasterised images"));
    }

    /// <summary>
    /// Returns the cache path for an SVG file at this size, or null if the file can't be read. The path contains a hash of
    /// the file's content, so that outdated images aren't found.
    /// </summary>
    /// <param name="variant">Distinguishes several images of the same size that come from this file.</param>
    public string? PathOf(string svgPath, string variant, int width, int height)
    {
        try
        {
            var contentHash = SHA256.HashData(File.ReadAllBytes(svgPath));
            return Path.Combine(_folder, $"{Convert.ToHexString(contentHash, 0, 16)}{variant}-{width}x{height}-{Version}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Reads the pixels. Returns false if the file is missing or damaged.</summary>
    public bool TryRead(string path, SKBitmap bitmap)
    {
        if (!File.Exists(path)) return false;
        try
        {
            using (var pixels = new DeflateStream(File.OpenRead(path), CompressionMode.Decompress)) pixels.ReadExactly(bitmap.GetPixelSpan());
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
            return true;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Writes the pixels. Errors such as a full disk are ignored, since the sprite can be rasterised again.</summary>
    public void Write(string path, SKBitmap bitmap)
    {
        try
        {
            Directory.CreateDirectory(_folder);
            using var pixels = new DeflateStream(File.Create(path), CompressionLevel.Fastest);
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
            if (DateTime.UtcNow - file.LastWriteTimeUtc > MaxAge)
                file.Delete();
    }
}
