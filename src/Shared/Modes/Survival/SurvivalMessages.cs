using Newtonsoft.Json;

namespace Eightfold;

/// <summary>First wave and initial score of a survival run.</summary>
public sealed class SurvivalStartInfo
{
    [JsonProperty("0")]
    public int MapId { get; set; }

    [JsonProperty("1")]
    public int StartWave { get; set; }

    /// <summary>Score of the skipped waves.</summary>
    [JsonProperty("2")]
    public int StartScore { get; set; }
}

/// <summary>Response to the request to start a run.</summary>
public sealed class SurvivalStartResponse : ResultInbound
{
    public SurvivalStartInfo Start { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => Start = Json.Read<SurvivalStartInfo>(buffer.GetString(isShortString: false)) ?? new();
}
