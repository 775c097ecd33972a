namespace Eightfold;

/// <summary>What follows when a hero gains experience: levels, new skills, and a popup for each.</summary>
internal static class HeroLevelUp
{
    public static void Celebrate(PlayerHero hero)
    {
        var (popups, before) = (PopupManager_uGUI.Instance, hero.OldLevel);
        if (hero.Level != before)
            popups.QueueShowPopup(MainMenuPanelType.LevelUpHero, () => popups.OpenLevelUpHero(hero.HeroId, before, hero.Level));
        foreach (var skill in hero.SkillUnlockNew)
            popups.QueueShowPopup(MainMenuPanelType.AutoUnlockSkill, () => popups.OpenModuleUnlockSkill(hero.HeroId, skill));
        AccountSignals.UnlockSkillAuto.Post(hero);
        AccountSignals.ChangeEXPHero.Post(hero);
    }
}
