using System.IO.Compression;
using System.Text;

namespace Eightfold;

/// <summary>Long texts travel as the Base64 of their gzip.</summary>
public static class StringCompressor
{
    public const int LongestText = 32 << 20;

    public static string CompressString(string text) => Convert.ToBase64String(Pack(text));

    /// <summary>Packed texts can be put one behind the other: they unpack to all of them.</summary>
    public static byte[] Pack(string text)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.SmallestSize)) gzip.Write(Encoding.UTF8.GetBytes(text));
        return packed.ToArray();
    }

    /// <param name="longest">Bytes. A few of them can unpack to a thousand times as many.</param>
    /// <exception cref="InvalidDataException">It is no packed text, or a longer one.</exception>
    public static string DecompressString(string compressedText, int longest = LongestText)
    {
        using var gzip = new GZipStream(new MemoryStream(Convert.FromBase64String(compressedText)), CompressionMode.Decompress);
        using var text = new MemoryStream();
        var piece = new byte[16 * 1024];
        for (int read; (read = gzip.Read(piece)) > 0;)
        {
            if (text.Length + read > longest) throw new InvalidDataException($"a packed text of more than {longest >> 10} KB");
            text.Write(piece, 0, read);
        }
        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }
}
