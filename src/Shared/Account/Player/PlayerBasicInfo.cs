using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Who the player is, the level and all money.</summary>
[StoredAs("PlayerBasicInfo")]
public sealed partial class PlayerBasicInfo
{
    /// <summary>There is nothing more to be learned.</summary>
    public const int LastTutorialStep = 1005;

    [JsonProperty("0")]
    public int Server { get; set; }

    [JsonProperty("1")]
    public string Name { get; set; } = "";

    [JsonProperty("2")]
    public string Country { get; set; } = "";

    [JsonProperty("3")]
    public string Language { get; set; } = "";

    [JsonProperty("4")]
    public int Avatar { get; set; }

    [JsonProperty("5")]
    public int Level { get; set; } = 1;

    /// <summary>What was never held is missing.</summary>
    [JsonProperty("7")]
    public Dictionary<MoneyType, long> Money { get; set; } = [];

    [JsonProperty("8")]
    public long CreatedTime { get; set; }

    [JsonProperty("9")]
    public long LastLoginTime { get; set; }

    [JsonProperty("10")]
    public int Role { get; set; }

    [JsonProperty("11")]
    public int NumberChangeName { get; set; }

    [JsonProperty("13")]
    public long TutorialStep { get; set; }

    [JsonProperty("15")]
    public bool IsCanClaimWelcomeBackReward { get; set; }

    /// <summary>When stamina and tickets last grew by themselves.</summary>
    [JsonProperty("16")]
    public Dictionary<MoneyType, long>? TimeRegenMoney { get; set; }

    [JsonProperty("17")]
    public List<int> AvatarOwned { get; set; } = [];

    [JsonProperty("18")]
    public int VipLevel { get; set; }

    [JsonProperty("19")]
    public Dictionary<int, int> VipRewardStates { get; set; } = [];

    [JsonProperty("20")]
    public bool IsShowVip { get; set; }

    /// <summary>The ladder of watched adverts.</summary>
    [JsonProperty("21")]
    public int VipIaaLevel { get; set; }

    [JsonProperty("22")]
    public Dictionary<int, int> VipIaaRewardStates { get; set; } = [];

    [JsonProperty("23")]
    public bool IsShowVipIaa { get; set; }

    [JsonProperty("25")]
    public int PendingPurchaseState { get; set; }

    [JsonProperty("26")]
    public bool IsSkipAdsIAP { get; set; }

    [JsonProperty("27")]
    public Dictionary<int, int> VipIapDailyRewardStates { get; set; } = [];

    [JsonProperty("28")]
    public bool IsFreeUser { get; set; }

    /// <summary>Until then tickets of the arena come back sooner.</summary>
    [JsonProperty("arenaCardEnd")]
    public long ArenaCardEnd { get; set; }

    /// <summary>After so many seconds each, while the card lasts.</summary>
    [JsonProperty("arenaCardInterval")]
    public int ArenaCardInterval { get; set; }

    /// <summary>Who watches it; it goes over to the next record.</summary>
    [JsonIgnore]
    public IInfoWatcher? Watcher { get; set; }

    public long GetMoney(MoneyType type) => Money.GetValueOrDefault(type);

    public void SetMoney(MoneyType type, long value)
    {
        Money[type] = value;
        Watcher?.SetValue(this);
    }

    public void SetName(string name)
    {
        Name = name;
        Watcher?.SetValue(this);
    }

    public void SetAvatar(int avatar)
    {
        Avatar = avatar;
        Watcher?.SetValue(this);
    }

    public long GetAccountExp() => GetMoney(MoneyType.AccountExp);

    public void SetTimeRegen(MoneyType type, long value) => (TimeRegenMoney ??= [])[type] = value;

    public bool IsEnough(Money cost) => cost.Value == 0 || (Money.TryGetValue(cost.MoneyType, out var held) && held >= cost.Value);

    /// <summary>For how many things the money lasts.</summary>
    public int CountFor(Money each, int most) => each.Value == 0 ? most : (int)Math.Min(most, GetMoney(each.MoneyType) / each.Value);

    public bool IsEnough(Resource resource) =>
        resource.Type == TypeResources.Money && Money.TryGetValue((MoneyType)resource.Id, out var held) && held >= resource.Value;
}
