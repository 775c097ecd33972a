using System.Globalization;

namespace Eightfold;

/// <summary>Chooses the language and remembers what the player chose.</summary>
public sealed class LanguageManager : SingletonMonoDontDestroy<LanguageManager>
{
    private const string KEY_SELECTED_LANGUAGE = "SelectedLanguage";
    private const string KEY_IS_SELECTED_LANGUAGE = "IsSelectedLanguage";

    public LanguageType DefaultLanguage { get; set; } = LanguageType.English;

    /// <summary>The languages that there are texts for, by the names they give themselves.</summary>
    public Dictionary<LanguageType, string> LanguageSupported { get; } = [];

    /// <summary>How they stand in the list to choose from.</summary>
    public List<LanguageType> LanguageOrder { get; } = [];

    public LanguageType SelectedLanguage { get; private set; }

    /// <summary>The game runs for the first time, and the player has yet to say whether the device's language is his.</summary>
    public bool IsFirstSelect { get; private set; }

    /// <summary>Takes the language of the last time; the first time, that of the device.</summary>
    public void InitLanguage()
    {
        var isFirst = IsFirstSelect || !IsSelectedLanguage();
        var language = IsSelectedLanguage() ? (LanguageType)World.Device.Settings.Int(KEY_SELECTED_LANGUAGE) : DeviceLanguage();
        SetLanguage(CheckSupport(language) ? language : DefaultLanguage);
        IsFirstSelect = isFirst;
    }

    /// <summary>
    /// Changes over to a language and remembers it. Post <see cref="AppSignals.ChangeLanguage"/> afterwards, for those who put
    /// texts together: labels with a key follow by themselves.
    /// </summary>
    public void SetLanguage(LanguageType language)
    {
        SelectedLanguage = language;
        IsFirstSelect = false;
        var texts = new Dictionary<string, string>();
        LoadResourcesController.Instance.CopyLanguageTo(language, texts);
        Localize.SetCurrentLanguage(language, texts);
        World.Assets.Localization.Source = Localize.GetOptional;
        Text.Culture = CultureOf(language);
        World.Device.Settings.Set(KEY_SELECTED_LANGUAGE, (int)language);
        World.Device.Settings.Set(KEY_IS_SELECTED_LANGUAGE, 1);
        World.Device.Settings.Save();
    }

    public bool IsSelectedLanguage() => World.Device.Settings.Int(KEY_IS_SELECTED_LANGUAGE) == 1;

    public bool CheckSupport(LanguageType language) => LanguageSupported.ContainsKey(language);

    public string GetNameLanguage(LanguageType languageType) =>
        LanguageSupported.GetValueOrDefault(languageType) ?? languageType.ToString();

    /// <summary>Newer content may have other texts.</summary>
    protected override void OnCreated() => AppSignals.DownloadAssetBundleComplete.Listen(this, InitLanguage);

    /// <summary>Numbers are written as the language writes them; dates too, or as everywhere on a device that speaks it.</summary>
    private static CultureInfo CultureOf(LanguageType language)
    {
        var (code, device) = (language == LanguageType.Vietnamese ? "vi" : "en", CultureInfo.CurrentUICulture);
        return new CultureInfo(device.TwoLetterISOLanguageName == code ? device.Name : code) { NumberFormat = new CultureInfo(code).NumberFormat };
    }

    /// <summary>"vi-VN" is Vietnamese, "zh-Hans-CN" is ChineseSimplified.</summary>
    private static LanguageType DeviceLanguage()
    {
        for (var culture = CultureInfo.CurrentUICulture; culture.Name.Length > 0; culture = culture.Parent)
            if (Enum.TryParse<LanguageType>(string.Concat(culture.EnglishName.Where(char.IsLetter)), out var language))
                return language;
        return LanguageType.Unknown;
    }
}
