using Newtonsoft.Json;
using R3;

namespace Eightfold;

/// <summary>What this device keeps for itself: the sign-in, the settings, what is marked as new.</summary>
public sealed class PlayerLocalData
{
    private const string LocalKey = "local_player";

    private static PlayerLocalData? _instance;

    /// <summary>There always is one.</summary>
    public static PlayerLocalData Instance
    {
        get
        {
            if (_instance is not null) return _instance;
            // Set before it begins: what listens to its values reads them here.
            _instance = Load() ?? new PlayerLocalData { IsNewAccount = true };
            _instance.Init();
            return _instance;
        }
    }

    /// <summary>Nobody has played on this device yet.</summary>
    [JsonIgnore]
    public bool IsNewAccount { get; set; }

    /// <summary>Where to log in; below 0, the server chooses.</summary>
    [JsonIgnore]
    public int Server { get; set; }

    [JsonIgnore]
    public bool IsLogOut { get; set; }

    [JsonProperty("0")]
    public AuthProvider AuthProvider { get; set; }

    /// <summary>By what the provider knows the player. Never shown, logged or written down in clear.</summary>
    [JsonIgnore]
    public string AuthToken { get; set; } = Edition.CalculateGuestId();

    [JsonProperty("3")]
    public int LastLoginServer { get; set; } = -1;

    [JsonProperty("4")]
    public bool IsTurnOnBloodEff { get; set; } = true;

    [JsonProperty("5")]
    public ReactiveList<int> ListEquipmentNew { get; set; } = [];

    [JsonProperty("6")]
    public ReactiveList<int> ListRuneNew { get; set; } = [];

    [JsonProperty("7")]
    public ReactiveProperty<bool> IsEnableBGM { get; set; } = new(true);

    [JsonProperty("8")]
    public ReactiveProperty<bool> IsEnableSFX { get; set; } = new(true);

    [JsonProperty("9")]
    public ReactiveProperty<float> VolumeBGM { get; set; } = new(0.8f);

    [JsonProperty("10")]
    public ReactiveProperty<float> VolumeSFX { get; set; } = new(0.8f);

    /// <summary>-1 is what suits the device.</summary>
    [JsonProperty("11")]
    public int LevelGraphic { get; set; } = -1;

    [JsonProperty("12")]
    public ReactiveList<int> ListCostumeNew { get; set; } = [];

    /// <summary>Until the player has been to the store's page.</summary>
    [JsonProperty("13")]
    public bool CanShowRatingPermanent { get; set; } = true;

    [JsonProperty("14")]
    public long LastTimeShowRating { get; set; }

    /// <summary>Something good happened today.</summary>
    [JsonProperty("15")]
    public bool CanShowRatingDaily { get; set; }

    [JsonProperty("16")]
    public bool CanShowFacebookRatingPermanent { get; set; } = true;

    [JsonProperty("17")]
    public long LastTimeShowFacebookRating { get; set; }

    [JsonProperty("18")]
    public bool CanShowFacebookRatingDaily { get; set; }

    /// <summary>What was spent today of the money that counts for the question.</summary>
    [JsonProperty("19")]
    public Dictionary<MoneyType, RatingMoneySpend> FbRatingSpendMoney { get; set; } = [];

    /// <summary>Numbers fly where somebody is hurt.</summary>
    [JsonProperty("20")]
    public bool IsTurnOnHPLost { get; set; } = true;

    [JsonProperty("21")]
    public ReactiveList<int> ListConsumableNew { get; set; } = [];

    /// <summary>Where the player put the buttons of the battle; the others lie where they always do.</summary>
    [JsonProperty("22")]
    public List<ControlConfigurationElementData> AnyControlConfigurationElements { get; set; } = [];

    /// <summary>Ids by <see cref="TypeResources"/>.</summary>
    [JsonProperty("23")]
    public ReactiveMap<int, List<int>> DictConsumableNew { get; set; } = new();

    [JsonProperty("24")]
    public int TutorialConfig { get; set; } = -1;

    /// <summary>The keys that the player chose for the battle, by what they are for; the others are as usual.</summary>
    [JsonProperty("25")]
    public Dictionary<string, string> Keys { get; set; } = [];

