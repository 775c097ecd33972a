using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Error report for the developers. It identifies the player, but never contains login credentials.</summary>
public sealed class GameLog
{
    [JsonProperty("0")]
    public int AuthProvider { get; set; }

    /// <summary>Always null. Receivers expect the key.</summary>
    [JsonProperty("1", NullValueHandling = NullValueHandling.Include)]
    public string? AuthToken => null;

    [JsonProperty("2")]
    public long PlayerId { get; set; }

    [JsonProperty("3")]
    public string? UserName { get; set; }

    /// <summary>Version of the downloaded content; 0 for none.</summary>
    [JsonProperty("6")]
    public int AssetBundleVersion { get; set; }

    [JsonProperty("7")]
    public string? DeviceModel { get; set; }

    [JsonProperty("8")]
    public DeviceOS DeviceOs { get; set; }

    [JsonProperty("9")]
    public GameLogType Type { get; set; }

    /// <summary>The message, a space, and the stack trace.</summary>
    [JsonProperty("10")]
    public string? Content { get; set; }

    [JsonProperty("11")]
    public string? Version { get; set; }

    /// <summary>Repeats the values under readable names, for receivers that don't know the numbers.</summary>
    [JsonExtensionData(ReadData = false)]
    private Dictionary<string, object?> NamedValues => new()
    {
        [nameof(AuthProvider)] = AuthProvider,
        [nameof(PlayerId)] = PlayerId,
        [nameof(UserName)] = UserName,
        [nameof(AssetBundleVersion)] = AssetBundleVersion,
        [nameof(DeviceModel)] = DeviceModel,
        [nameof(DeviceOs)] = DeviceOs,
        [nameof(Type)] = Type,
        [nameof(Content)] = Content,
        [nameof(Version)] = Version,
    };
}

public enum GameLogType { Error, Assert, Warning, Log, Exception }
