using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's profile, level and currencies.</summary>
[StoredAs("PlayerBasicInfo")]
public sealed partial class PlayerBasicInfo
{
    /// <summary>Value of <see cref="TutorialStep"/> after the tutorial.</summary>
    public const int CompletedTutorialStep = 1005;

    [JsonProperty("0")]
    public int ServerId { get; set; }

    [JsonProperty("1")]
    public string Name { get; set; } = "";

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("2")]
    public string Country { get; set; } = "";

    [JsonProperty("3")]
    public string Language { get; set; } = "";

    [JsonProperty("4")]
    public int AvatarId { get; set; }

    [JsonProperty("5")]
    public int Level { get; set; } = 1;

    /// <summary>Balance by currency. Currencies that the player never had are missing.</summary>
    [JsonProperty("7")]
    public Dictionary<MoneyType, long> Money { get; set; } = [];

    [JsonProperty("8")]
    public long CreatedTime { get; set; }

    [JsonProperty("9")]
    public long LastLoginTime { get; set; }

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("10")]
    public int Role { get; set; }

    [JsonProperty("11")]
    public int NameChangeCount { get; set; }

    [JsonProperty("13")]
    public long TutorialStep { get; set; }

    [JsonProperty("15")]
    public bool CanClaimWelcomeBackReward { get; set; }

    /// <summary>Time of the last regeneration, for stamina and tickets.</summary>
    [JsonProperty("16")]
    public Dictionary<MoneyType, long>? LastRegenTimes { get; set; }

    [JsonProperty("17")]
    public List<int> OwnedAvatarIds { get; set; } = [];

    /// <summary>VIP level by in-app purchases.</summary>
    [JsonProperty("18")]
    public int VipLevel { get; set; }

    /// <summary>State of the one-time reward by VIP level.</summary>
    [JsonProperty("19")]
    public Dictionary<int, int> VipRewardStates { get; set; } = [];

    [JsonProperty("20")]
    public bool IsVipVisible { get; set; }

    /// <summary>VIP level by ads watched.</summary>
    [JsonProperty("21")]
    public int VipIaaLevel { get; set; }

    /// <summary>State of the one-time reward by VIP level for ads watched.</summary>
    [JsonProperty("22")]
    public Dictionary<int, int> VipIaaRewardStates { get; set; } = [];

    [JsonProperty("23")]
    public bool IsVipIaaVisible { get; set; }

    /// <summary>State of an unfinished purchase, as reported by the client. The server only stores it.</summary>
    [JsonProperty("25")]
    public int PendingPurchaseState { get; set; }

    /// <summary>Whether the player gets ad rewards without watching ads, thanks to the VIP level by purchases.</summary>
    [JsonProperty("26")]
    public bool CanSkipAds { get; set; }

    /// <summary>State of today's reward by VIP level for purchases.</summary>
    [JsonProperty("27")]
    public Dictionary<int, int> VipIapDailyRewardStates { get; set; } = [];

    /// <summary>Whether the player has never purchased a pack.</summary>
    [JsonProperty("28")]
    public bool IsFreeUser { get; set; }

    /// <summary>Expiry time of the arena card, which shortens the regeneration interval of arena tickets.</summary>
    [JsonProperty("arenaCardEnd")]
    public long ArenaCardEnd { get; set; }

    /// <summary>Regeneration interval of arena tickets in seconds, while the card is active.</summary>
    [JsonProperty("arenaCardInterval")]
    public int ArenaCardInterval { get; set; }

    /// <summary>Listener for changes. If the record is replaced, its successor needs the same listener.</summary>
    [JsonIgnore]
    public IPlayerInfoListener? Listener { get; set; }

    public long GetMoney(MoneyType type) => Money.GetValueOrDefault(type);

    public void SetMoney(MoneyType type, long value)
    {
        Money[type] = value;
        Listener?.OnInfoChanged(this);
    }

    public void SetName(string name)
    {
        Name = name;
        Listener?.OnInfoChanged(this);
    }

    public void SetAvatar(int avatarId)
    {
        AvatarId = avatarId;
        Listener?.OnInfoChanged(this);
    }

    public long GetAccountExp() => GetMoney(MoneyType.AccountExp);

    public void SetLastRegenTime(MoneyType type, long value) => (LastRegenTimes ??= [])[type] = value;

    public bool CanAfford(Money cost) => cost.Value == 0 || (Money.TryGetValue(cost.MoneyType, out var balance) && balance >= cost.Value);

    /// <summary>Number of items that the player can afford, up to a maximum.</summary>
    public int CountAffordable(Money price, int max) => price.Value == 0 ? max : (int)Math.Min(max, GetMoney(price.MoneyType) / price.Value);

    public bool CanAfford(Resource resource) =>
        resource.Type == ResourceType.Money && Money.TryGetValue((MoneyType)resource.Id, out var balance) && balance >= resource.Value;
}
