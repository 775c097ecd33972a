using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The offer of a first weapon; who buys it gets something on seven days.</summary>
public sealed class PlayerStarterWeapon
{
    private const int Days = 7;

    [JsonProperty("0")]
    public int TotalDayClaimed { get; set; }

    [JsonProperty("1")]
    public long LastTimeCheckIn { get; set; }

    [JsonProperty("2")]
    public bool IsBought { get; set; }

    /// <summary>Below 1, it was never offered.</summary>
    [JsonProperty("3")]
    public long TimeStart { get; set; }

    /// <summary>When the days after the purchase began.</summary>
    [JsonProperty("4")]
    public long TimeCheckin { get; set; }

    private bool IsNewDay =>
        TimeHelper.NextMidNightTimeStamp(GameManager.GetCurrentTime()) > TimeHelper.NextMidNightTimeStamp(LastTimeCheckIn);

    public void ClaimReward() => (TotalDayClaimed, LastTimeCheckIn) = (TotalDayClaimed + 1, GameManager.GetCurrentTime());

    public bool CanClaim(int day) => IsNewDay && day == TotalDayClaimed + 1;

    public bool IsClaimed(int day) => TotalDayClaimed >= day;

    public bool CanClaimAnyReward() => TotalDayClaimed < Days && IsNewDay;
}
