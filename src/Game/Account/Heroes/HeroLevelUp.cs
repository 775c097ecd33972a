namespace Eightfold;

/// <summary>What follows when a hero joins or gains experience: levels, new skills, and a popup for each.</summary>
internal static class HeroLevelUp
{
    /// <summary>As soon as the screen is free for him, he comes in.</summary>
    public static void Meet(int heroId)
    {
        var popups = PopupManager_uGUI.Instance;
        popups.QueueShowPopup(MainMenuPanelType.ReceiveHeroPopup, () => popups.OpenReceiveHero(heroId));
        AccountSignals.AddHero.Post(heroId);
    }

    public static void Celebrate(PlayerHero hero)
    {
        var popups = PopupManager_uGUI.Instance;
        if (hero.Level != hero.OldLevel) popups.QueueLevelUp(new LevelGain(hero.HeroId, hero.OldLevel, hero.Level));
        foreach (var skill in hero.SkillUnlockNew)
            popups.QueueShowPopup(MainMenuPanelType.AutoUnlockSkill, () => popups.OpenModuleUnlockSkill(hero.HeroId, skill));
        AccountSignals.UnlockSkillAuto.Post(hero);
        AccountSignals.ChangeEXPHero.Post(hero);
    }
}
