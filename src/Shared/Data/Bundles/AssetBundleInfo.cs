using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One bundle of the published content: the files of one folder, zipped.</summary>
public sealed class AssetBundleInfo
{
    private const int HashDigits = 32;

    /// <summary>Name of the folder, such as "conf/item".</summary>
    [JsonProperty("name")] public string Name { get; set; } = "";

    /// <summary>CRC-32 of the file. Only the low 32 bits count.</summary>
    [JsonProperty("crc")] public long Crc { get; set; }

    /// <summary>The first half of the file's SHA-256, in hexadecimal digits.</summary>
    [JsonProperty("hash")] public string Hash { get; set; } = "";

    [JsonProperty("size")] public ulong Size { get; set; }

    /// <summary>Unused, but part of the format: bundles that have to be loaded first. Bundles of plain files have none.</summary>
    [JsonProperty("dependencies")] public List<string> Dependencies { get; set; } = [];

    /// <summary>Number of the upload that contains the bundle. A bundle that didn't change keeps its number.</summary>
    [JsonProperty("upVersion")] public int UploadNumber { get; set; }

    /// <summary>Whether the hash is well-formed. It becomes a file name on the device, so anything else must be rejected.</summary>
    [JsonIgnore] public bool HasValidHash => Hash.Length == HashDigits && Hash.All(char.IsAsciiHexDigitLower);

    public static AssetBundleInfo Create(string name, byte[] file, int uploadNumber) => new()
    {
        Name = name,
        Crc = ComputeCrc32(file),
        Hash = HashOf(file),
        Size = (ulong)file.Length,
        UploadNumber = uploadNumber,
    };

    /// <summary>Whether a file matches the published size, CRC and hash.</summary>
    public bool Matches(byte[] file) => (ulong)file.Length == Size && ComputeCrc32(file) == (uint)Crc && HashOf(file) == Hash;

    private static string HashOf(byte[] file) => Convert.ToHexStringLower(SHA256.HashData(file))[..HashDigits];

    private static uint ComputeCrc32(byte[] file)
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
