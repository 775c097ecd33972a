namespace Eightfold;

/// <summary>What follows when a hero gains experience: levels, new skills, and a popup for each.</summary>
internal static class HeroLevelUp
{
    public static void Celebrate(PlayerHero hero)
    {
        // He may have grown further before it is shown.
        var (popups, before, level) = (PopupManager_uGUI.Instance, hero.OldLevel, hero.Level);
        if (level != before) popups.QueueShowPopup(MainMenuPanelType.LevelUpHero, () => popups.OpenLevelUpHero(hero.HeroId, before, level));
        foreach (var skill in hero.SkillUnlockNew)
            popups.QueueShowPopup(MainMenuPanelType.AutoUnlockSkill, () => popups.OpenModuleUnlockSkill(hero.HeroId, skill));
        AccountSignals.UnlockSkillAuto.Post(hero);
        AccountSignals.ChangeEXPHero.Post(hero);
    }
}
