namespace Eightfold;

/// <summary>The languages of the game. A new one begins the game anew, so that everything speaks it.</summary>
public sealed class ModuleUISelectLanguage : ChoicePopup<LanguageType>
{
    private static LanguageManager Languages => LanguageManager.Instance;

    protected override bool CanConfirm => Chosen != Languages.SelectedLanguage;

    protected override void Confirm()
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ConfirmNotification);
        Languages.SetLanguage(Chosen);
        this.PostEvent(EventID.ChangeLanguage);
        SceneHelper.ToSceneLoading();
    }

    protected override void OnShow() => Show(Languages.LanguageOrder, Languages.SelectedLanguage, (row, language) =>
    {
        row.Label.Content = Languages.GetNameLanguage(language);
        row.Icon.Sprite = World.Assets.Sprite($"flags/{language}");
    });
}
