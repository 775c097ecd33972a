using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Secrets shared by a client and its server. They are generated once, in a file that both read. To play on a remote
/// server, copy its file.
/// </summary>
public sealed class SharedSecrets
{
    public const int Count = 10;

    private const string Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>Secrets by id, starting at 1. The server selects one for each connection.</summary>
    [JsonProperty("secrets")]
    public Dictionary<int, string> Secrets { get; set; } = [];

    /// <summary>Salt for encrypting login requests. It has to stay secret, because their password is sent unencrypted.</summary>
    [JsonProperty("salt")]
    public string Salt { get; set; } = "";

    /// <param name="folder">Folder of the user's settings.</param>
    /// <exception cref="DamagedFileException">The file can't be read.</exception>
    public static SharedSecrets LoadOrCreate(string folder)
    {
        var file = Path.Combine(folder, "secrets.json");
        if (SafeFile.Read(file, Parse) is { } existing) return existing;
        var secrets = Generate();
        SafeFile.Write(file, Encoding.UTF8.GetBytes(Json.Write(secrets, indented: true)));
        return secrets;
    }

    private static SharedSecrets? Parse(byte[] file)
    {
        try
        {
            return Json.Read<SharedSecrets>(Encoding.UTF8.GetString(file)) is { Salt.Length: > 0 } read
                && Enumerable.Range(1, Count).All(id => read.Secrets.GetValueOrDefault(id) is { Length: > 0 }) ? read : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static SharedSecrets Generate() => new()
    {
        Secrets = Enumerable.Range(1, Count).ToDictionary(id => id, _ => RandomNumberGenerator.GetString(Alphabet, 16)),
        Salt = RandomNumberGenerator.GetString(Alphabet, 32),
    };
}
