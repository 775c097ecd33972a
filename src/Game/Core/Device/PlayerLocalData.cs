using Newtonsoft.Json;
using R3;

namespace Eightfold;

/// <summary>Data that stays on this device: the sign-in, the settings, and what is marked as new.</summary>
public sealed class PlayerLocalData
{
    private const string LocalKey = "local_player";

    private static PlayerLocalData? _instance;

    /// <summary>Never null: loaded or created at the first access.</summary>
    public static PlayerLocalData Instance
    {
        get
        {
            if (_instance is not null) return _instance;
            // Assigned before Init: subscribers to its values read them through this property.
            _instance = Load() ?? new PlayerLocalData { NeedsRegistration = true };
            _instance.Init();
            return _instance;
        }
    }

    /// <summary>
    /// Whether the next login is sent as a registration: if the device has no saved data, or if the player has chosen
    /// to play as a guest.
    /// </summary>
    [JsonIgnore]
    public bool NeedsRegistration { get; set; }

    /// <summary>Id of the server to log in to. Below 0, it is chosen automatically.</summary>
    [JsonIgnore]
    public int ServerId { get; set; }

    [JsonIgnore]
    public bool IsLoggedOut { get; set; }

    [JsonProperty("0")]
    public AuthProvider AuthProvider { get; set; }

    /// <summary>Identifies the player to the <see cref="AuthProvider"/>. Never shown, logged or stored unencrypted.</summary>
    [JsonIgnore]
    public string AuthToken { get; set; } = Edition.GetGuestId();

    [JsonProperty("3")]
    public int LastLoginServerId { get; set; } = -1;

    [JsonProperty("4"), Setting]
    public bool ShowsBlood { get; set; } = true;

    /// <summary>Unique ids of the gear that is marked as new.</summary>
    [JsonProperty("5")]
    public ReactiveList<int> NewEquipment { get; set; } = [];

    /// <summary>Item ids of the runes that are marked as new.</summary>
    [JsonProperty("6")]
    public ReactiveList<int> NewRunes { get; set; } = [];

    [JsonProperty("7"), Setting]
    public ReactiveProperty<bool> IsMusicOn { get; set; } = new(true);

    [JsonProperty("8"), Setting]
    public ReactiveProperty<bool> AreSoundEffectsOn { get; set; } = new(true);

    [JsonProperty("9"), Setting]
    public ReactiveProperty<float> MusicVolume { get; set; } = new(0.8f);

    [JsonProperty("10"), Setting]
    public ReactiveProperty<float> SoundEffectsVolume { get; set; } = new(0.8f);

    /// <summary>A <see cref="QualityLevel"/>; -1 until the player or a measurement has chosen one.</summary>
    [JsonProperty("11"), Setting]
    public int SavedQuality { get; set; } = -1;

    /// <summary>Item ids of the costumes that are marked as new.</summary>
    [JsonProperty("12")]
    public ReactiveList<int> NewCostumes { get; set; } = [];

    /// <summary>Whether the game may still ask for a store rating. False once the player has answered, with yes or no.</summary>
    [JsonProperty("13")]
    public bool MayAskForRating { get; set; } = true;

    [JsonProperty("14")]
    public long LastRatingPromptTime { get; set; }

    /// <summary>
    /// Whether the player has had a success since the game was started or last asked for a rating, which makes it a good
    /// moment to ask.
    /// </summary>
    [JsonProperty("15")]
    public bool HasReasonForRating { get; set; }

    [JsonProperty("16")]
    public bool MayAskForFacebookRating { get; set; } = true;

    [JsonProperty("17")]
    public long LastFacebookRatingPromptTime { get; set; }

    [JsonProperty("18")]
    public bool HasReasonForFacebookRating { get; set; }

    /// <summary>Money spent today, by currency. Spending enough of one is a reason to ask for a Facebook rating.</summary>
    [JsonProperty("19")]
    public Dictionary<MoneyType, RatingMoneySpend> MoneySpentToday { get; set; } = [];

    /// <summary>Whether damage numbers are shown.</summary>
    [JsonProperty("20"), Setting]
    public bool ShowsDamageNumbers { get; set; } = true;

    /// <summary>Not used by the game, but part of the saved data.</summary>
    [JsonProperty("21")]
    public ReactiveList<int> NewConsumables { get; set; } = [];

    /// <summary>Custom positions of battle controls. The others are at their default.</summary>
    [JsonProperty("22"), Setting]
    public List<ControlPosition> ControlPositions { get; set; } = [];

    /// <summary>Ids of items that are marked as new, by <see cref="ResourceType"/>.</summary>
    [JsonProperty("23")]
    public ReactiveMap<int, List<int>> NewItems { get; set; } = new();

