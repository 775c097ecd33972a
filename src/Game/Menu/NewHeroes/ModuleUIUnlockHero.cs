namespace Eightfold;

/// <summary>
/// Popup that announces a hero who can be unlocked now. The player can try the hero in a battle, or open the screen
/// where the hero is available.
/// </summary>
public sealed class ModuleUIUnlockHero : HeroGreetingPopup
{
    /// <summary>Hub screen where the hero is available.</summary>
    public HubRequest TargetScreen { get; set; }

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Button TryButton { get; set; } = null!;
    [FromTemplate] private Button GetButton { get; set; } = null!;
    [FromTemplate] private Text GetLabel { get; set; } = null!;
    [FromTemplate] private Image GetIcon { get; set; } = null!;

    /// <summary>Starts a battle in which the player tries the hero.</summary>
    public void Try()
    {
        Close();
        SoundManager.Instance.PlaySound(SoundType.PVPFight);
        TryoutBattle.Start(HeroId, CostumeId);
    }

    /// <summary>Opens the screen where the hero is available.</summary>
    public void GoTo()
    {
        Close();
        HubNavigation.Navigate(TargetScreen, HeroId);
    }

    protected override void OnCreated() => AccountSignals.HeroAdded.Listen(this, hero =>
    {
        if (hero == HeroId) ShowButtons();
    });

    protected override void OnShow()
    {
        base.OnShow();
        NewHeroRedirect.AnnouncedHeroId = HeroId;
        var hero = HeroProfile.Of(HeroId);
        (Title.Content, Description.Content, GetIcon.Sprite) = (hero.GetLocalizedName(), hero.DescriptionKey.Localize(), hero.ClassIcon);
        GetLabel.Content = UtilityGame.Format("get_hero".Localize(), hero.GetLocalizedName());
        ShowButtons();
    }

    private void ShowButtons() => TryButton.Interactable = GetButton.Interactable = !DataAccountPlayer.Account.Heroes.IsUnlocked(HeroId);
}
