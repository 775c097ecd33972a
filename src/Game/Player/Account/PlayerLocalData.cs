/*
 * Holds the device's settings and sign-in state as one object that Newtonsoft.Json maps to short
 * numeric keys. The keys identify stored values, so a property can be renamed freely, but a key
 * must keep its meaning and type. A key missing from the JSON leaves the initializer's value in
 * place, which makes the initializers the defaults for new and older data alike. Members marked
 * JsonIgnore stay in memory only.
 */
using Newtonsoft.Json;
using R3;

namespace Eightfold;

/// <summary>What this device keeps for itself: the sign-in, the settings, what is marked as new.</summary>
public sealed class PlayerLocalData
{
    /// <summary>Nobody has played on this device yet.</summary>
    [JsonIgnore]
    public bool IsNewAccount { get; set; }

    /// <summary>
    /// Not stored; LastLoginServer is the value that outlives the session.
    /// </summary>
    [JsonIgnore]
    public int Server { get; set; }

    /// <summary>
    /// Blocks IsAutoLogin even while a token is present, but is itself not stored.
    /// </summary>
    [JsonIgnore]
    public bool IsLogOut { get; set; }

    [JsonProperty("0")]
    public AuthProvider AuthProvider { get; set; }

    /// <summary>Never shown or logged.</summary>
    [JsonProperty("1")]
    public string AuthToken { get; set; } = "";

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

    /// <summary>
    /// Separate from the switch, so the level survives switching the music off: 0.8 plays as 0
    /// meanwhile and as 0.8 again afterwards.
    /// </summary>
    [JsonProperty("9")]
    public ReactiveProperty<float> VolumeBGM { get; set; } = new(0.8f);

    [JsonProperty("10")]
    public ReactiveProperty<float> VolumeSFX { get; set; } = new(0.8f);

    /// <summary>-1 is what suits the device.</summary>
    [JsonProperty("11")]
    public int LevelGraphic { get; set; } = -1;

    [JsonProperty("12")]
    public ReactiveList<int> ListCostumeNew { get; set; } = [];

    /// <summary>
    /// True when the JSON lacks it, unlike the daily flag, which starts as false.
    /// </summary>
    [JsonProperty("13")]
    public bool CanShowRatingPermanent { get; set; } = true;

    [JsonProperty("14")]
    public long LastTimeShowRating { get; set; }

    [JsonProperty("15")]
    public bool CanShowRatingDaily { get; set; }

    [JsonProperty("16")]
    public bool CanShowFacebookRatingPermanent { get; set; } = true;

    [JsonProperty("17")]
    public long LastTimeShowFacebookRating { get; set; }

    [JsonProperty("18")]
    public bool CanShowFacebookRatingDaily { get; set; }

    [JsonProperty("20")]
    public bool IsTurnOnHPLost { get; set; } = true;

    [JsonProperty("21")]
    public ReactiveList<int> ListConsumableNew { get; set; } = [];

    /// <summary>Ids by <see cref="TypeResources"/>.</summary>
    [JsonProperty("23")]
    public ReactiveMap<int, List<int>> DictConsumableNew { get; set; } = new();

    [JsonProperty("24")]
    public int TutorialConfig { get; set; } = -1;

    /// <summary>0 while the music is switched off.</summary>
    public float CalculateCurrentPercentBGMVolume() => IsEnableBGM.Value ? VolumeBGM.Value : 0;

    /// <summary>0 while the effects are switched off.</summary>
    public float CalculateCurrentPercentSFXVolume() => IsEnableSFX.Value ? VolumeSFX.Value : 0;

    public bool IsSettingGraphicDefault() => LevelGraphic == -1;

    /// <summary>
    /// Needs a non-empty token and no logout during the lifetime of this object; either one missing
    /// gives false.
    /// </summary>
    public bool IsAutoLogin() => AuthToken.Length > 0 && !IsLogOut;
}
