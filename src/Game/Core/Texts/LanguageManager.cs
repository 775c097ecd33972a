namespace Eightfold;

/// <summary>Chooses the language and remembers what the player chose.</summary>
public sealed class LanguageManager : SingletonMonoDontDestroy<LanguageManager>
{
    public LanguageType DefaultLanguage { get; set; } = LanguageType.English;

    /// <summary>The languages that there are texts for, with the names they give themselves.</summary>
    public Dictionary<LanguageType, string> LanguageSupported { get; } = [];

    /// <summary>How the languages stand in the list to choose from.</summary>
    public List<LanguageType> LanguageOrder { get; } = [];

    public LanguageType SelectedLanguage { get; private set; }

    /// <summary>The player is asked for the very first time.</summary>
    public bool IsFirstSelect { get; private set; }

    /// <summary>Takes the language of the last time; the first time, that of the device.</summary>
    public void InitLanguage() => throw new NotImplementedException();

    /// <summary>
    /// Changes over to a language and remembers it. Post <see cref="EventID.ChangeLanguage"/> afterwards for those who put
    /// texts together.
    /// </summary>
    public void SetLanguage(LanguageType language) => throw new NotImplementedException();

    public bool IsSelectedLanguage() => throw new NotImplementedException();

    public string GetNameLanguage(LanguageType languageType) => LanguageSupported.GetValueOrDefault(languageType) ?? languageType.ToString();

    /// <summary>Asks for the language if nobody has chosen yet.</summary>
    public void OpenAskSelectLanguage() => throw new NotImplementedException();
}