    /// <summary>When what the player has looked at had begun, by its name.</summary>
    [JsonProperty("27")]
    public Dictionary<string, long> Seen { get; set; } = [];

    /// <summary>The stamina that the fight which runs has taken; 0 in peace. Whoever begins the game with some was torn out of it.</summary>
    [JsonProperty("28")]
    public long FightStamina { get; set; }

    /// <summary>What waits for its turn to be told.</summary>
    [JsonProperty("29")]
    public List<News> Untold { get; set; } = [];

    /// <summary>On which server he is who this says; empty at home.</summary>
    [JsonProperty("30")]
    public string Place { get; set; } = Here;

    /// <summary>What the server is still to be told, of whoever has played here.</summary>
    [JsonProperty("31")]
    public List<UnheardDeed> Unheard { get; set; } = [];

    private static string Here => GameApp.VisitedServer ?? "";

    [JsonProperty("1")]
    private string SealedToken
    {
        get => World.Device.Vault.Seal(AuthToken);
        set
        {
            if (World.Device.Vault.Open(value) is { } token) AuthToken = token;
            // Without its key the sign-in is lost: the player begins as a guest.
            else AuthProvider = AuthProvider.DEVICE_INFO;
        }
    }

    /// <summary>From now on the volumes are heard as they are set here.</summary>
    public void Init()
    {
        Server = LastLoginServer;
        VolumeBGM.AsUnitObservable().Merge(IsEnableBGM.AsUnitObservable()).Subscribe(_ => SoundManager.Instance.SetCurrentBgmVolume());
        VolumeSFX.AsUnitObservable().Merge(IsEnableSFX.AsUnitObservable()).Subscribe(_ => SoundManager.Instance.SetCurrentVfxVolume());
    }

    /// <summary>Writes it to the disk.</summary>
    public void Save()
    {
        World.Device.Settings.Set(LocalKey, Json.Write(this));
        World.Device.Settings.Save();
    }

    public void LoginSuccess() => IsLogOut = false;

    public bool IsAutoLogin() => AuthToken.Length > 0 && !IsLogOut;

    /// <summary>Forgets the account; what belongs to the device stays.</summary>
    public void Clear()
    {
        IsNewAccount = false;
        AuthProvider = AuthProvider.DEVICE_INFO;
        AuthToken = Edition.CalculateGuestId();
        LastLoginServer = -1;
        ListEquipmentNew.Clear();
        ListRuneNew.Clear();
        ListCostumeNew.Clear();
        DictConsumableNew.Clear();
        CanShowRatingPermanent = CanShowFacebookRatingPermanent = true;
        LastTimeShowRating = LastTimeShowFacebookRating = 0;
        CanShowRatingDaily = CanShowFacebookRatingDaily = false;
        FbRatingSpendMoney.Clear();
        Seen.Clear();
        FightStamina = 0;
        Untold.Clear();
    }

    /// <summary>0 while the music is switched off.</summary>
    public float CalculateCurrentPercentBGMVolume() => IsEnableBGM.Value ? VolumeBGM.Value : 0;

    /// <summary>0 while the effects are switched off.</summary>
    public float CalculateCurrentPercentSFXVolume() => IsEnableSFX.Value ? VolumeSFX.Value : 0;

    public bool IsSettingGraphicDefault() => LevelGraphic == -1;

    /// <summary>The player hasn't looked at it yet; what begins anew is news again.</summary>
    public bool IsNew(string what, long began) => Seen.GetValueOrDefault(what, -1) != began;

    public void See(string what, long began)
    {
        if (!IsNew(what, began)) return;
        Seen[what] = began;
        Save();
    }

    /// <summary>An offer opens by itself once a day, however often the game is begun, and whenever it begins anew.</summary>
    public bool HasSeenToday(MainMenuPanelType offer, long began) =>
        Seen.GetValueOrDefault(offer.ToString()) is var time && time >= began && !IsDayOver(time);

    public void SeeOffer(MainMenuPanelType offer) => See(offer.ToString(), GameManager.GetCurrentTime());

