using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How the server has set the gate of one feature.</summary>
public sealed class ServerFeature
{
    [JsonProperty("0")]
    public FeatureType FeatureId { get; set; }

    [JsonProperty("1")]
    public ServerFeatureState State { get; set; }

    /// <summary>By the server's clock; below 1 at any time.</summary>
    [JsonProperty("2")]
    public long TimeOpen { get; set; }

    /// <summary>The oldest client that has it; empty for all.</summary>
    [JsonProperty("3")]
    public string Version { get; set; } = "";

    /// <summary>The full id of the stage that opens it.</summary>
    [JsonProperty("4")]
    public int StageCampaignRequired { get; set; }

    public bool IsOpenByTime() => TimeOpen < 1 || TimeOpen < GameManager.GetCurrentTime();

    public bool IsOpenByVersion()
    {
        if (Version.Length == 0) return true;
        if (System.Version.TryParse(Version, out _)) return Version.CompareVersion(UtilityGame.GetVersion()) <= 0;
        Log.Warning($"{FeatureId} asks for the version \"{Version}\", which is none");
        return false;
    }

    public bool IsOpenWithCondition() => IsOpenByTime() && IsOpenByVersion();

    public bool IsOpenByCampaign() => DataAccountPlayer.PlayerCampaign?.IsPassStage(StageCampaignRequired) == true;

    public bool IsOpen() => IsOpenAs(State);

    /// <summary>For who has a state of his own while the server has sent none.</summary>
    public bool IsOpenAs(ServerFeatureState state) => state switch
    {
        ServerFeatureState.OPEN => true,
        ServerFeatureState.COMING_SOON or ServerFeatureState.MAINTAIN or ServerFeatureState.HIDE_TO_CONDITION => IsOpenWithCondition(),
        ServerFeatureState.OPEN_BY_CAMPAIGN => IsOpenByCampaign(),
        _ => false,
    };
}

public enum ServerFeatureState { NONE, OPEN, HIDE, COMING_SOON, MAINTAIN, HIDE_TO_CONDITION, OPEN_BY_CAMPAIGN }
