using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's friends, friend requests, and the points that friends send each other.</summary>
[StoredAs("PlayerFriendBox")]
public sealed class PlayerFriendBox
{
    /// <summary>Friends by player id.</summary>
    [JsonProperty("0")]
    public Dictionary<long, PlayerFriend> Friends { get; set; } = [];

    /// <summary>Ids of the friends who were sent a point today.</summary>
    [JsonProperty("1")]
    public List<long> PointRecipientsToday { get; set; } = [];

    /// <summary>State of the point that each friend has sent, by the friend's id.</summary>
    [JsonProperty("2")]
    public Dictionary<long, FriendPointClaimState> PointClaimStates { get; set; } = [];

    /// <summary>Players who have sent a friend request, by player id.</summary>
    [JsonProperty("3")]
    public Dictionary<long, PlayerFriend> IncomingRequests { get; set; } = [];

    /// <summary>Ids of the players to whom this player has sent a friend request.</summary>
    [JsonProperty("4")]
    public List<long> OutgoingRequests { get; set; } = [];

    /// <summary>Set when the server reports a new friend request.</summary>
    [JsonIgnore]
    public bool HasNewRequest { get; set; }

    /// <summary>Set when the server reports that another player has cancelled a friend request or ended the friendship.</summary>
    [JsonIgnore]
    public bool HasCancelledRequest { get; set; }

    /// <summary>Set when the server reports a point that a friend has sent.</summary>
    [JsonIgnore]
    public bool HasNewPoint { get; set; }

    /// <summary>Number of friends added since this record was received.</summary>
    [JsonIgnore]
    public int NewFriendCount { get; set; }

    /// <summary>Whether the record is outdated and has to be requested again.</summary>
    [JsonIgnore]
    public bool IsOutdated => HasNewRequest || HasCancelledRequest || HasNewPoint || NewFriendCount > 0;

    /// <summary>Time when the client received this record.</summary>
    [JsonIgnore]
    public long ReceivedTime { get; set; }

    public int GetFriendCount() => Friends.Count + NewFriendCount;

    public bool IsFriend(long friendId) => Friends.ContainsKey(friendId);

    public bool IsRequestSent(long friendId) => OutgoingRequests.Contains(friendId);

    public bool CanClaimPoint(long friendId) => PointClaimStates.GetValueOrDefault(friendId) == FriendPointClaimState.AvailableToClaim;

    public bool HasRequests() => HasNewRequest || IncomingRequests.Count > 0;

    public bool HasClaimablePoints() => HasNewPoint || PointClaimStates.ContainsValue(FriendPointClaimState.AvailableToClaim);

    public bool CanSendPoint() => PointRecipientsToday.Count < GetFriendCount() || Friends.Keys.Except(PointRecipientsToday).Any();

    /// <summary>Removes a friend, including any point that the friend has sent.</summary>
    public void RemoveFriend(long friendId)
    {
        Friends.Remove(friendId);
        PointClaimStates.Remove(friendId);
    }

    public void SetPointClaimState(List<long> ids, FriendPointClaimState state)
    {
        foreach (var id in ids) PointClaimStates[id] = state;
    }

    public void RemoveRequests(List<long> ids)
    {
        foreach (var id in ids) IncomingRequests.Remove(id);
    }
}

public enum FriendPointClaimState { NotAvailableToClaim, AvailableToClaim, Claimed }