    /// <param name="stamina">What it has taken; 0 when it is over.</param>
    public void NoteFight(long stamina)
    {
        if (FightStamina == stamina) return;
        FightStamina = stamina;
        Save();
    }

    public void AddNewConsumableNoti(int consumableType, int id)
    {
        if (!DictConsumableNew.TryGetValue(consumableType, out var ids)) DictConsumableNew[consumableType] = ids = [];
        if (!ids.Contains(id)) ids.Add(id);
    }

    public void RemoveNewConsumableNoti(int consumableType, int id)
    {
        if (!DictConsumableNew.TryGetValue(consumableType, out var ids)) return;
        ids.RemoveAll(marked => marked == id);
        if (ids.Count == 0) DictConsumableNew.Remove(consumableType);
    }

    /// <summary>Where the player put a button, or null.</summary>
    public ControlConfigurationElementData? CalculateControlConfigurationElement(ButtonTypes type) =>
        AnyControlConfigurationElements.Find(element => element.ButtonType == type);

    public bool IsControlConfigurationDefault() => AnyControlConfigurationElements.Count == 0;

    public void ResetControlConfiguration()
    {
        AnyControlConfigurationElements.Clear();
        Save();
    }

    /// <summary>Whether it is a good moment to ask for an opinion in the store: at most once a day.</summary>
    public bool CanShowRating() => CanShowRatingPermanent && CanShowRatingDaily && IsDayOver(LastTimeShowRating);

    /// <summary>The same for an opinion among friends.</summary>
    public bool CanShowFacebookRating() =>
        CanShowFacebookRatingPermanent && CanShowFacebookRatingDaily && IsDayOver(LastTimeShowFacebookRating);

    /// <summary>What was good yesterday is forgotten.</summary>
    public void RefreshRatingDailyWhenOpenApp() => CanShowRatingDaily = CanShowFacebookRatingDaily = false;

    /// <summary>It is read from the disk again, as after the start of the program.</summary>
    internal static void Forget() => _instance = null;

    /// <summary>Null on a new device.</summary>
    private static PlayerLocalData? Load()
    {
        var last = Read(LocalKey);
        if (last is null || last.Place == Here) return last;
        // Who he is there he will be again when he comes back.
        World.Device.Settings.Set(KeyOf(last.Place), Json.Write(last));
        if (Read(KeyOf(Here)) is { } known)
        {
            known.TakeSettings(last);
            return known;
        }
        var (provider, token) = (last.AuthProvider, last.AuthToken);
        last.Clear();
        last.Unheard.Clear();
        (last.AuthProvider, last.AuthToken, last.Place) = (provider, token, Here);
        return last;
    }

    private static string KeyOf(string place) => $"{LocalKey}@{place}";

    /// <summary>Null where there is none; a broken one is set aside and counts as none.</summary>
    private static PlayerLocalData? Read(string key)
    {
        var text = World.Device.Settings.Text(key);
        if (text.Length == 0) return null;
        try
        {
            return Json.Read<PlayerLocalData>(text);
        }
        catch (JsonException error)
        {
            Log.Error($"this device's record of the player can't be read and begins anew; the old one is kept as {key}_broken: {error.Message}");
            World.Device.Settings.Set(key + "_broken", text);
            return null;
        }
    }

    /// <summary>They are the same wherever he plays.</summary>
    private void TakeSettings(PlayerLocalData last)
    {
        (IsEnableBGM, IsEnableSFX, VolumeBGM, VolumeSFX) = (last.IsEnableBGM, last.IsEnableSFX, last.VolumeBGM, last.VolumeSFX);
        (IsTurnOnBloodEff, IsTurnOnHPLost, LevelGraphic) = (last.IsTurnOnBloodEff, last.IsTurnOnHPLost, last.LevelGraphic);
        (AnyControlConfigurationElements, Keys) = (last.AnyControlConfigurationElements, last.Keys);
    }

    /// <summary>Or the clock was ahead then.</summary>
    private static bool IsDayOver(long time) => TimeHelper.ToDate(time).Date != TimeHelper.ToDate(GameManager.GetCurrentTime()).Date;
}