    /// <summary>Not used by the game, but part of the saved data.</summary>
    [JsonProperty("24")]
    public int TutorialConfig { get; set; } = -1;

    /// <summary>Custom key bindings, by action. The other actions have their default keys.</summary>
    [JsonProperty("25"), Setting]
    public Dictionary<string, string> KeyBindings { get; set; } = [];

    /// <summary>
    /// Event pages and offers that the player has seen, by name. The value is the start time of the event for a page,
    /// and the time when it was last shown for an offer.
    /// </summary>
    [JsonProperty("27")]
    public Dictionary<string, long> SeenTimes { get; set; } = [];

    /// <summary>
    /// Stamina paid for the running battle; 0 outside battle. If it is above 0 at startup, the game was closed in the
    /// middle of a battle.
    /// </summary>
    [JsonProperty("28")]
    public long RunningBattleStamina { get; set; }

    /// <summary>Popups that haven't been shown yet.</summary>
    [JsonProperty("29")]
    public List<PendingPopup> PendingPopups { get; set; } = [];

    /// <summary>"host:port" of the server that this sign-in belongs to. Empty for the default server.</summary>
    [JsonProperty("30")]
    public string ServerAddress { get; set; } = CurrentServerAddress;

    /// <summary>Requests without an answer, of all players on this device. They are sent again at the player's next login.</summary>
    [JsonProperty("31")]
    public List<UnconfirmedRequest> UnconfirmedRequests { get; set; } = [];

    private static string CurrentServerAddress => GameApp.ServerOverride ?? "";

    [JsonProperty("1")]
    private string EncryptedToken
    {
        get => World.Device.Vault.Encrypt(AuthToken);
        set
        {
            if (World.Device.Vault.Decrypt(value) is { } token) AuthToken = token;
            // If the encryption key was lost, so is the token. The player then starts as a guest.
            else AuthProvider = AuthProvider.DEVICE_INFO;
        }
    }

    /// <summary>Selects the last used server. From now on, changes of the volume settings are applied to the sound.</summary>
    public void Init()
    {
        ServerId = LastLoginServerId;
        MusicVolume.AsUnitObservable().Merge(IsMusicOn.AsUnitObservable()).Subscribe(_ => SoundManager.Instance.ApplyMusicVolume());
        SoundEffectsVolume.AsUnitObservable().Merge(AreSoundEffectsOn.AsUnitObservable()).Subscribe(_ => SoundManager.Instance.ApplyEffectsVolume());
    }

    /// <summary>Writes the data to disk.</summary>
    public void Save()
    {
        World.Device.Settings.Set(LocalKey, Json.Write(this));
        World.Device.Settings.Save();
    }

    public void OnLoginSucceeded() => IsLoggedOut = false;

    public bool CanAutoLogin() => AuthToken.Length > 0 && !IsLoggedOut;

    /// <summary>Removes the account's data from this device when the player logs out. The settings and the unconfirmed requests are kept.</summary>
    public void ClearAccountData()
    {
        NeedsRegistration = false;
        AuthProvider = AuthProvider.DEVICE_INFO;
        AuthToken = Edition.GetGuestId();
        LastLoginServerId = -1;
        NewEquipment.Clear();
        NewRunes.Clear();
        NewCostumes.Clear();
        NewItems.Clear();
        MayAskForRating = MayAskForFacebookRating = true;
        LastRatingPromptTime = LastFacebookRatingPromptTime = 0;
        HasReasonForRating = HasReasonForFacebookRating = false;
        MoneySpentToday.Clear();
        SeenTimes.Clear();
        RunningBattleStamina = 0;
        PendingPopups.Clear();
    }

    /// <summary>Volume of the music from 0 to 1. 0 if it is turned off.</summary>
    public float GetMusicVolume() => IsMusicOn.Value ? MusicVolume.Value : 0;

    /// <summary>Volume of the sound effects from 0 to 1. 0 if they are turned off.</summary>
    public float GetSoundEffectsVolume() => AreSoundEffectsOn.Value ? SoundEffectsVolume.Value : 0;

    public bool HasDefaultQuality() => SavedQuality == -1;

    /// <summary>Whether the player hasn't seen an event page since the event began. Each run of an event is identified by its start time.</summary>
    public bool IsEventPageUnseen(string name, long startTime) => SeenTimes.GetValueOrDefault(name, -1) != startTime;

    public void SaveSeenTime(string name, long startTime)
    {
        if (!IsEventPageUnseen(name, startTime)) return;
        SeenTimes[name] = startTime;
        Save();
    }

