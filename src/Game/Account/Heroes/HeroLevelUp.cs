namespace Eightfold;

/// <summary>What follows when a hero gains experience: levels, new skills, and a popup for each.</summary>
internal static class HeroLevelUp
{
    public static void Gain(PlayerHero hero, long gained)
    {
        var before = hero.OldLevel = hero.Level;
        (hero.Level, hero.Exp) = DataLevelConfig.Of(hero.HeroId).Gain(before, hero.Exp, gained);
        var popups = PopupManager_uGUI.Instance;
        if (hero.Level != before)
            popups.QueueShowPopup(MainMenuPanelType.LevelUpHero, () => popups.OpenLevelUpHero(hero.HeroId, before, hero.Level));
        hero.LearnSkills(SkillConfig.Instance);
        foreach (var skill in hero.SkillUnlockNew)
            popups.QueueShowPopup(MainMenuPanelType.AutoUnlockSkill, () => popups.OpenModuleUnlockSkill(hero.HeroId, skill));
        AccountSignals.UnlockSkillAuto.Post(hero);
        AccountSignals.ChangeEXPHero.Post(hero);
    }
}
