namespace Eightfold;

/// <summary>The way to a hero is open. Whoever doesn't know him yet tries him at once.</summary>
public sealed class ModuleUIUnlockHero : ModuleUIGreeting
{
    /// <summary>Who has come is greeted first.</summary>
    private const float SecondsToHome = 2;

    private bool _isOnWay;

    /// <summary>What the hub opens for whoever wants to have him.</summary>
    public TypeEventScene Way { get; set; }

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Words { get; set; } = null!;
    [FromTemplate] private Button TryButton { get; set; } = null!;
    [FromTemplate] private Button GetButton { get; set; } = null!;
    [FromTemplate] private Text GetLabel { get; set; } = null!;
    [FromTemplate] private Image GetIcon { get; set; } = null!;

    public void Try()
    {
        Close();
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.PVPFight);
        CostumeTrial.Begin(HeroId, Costume);
    }

    public void GoTo()
    {
        Close();
        _isOnWay = true;
        HubReturn.Follow(Way, HeroId);
    }

    protected override void OnCreated() => AccountSignals.AddHero.Listen(this, hero =>
    {
        if (hero != HeroId) return;
        ShowButtons();
        // Whom this way has led to him is led home again.
        if (IsOpened || _isOnWay) GameManager.Instance.StartDelayMethod(SecondsToHome, () => PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.None, GoHome));
        _isOnWay = false;
    });

    protected override void OnShow()
    {
        base.OnShow();
        _isOnWay = false;
        var hero = HeroBannerInfo.Of(HeroId);
        (Title.Content, Words.Content, GetIcon.Sprite) = (hero.GetHeroNameLocalized(), hero.Description.Localize(), hero.IconClass);
        GetLabel.Content = UtilityGame.Format("get_hero".Localize(), hero.GetHeroNameLocalized());
        ShowButtons();
    }

    /// <summary>Unless he has gone to fight meanwhile.</summary>
    private static void GoHome()
    {
        if (ManagerModeBase.Instance == null) MainMenuCanvas.Instance?.ControllerPanel.OpenPopupAndCloseAllParentBefore(MainMenuPanelType.MainScreen);
    }

    private void ShowButtons() => TryButton.Interactable = GetButton.Interactable = !DataAccountPlayer.Own.Heroes.IsUnlock(HeroId);
}
