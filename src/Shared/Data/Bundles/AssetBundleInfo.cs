using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One bundle of the published content: the files of one folder, zipped.</summary>
public sealed class AssetBundleInfo
{
    private const int HashDigits = 32;

    /// <summary>The folder: "conf/item".</summary>
    [JsonProperty("name")] public string Name { get; set; } = "";

    /// <summary>The low 32 bits are the CRC-32 of the file.</summary>
    [JsonProperty("crc")] public long Crc { get; set; }

    /// <summary>The first half of the file's SHA-256, in hexadecimal digits.</summary>
    [JsonProperty("hash")] public string Hash { get; set; } = "";

    [JsonProperty("size")] public ulong Size { get; set; }

    /// <summary>Bundles that this one can't be read without. Texts need none.</summary>
    [JsonProperty("dependencies")] public List<string> Dependencies { get; set; } = [];

    /// <summary>The upload in which it lies: an unchanged bundle stays where it was.</summary>
    [JsonProperty("upVersion")] public int UpVersion { get; set; }

    /// <summary>Whether the hash is one. It names the file on the device, so nothing else may pass.</summary>
    [JsonIgnore] public bool IsSound => Hash.Length == HashDigits && Hash.All(char.IsAsciiHexDigitLower);

    public static AssetBundleInfo Of(string name, byte[] file, int upVersion) => new()
    {
        Name = name,
        Crc = Crc32(file),
        Hash = HashOf(file),
        Size = (ulong)file.Length,
        UpVersion = upVersion,
    };

    /// <summary>Whether this is the file that was published.</summary>
    public bool Fits(byte[] file) => (ulong)file.Length == Size && Crc32(file) == (uint)Crc && HashOf(file) == Hash;

    private static string HashOf(byte[] file) => Convert.ToHexStringLower(SHA256.HashData(file))[..HashDigits];

    private static uint Crc32(byte[] file)
    {
        var crc = uint.MaxValue;
        foreach (var value in file)
        {
            crc ^= value;
            for (var bit = 0; bit < 8; bit++) crc = (crc >> 1) ^ (0xEDB88320 & (0 - (crc & 1)));
        }
        return ~crc;
    }
}
