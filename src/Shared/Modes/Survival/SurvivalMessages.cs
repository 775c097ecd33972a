using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Where a run begins.</summary>
public sealed class PlaySurvivalResultInfo
{
    [JsonProperty("0")]
    public int MapId { get; set; }

    [JsonProperty("1")]
    public int StartWave { get; set; }

    /// <summary>What the waves before it are worth.</summary>
    [JsonProperty("2")]
    public int StartScore { get; set; }
}

/// <summary>A run may begin, or not.</summary>
public sealed class SurvivalPlayInbound : AbstractLogicCode
{
    public PlaySurvivalResultInfo Info { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => Info = Json.Read<PlaySurvivalResultInfo>(buffer.GetString(isShortString: false)) ?? new();
}
