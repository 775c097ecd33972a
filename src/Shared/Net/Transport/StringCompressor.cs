using System.IO.Compression;
using System.Text;

namespace Eightfold;

/// <summary>Compresses long texts with gzip, and encodes them as Base64.</summary>
public static class StringCompressor
{
    public const int MaxTextBytes = 32 << 20;

    public static string CompressToBase64(string text) => Convert.ToBase64String(CompressToBytes(text));

    /// <summary>Compresses a text. Compressed texts can be concatenated; they decompress to the concatenated texts.</summary>
    public static byte[] CompressToBytes(string text)
    {
        using var compressed = new MemoryStream();
        using (var gzip = new GZipStream(compressed, CompressionLevel.SmallestSize)) gzip.Write(Encoding.UTF8.GetBytes(text));
        return compressed.ToArray();
    }

    /// <param name="maxBytes">Maximum size of the decompressed text in bytes. This protects against decompression bombs.</param>
    /// <exception cref="FormatException">The text isn't Base64.</exception>
    /// <exception cref="InvalidDataException">The text isn't compressed, or exceeds the maximum size.</exception>
    public static string DecompressBase64(string compressedText, int maxBytes = MaxTextBytes)
    {
        using var gzip = new GZipStream(new MemoryStream(Convert.FromBase64String(compressedText)), CompressionMode.Decompress);
        using var text = new MemoryStream();
        var chunk = new byte[16 * 1024];
        for (int read; (read = gzip.Read(chunk)) > 0;)
        {
            if (text.Length + read > maxBytes) throw new InvalidDataException($"a packed text of more than {maxBytes >> 10} KB");
            text.Write(chunk, 0, read);
        }
        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }
}
