namespace Eightfold;

/// <summary>Popup for choosing the language. A change restarts the game, to update all texts.</summary>
public sealed class ModuleUISelectLanguage : ChoicePopup<LanguageType>
{
    private static LanguageManager Languages => LanguageManager.Instance;

    protected override bool CanConfirm => Languages.NeedsConfirmation || Chosen != Languages.SelectedLanguage;

    /// <summary>Opens the popup if the player has never chosen a language and there is more than one.</summary>
    public static void OpenOnFirstStart()
    {
        if (Languages.NeedsConfirmation && Languages.SupportedLanguages.Count > 1)
            MainMenuCanvas.Open(PanelType.SelectLanguage);
    }

    protected override void Confirm()
    {
        SoundManager.Instance.PlaySound(SoundType.ConfirmNotification);
        Languages.SetLanguage(Chosen);
        AppSignals.LanguageChanged.Post();
        if (RemoteConfigHandler.IsDevelopmentEnvironment)
            RemoteConfig.Instance.SetOverride(AbTest.Tutorial, TutorialVariantOf(Chosen));
        SceneHelper.ReturnToTitle();
    }

    /// <summary>On development servers, the language decides the variant of the tutorial's A/B test.</summary>
    private static int TutorialVariantOf(LanguageType language) => language switch
    {
        LanguageType.Russian => 2,
        LanguageType.Vietnamese => 1,
        _ => 0,
    };

    protected override void OnShow() => Show(Languages.LanguageOrder, Languages.SelectedLanguage, (row, language) =>
    {
        row.Label.Content = Languages.GetLanguageName(language);
        row.Icon.Sprite = World.Assets.Sprite($"flags/{language}");
    });
}
