namespace Eightfold;

/// <summary>The languages of the game. A new one begins the game anew, so that everything speaks it.</summary>
public sealed class ModuleUISelectLanguage : ChoicePopup<LanguageType>
{
    private static LanguageManager Languages => LanguageManager.Instance;

    protected override bool CanConfirm => Languages.IsFirstSelect || Chosen != Languages.SelectedLanguage;

    /// <summary>Lets a player who never chose a language do so, where there is a choice.</summary>
    public static void OpenAskSelectLanguage()
    {
        if (Languages.IsFirstSelect && Languages.LanguageSupported.Count > 1)
            MainMenuCanvas.Open(MainMenuPanelType.SelectLanguage);
    }

    protected override void Confirm()
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ConfirmNotification);
        Languages.SetLanguage(Chosen);
        AppSignals.ChangeLanguage.Post();
        if (RemoteConfigHandler.IsForDevelopers)
            FirebaseRemoteConfigManager.Instance.Fake(RemoteConfigParam.TestingTutorial, TutorialOf(Chosen));
        SceneHelper.ToSceneLoading();
    }

    /// <summary>Where the game is made, the language tries another variant of the tutorial.</summary>
    private static int TutorialOf(LanguageType language) => language switch
    {
        LanguageType.Russian => 2,
        LanguageType.Vietnamese => 1,
        _ => 0,
    };

    protected override void OnShow() => Show(Languages.LanguageOrder, Languages.SelectedLanguage, (row, language) =>
    {
        row.Label.Content = Languages.GetNameLanguage(language);
        row.Icon.Sprite = World.Assets.Sprite($"flags/{language}");
    });
}
