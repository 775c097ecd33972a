using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The offer of a first weapon; who buys it gets something on seven days.</summary>
[StoredAs("PlayerStarterWeapon")]
public sealed class PlayerStarterWeapon
{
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

    public bool CanClaimAnyReward() => !CheckinFull() && IsNewDay;

    public bool CheckinFull() => TotalDayClaimed >= Loaders.StarterWeaponCheckinData.Get()!.Steps.Count;

    /// <summary>The offer stands, or its days still run.</summary>
    public bool IsInTimeActive()
    {
        if (TimeStart < 1) return false;
        var end = IsBought ? TimeCheckin + Loaders.StarterWeaponCheckinData.Get()!.Duration : TimeStart + Loaders.StarterWeaponData.Get()!.Packs[0].Duration;
        return GameManager.GetCurrentTime() < end;
    }
}
