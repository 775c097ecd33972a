using System.Globalization;

namespace Eightfold;

/// <summary>Selects the game's language and saves the player's choice.</summary>
public sealed class LanguageManager : PersistentSingleton<LanguageManager>
{
    private const string KEY_SELECTED_LANGUAGE = "SelectedLanguage";
    private const string KEY_IS_SELECTED_LANGUAGE = "IsSelectedLanguage";

    public LanguageType DefaultLanguage { get; set; } = LanguageType.English;

    /// <summary>Supported languages, with their names in the language itself.</summary>
    public Dictionary<LanguageType, string> SupportedLanguages { get; } = [];

    /// <summary>Languages in the order of the selection list.</summary>
    public List<LanguageType> LanguageOrder { get; } = [];

    public LanguageType SelectedLanguage { get; private set; }

    /// <summary>Whether the player still has to confirm the device's language, at the first start.</summary>
    public bool NeedsConfirmation { get; private set; }

    /// <summary>Selects the saved language, or at the first start, that of the device.</summary>
    public void InitLanguage()
    {
        var isFirst = NeedsConfirmation || !HasSavedLanguage();
        var language = HasSavedLanguage() ? (LanguageType)World.Device.Settings.GetInt(KEY_SELECTED_LANGUAGE) : DeviceLanguage();
        SetLanguage(IsSupported(language) ? language : DefaultLanguage);
        NeedsConfirmation = isFirst;
    }

    /// <summary>
    /// Selects a language and saves it. Post <see cref="AppSignals.LanguageChanged"/> afterwards, so that texts composed
    /// in code are updated.
    /// </summary>
    public void SetLanguage(LanguageType language)
    {
        SelectedLanguage = language;
        NeedsConfirmation = false;
        var texts = new Dictionary<string, string>();
        SceneAssetCache.Instance.CopyTextsTo(language, texts);
        Localize.SetCurrentLanguage(language, texts);
        World.Assets.Localization.Source = Localize.GetOptionalText;
        Text.Culture = CultureOf(language);
        World.Device.Settings.Set(KEY_SELECTED_LANGUAGE, (int)language);
        World.Device.Settings.Set(KEY_IS_SELECTED_LANGUAGE, 1);
        World.Device.Settings.Save();
    }

    public bool HasSavedLanguage() => World.Device.Settings.GetInt(KEY_IS_SELECTED_LANGUAGE) == 1;

    public bool IsSupported(LanguageType language) => SupportedLanguages.ContainsKey(language);

    public string GetLanguageName(LanguageType languageType) =>
        SupportedLanguages.GetValueOrDefault(languageType) ?? languageType.ToString();

    /// <summary>Reloads the texts after new content has been downloaded.</summary>
    protected override void OnCreated() => AppSignals.ContentDownloaded.Listen(this, InitLanguage);

    /// <summary>
    /// Returns the culture for formats. Numbers follow the language. Dates do too, but use the device's region if its
    /// language is the same.
    /// </summary>
    private static CultureInfo CultureOf(LanguageType language)
    {
        var (code, device) = (language == LanguageType.Vietnamese ? "vi" : "en", CultureInfo.CurrentUICulture);
        return new CultureInfo(device.TwoLetterISOLanguageName == code ? device.Name : code) { NumberFormat = new CultureInfo(code).NumberFormat };
    }

    /// <summary>Returns the device's language: "vi-VN" is Vietnamese, "zh-Hans-CN" is ChineseSimplified.</summary>
    private static LanguageType DeviceLanguage()
    {
        for (var culture = CultureInfo.CurrentUICulture; culture.Name.Length > 0; culture = culture.Parent)
            if (Enum.TryParse<LanguageType>(string.Concat(culture.EnglishName.Where(char.IsLetter)), out var language))
                return language;
        return LanguageType.Unknown;
    }
}
