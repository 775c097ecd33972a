using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// What the client and its server know and nobody else. Made once, in a file that both read; to play on a server
/// elsewhere, copy its file.
/// </summary>
public sealed class SharedSecrets
{
    public const int Count = 10;

    private const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>By ids from 1 on; the server names the one that counts for a connection.</summary>
    [JsonProperty("secrets")]
    public Dictionary<int, string> Secrets { get; set; } = [];

    /// <summary>Goes into the cipher of the login.</summary>
    [JsonProperty("salt")]
    public string Salt { get; set; } = "";

    /// <param name="folder">Where the user's settings lie.</param>
    /// <exception cref="DamagedFileException">They can't be read.</exception>
    public static SharedSecrets Of(string folder)
    {
        var file = Path.Combine(folder, "secrets.json");
        if (SafeFile.Read(file, Understand) is { } known) return known;
        var secrets = Make();
        SafeFile.Write(file, Encoding.UTF8.GetBytes(Json.Write(secrets, indented: true)));
        return secrets;
    }

    private static SharedSecrets? Understand(byte[] file)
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

    private static SharedSecrets Make() => new()
    {
        Secrets = Enumerable.Range(1, Count).ToDictionary(id => id, _ => RandomNumberGenerator.GetString(Letters, 16)),
        Salt = RandomNumberGenerator.GetString(Letters, 32),
    };
}
