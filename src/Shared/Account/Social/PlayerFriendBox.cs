using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's friends, who asks to become one, and the points that they send each other.</summary>
[StoredAs("PlayerFriendBox")]
public sealed class PlayerFriendBox
{
    /// <summary>By player id, like all that follows.</summary>
    [JsonProperty("0")]
    public Dictionary<long, PlayerFriend> Friends { get; set; } = [];

    /// <summary>Who got a point today.</summary>
    [JsonProperty("1")]
    public List<long> SentPointList { get; set; } = [];

    [JsonProperty("2")]
    public Dictionary<long, FriendPointClaimState> ClaimStates { get; set; } = [];

    /// <summary>Who asks the player.</summary>
    [JsonProperty("3")]
    public Dictionary<long, PlayerFriend> RequestMap { get; set; } = [];

    /// <summary>Whom the player asked.</summary>
    [JsonProperty("4")]
    public List<long> Requested { get; set; } = [];

    [JsonIgnore]
    public bool HaveNewRequest { get; set; }

    [JsonIgnore]
    public bool CancelRequest { get; set; }

    [JsonIgnore]
    public bool HaveNewPoint { get; set; }

    /// <summary>Friends that came after this record.</summary>
    [JsonIgnore]
    public int NewFriend { get; set; }

    /// <summary>The server knows more than this record.</summary>
    [JsonIgnore]
    public bool HasNews => HaveNewRequest || CancelRequest || HaveNewPoint || NewFriend > 0;

    [JsonIgnore]
    public long LastTimeGetData { get; set; }

    public int GetNumberFriendCurrent() => Friends.Count + NewFriend;

    public bool IsFriend(long friendId) => Friends.ContainsKey(friendId);

    public bool IsSendRequest(long friendId) => Requested.Contains(friendId);

    public bool CanClaimPoint(long friendId) => ClaimStates.GetValueOrDefault(friendId) == FriendPointClaimState.AvailableToClaim;

    public bool IsHaveAnyRequest() => HaveNewRequest || RequestMap.Count > 0;

    public bool IsHaveAnyPoint() => HaveNewPoint || ClaimStates.ContainsValue(FriendPointClaimState.AvailableToClaim);

    public bool CanSendAnyOne() => SentPointList.Count < GetNumberFriendCurrent() || Friends.Keys.Except(SentPointList).Any();

    /// <summary>With him goes the point that he has sent.</summary>
    public void Part(long friendId)
    {
        Friends.Remove(friendId);
        ClaimStates.Remove(friendId);
    }

    public void SetClaimState(List<long> ids, FriendPointClaimState state)
    {
        foreach (var id in ids) ClaimStates[id] = state;
    }

    public void RemoveRequest(List<long> ids)
    {
        foreach (var id in ids) RequestMap.Remove(id);
    }
}

public enum FriendPointClaimState { NotAvailableToClaim, AvailableToClaim, Claimed }