    /// <summary>Whether an offer was already shown today. Each offer opens automatically once a day, and again when its period begins.</summary>
    public bool HasSeenOfferToday(PanelType offer, long startTime) =>
        SeenTimes.GetValueOrDefault(offer.ToString(), -1) is var time && time >= startTime && !IsOnAnotherDay(time);

    public void MarkOfferSeen(PanelType offer) => SaveSeenTime(offer.ToString(), GameManager.GetCurrentTime());

    /// <summary>Forgets that an offer was shown, because it contains something new.</summary>
    public void MarkOfferUnseen(PanelType offer) => SaveSeenTime(offer.ToString(), -1);

    /// <param name="stamina">Stamina paid for the battle; 0 when it is over.</param>
    public void SaveRunningBattleStamina(long stamina)
    {
        if (RunningBattleStamina == stamina) return;
        RunningBattleStamina = stamina;
        Save();
    }

    public void MarkItemNew(int resourceType, int id)
    {
        if (!NewItems.TryGetValue(resourceType, out var ids)) NewItems[resourceType] = ids = [];
        if (!ids.Contains(id)) ids.Add(id);
    }

    public void UnmarkItemNew(int resourceType, int id)
    {
        if (!NewItems.TryGetValue(resourceType, out var ids)) return;
        ids.RemoveAll(marked => marked == id);
        if (ids.Count == 0) NewItems.Remove(resourceType);
    }

    /// <summary>Custom position of a control, or null.</summary>
    public ControlPosition? FindControlPosition(BattleControlKind type) =>
        ControlPositions.Find(element => element.Control == type);

    public bool HasDefaultControlPositions() => ControlPositions.Count == 0;

    public void ResetControlPositions()
    {
        ControlPositions.Clear();
        Save();
    }

    /// <summary>Whether to ask for a store rating now: at most once a day.</summary>
    public bool ShouldAskForRating() => MayAskForRating && HasReasonForRating && IsOnAnotherDay(LastRatingPromptTime);

    /// <summary>Whether to ask for a Facebook rating now: at most once a day.</summary>
    public bool ShouldAskForFacebookRating() =>
        MayAskForFacebookRating && HasReasonForFacebookRating && IsOnAnotherDay(LastFacebookRatingPromptTime);

    /// <summary>Clears the reasons to ask for a rating when the game starts. Successes of earlier sessions don't count.</summary>
    public void ClearRatingReasons() => HasReasonForRating = HasReasonForFacebookRating = false;

    /// <summary>Drops the instance, so that the next access loads it from disk, as after a restart.</summary>
    internal static void Unload() => _instance = null;

    /// <summary>Loads the data for the current server. Null on a new device.</summary>
    private static PlayerLocalData? Load()
    {
        var last = Read(LocalKey);
        if (last is null || last.ServerAddress == CurrentServerAddress) return last;
        // Keeps the sign-in of the other server for the player's return.
        World.Device.Settings.Set(KeyOf(last.ServerAddress), Json.Write(last));
        if (Read(KeyOf(CurrentServerAddress)) is { } known)
        {
            known.CopySettings(last);
            return known;
        }
        var (provider, token) = (last.AuthProvider, last.AuthToken);
        last.ClearAccountData();
        last.UnconfirmedRequests.Clear();
        (last.AuthProvider, last.AuthToken, last.ServerAddress) = (provider, token, CurrentServerAddress);
        return last;
    }

    private static string KeyOf(string serverAddress) => $"{LocalKey}@{serverAddress}";

    /// <summary>Reads the saved data; null if there is none. Unreadable data is kept under another key, and counts as none.</summary>
    private static PlayerLocalData? Read(string key)
    {
        var text = World.Device.Settings.GetText(key);
        if (text.Length == 0) return null;
        try
        {
            return Json.Read<PlayerLocalData>(text);
        }
        catch (JsonException error)
        {
            Log.Error($"the player's local data can't be read and was reset; the old data is kept as {key}_broken: {error.Message}");
            World.Device.Settings.Set(key + "_broken", text);
            return null;
        }
    }

    /// <summary>Copies all settings.</summary>
    private void CopySettings(PlayerLocalData last)
    {
        foreach (var property in typeof(PlayerLocalData).GetProperties().Where(property => Attribute.IsDefined(property, typeof(SettingAttribute))))
            property.SetValue(this, property.GetValue(last));
    }

    /// <summary>Whether a time is on another day than today. That includes the future: the clock may have been ahead then.</summary>
    private static bool IsOnAnotherDay(long time) => TimeHelper.ToDate(time).Date != TimeHelper.ToDate(GameManager.GetCurrentTime()).Date;

    /// <summary>Marks a setting, which is the same on every server.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    private sealed class SettingAttribute : Attribute;
}
