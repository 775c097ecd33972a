namespace Eightfold;

/// <summary>The way to a hero is open. Whoever doesn't know him yet tries him at once.</summary>
public sealed class ModuleUIUnlockHero : ModuleUIGreeting
{
    /// <summary>What the hub opens for whoever wants to have him.</summary>
    public TypeEventScene Way { get; set; }

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Words { get; set; } = null!;
    [FromTemplate] private Text GetLabel { get; set; } = null!;

    public void Try()
    {
        Close();
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.PVPFight);
        CostumeTrial.Begin(HeroId, Costume);
    }

    public void GoTo()
    {
        Close();
        if (ManagerModeBase.Instance is { } battle)
        {
            SceneManager.Instance.EventChangeScene = Way;
            battle.BackMenu();
        }
        else (MainMenuCanvas.Instance?.OpenPopupWithTopBar(HubReturn.Of(Way)!.Panel) as IReturnedTo)?.ReturnTo(Way, data: null);
    }

    protected override void OnShow()
    {
        base.OnShow();
        var hero = HeroBannerInfo.Of(HeroId);
        (Title.Content, Words.Content) = (hero.GetHeroNameLocalized(), hero.Description.Localize());
        GetLabel.Content = UtilityGame.Format("get_hero".Localize(), hero.GetHeroNameLocalized());
    }
}
