/*
 * Holds the player's identity, level and currencies as one JSON record, and passes changes on to
 * the observable view that screens watch. Money comes in through AddResource and goes out through
 * SubResource or SubCost, and all of them store it with SetMoney, which also handles the
 * regeneration clocks and the view. Account exp is a currency too, but earning it goes through
 * GainExp, which can raise the level and with it the stamina limit. That limit is read from the
 * view, so InitReactiveMoney has to run first.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Who the player is, the level and all money. Screens follow its values through <see cref="ReactivePlayerInfo"/>.</summary>
public sealed partial class PlayerBasicInfo : IRewardReceiver, ICostDeduct
{
    /// <summary>
    /// The numbers are the keys in the JSON. A property can be renamed freely, but with another
    /// number its value in existing data is no longer found.
    /// </summary>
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

    /// <summary>The observable view; it goes over to the next record.</summary>
    [JsonIgnore]
    public ReactivePlayerInfo? ReactivePlayerInfo { get; set; }

    internal static BasicInfoConfig Config => Loaders.BasicInfoConfig.Get()!;

    public long GetMoney(MoneyType type) => Money.GetValueOrDefault(type);

    /// <summary>
    /// Compares the amount held before the write, so the check has to precede the assignment. With
    /// a limit of 60, going from 60 to 55 starts the clock now, and going on from 55 to 50 leaves
    /// it running.
    /// </summary>
    public void SetMoney(MoneyType type, long value)
    {
        // A full amount has no running clock: it begins when the amount leaves its most.
        if ((type == MoneyType.Stamina && GetMoney(type) == GetMaxStamina()) || (type == MoneyType.PVPTicket && GetMoney(type) == GetMaxArenaTicket()))
            SetTimeRegen(type, GameManager.GetCurrentTime());
        Money[type] = value;
        ReactivePlayerInfo?.UpdateReactiveMoney(type, this);
    }

    /// <summary>
    /// Setting the property alone would leave the view with the old name.
    /// </summary>
    public void SetName(string name)
    {
        Name = name;
        if (ReactivePlayerInfo is { } view) view.AccountName.Value = name;
    }

    public void SetAvatar(int avatar)
    {
        Avatar = avatar;
        if (ReactivePlayerInfo is { } view) view.Avatar.Value = avatar;
    }

    /// <summary>
    /// 0 as long as there is no view.
    /// </summary>
    public int GetMaxStamina() => (int)(ReactivePlayerInfo?.MaxStamina.Value ?? 0);

    public int GetMaxArenaTicket() => Loaders.ArenaConfig.Get()!.GetMaxTicket(Loaders.VipData.Get(), VipLevel);

    public long GetAccountExp() => GetMoney(MoneyType.AccountExp);

    /// <summary>0 when there is no such level.</summary>
    public int GetAccountNextLevelExp() => Config.GetAccountLevelConfig(Level)?.ExpNext ?? 0;

    /// <summary>
    /// A fraction and not a percentage: 50 of 200 gives 0.25. The cast comes before the division,
    /// which would otherwise drop the fraction. At a level without a next one, it is 0.
    /// </summary>
    public float GetCurrentExpPercent() => GetAccountNextLevelExp() is > 0 and var next ? (float)GetAccountExp() / next : 0;

    /// <summary>
    /// Without any clocks, time counts from now, so that Regeneration finds no interval to pay out.
    /// </summary>
    public long GetTimeRegen(MoneyType type) =>
        TimeRegenMoney is null ? GameManager.GetCurrentTime() : TimeRegenMoney.GetValueOrDefault(type);

    public void SetTimeRegen(MoneyType type, long value) => (TimeRegenMoney ??= [])[type] = value;

    /// <summary>
    /// A price of 0 can be paid even in a currency that was never held.
    /// </summary>
    public bool IsEnough(Money cost) => cost.Value == 0 || (Money.TryGetValue(cost.MoneyType, out var held) && held >= cost.Value);

    /// <summary>
    /// Unlike a price, an amount of 0 still needs an entry in Money. Anything other than money is
    /// never enough.
    /// </summary>
    public bool IsEnough(Resource resource) =>
        resource.Type == TypeResources.Money && Money.TryGetValue((MoneyType)resource.Id, out var held) && held >= resource.Value;

    /// <summary>
    /// An avatar that is already owned isn't added twice, and other types are ignored here.
    /// </summary>
    public void AddResource(Resource resource)
    {
        if (resource.Type == TypeResources.Money) Earn(resource);
        else if (resource.Type == TypeResources.Avatar && !AvatarOwned.Contains(resource.Id)) AvatarOwned.Add(resource.Id);
    }

    /// <summary>
    /// Currency that was never held is left alone, and no signal is posted for it.
    /// </summary>
    public void SubResource(Resource resource)
    {
        var type = (MoneyType)resource.Id;
        if (resource.Type != TypeResources.Money || !Money.ContainsKey(type)) return;
        SetMoney(type, GetMoney(type) - resource.Value);
        AccountSignals.SpendMoneyResource.Post(resource);
    }

    /// <summary>Takes it without asking whether it is there, see <see cref="ResourcesUtil.SubCost"/>.</summary>
    public void SubCost(Money cost)
    {
        SetMoney(cost.MoneyType, GetMoney(cost.MoneyType) - cost.Value);
        AccountSignals.SpendMoneyCost.Post(cost);
    }

    /// <summary>Makes the screens see this record; those that watch the one before go over to it.</summary>
    internal void InitReactiveMoney()
    {
        // An existing view is filled with this record's values instead of being replaced, so its
        // subscribers stay connected.
        if (ReactivePlayerInfo is { } view)
        {
            ShowMaxStamina();
            view.SetValue(this);
            return;
        }
        // The view has to exist before the limit is shown, because ShowMaxStamina does nothing
        // without one.
        ReactivePlayerInfo = new ReactivePlayerInfo(this);
        ShowMaxStamina();
    }

    private void Earn(Resource resource)
    {
        var type = (MoneyType)resource.Id;
        if (type == MoneyType.AccountExp) GainExp(resource.Value);
        else SetMoney(type, GetMoney(type) + resource.Value);
        if (type == MoneyType.VipPoint) CalculateVipLevel();
        AccountSignals.EarnMoney.Post(resource);
    }

    /// <summary>
    /// The config turns the held and the gained exp into a new level and the exp to keep, which
    /// replaces the held amount instead of being added to it.
    /// </summary>
    private void GainExp(long gained)
    {
        var before = Level;
        var (level, exp) = Config.Gain(before, GetAccountExp(), gained);
        SetMoney(MoneyType.AccountExp, exp);
        if (level == before) return;
        // The level is set before ShowMaxStamina, which looks up the limit by it. The celebration
        // comes last, when record and view both have the new level, and gets the old one to
        // compare with.
        Level = level;
        ShowMaxStamina();
        if (ReactivePlayerInfo is { } view) view.Level.Value = level;
        AccountLevelUp.Celebrate(this, before);
    }

    private void ShowMaxStamina()
    {
        if (ReactivePlayerInfo is { } view) view.MaxStamina.Value = Config.GetMaxStamina(Level);
    }
}
