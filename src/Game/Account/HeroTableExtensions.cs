namespace Eightfold;

/// <summary>Hero tables for the local player.</summary>
public static class HeroTableExtensions
{
    extension(HeroActionIcons hero)
    {
        /// <summary>Levels with their stats and XP, from the tables of the player's server group.</summary>
        public IReadOnlyList<HeroLevelStats> LevelStats => HeroLevelConfig.Of(hero.HeroId).Levels;

        public int GetMaxLevel() => hero.LevelStats.Count;
    }

    extension(HeroActionIcons)
    {
        public static HeroActionIcons Of(int heroId) => AssetPaths.HeroActionIcons.Get<HeroActionIcons>(heroId)!;
    }
}

public static class LevelTableExtensions
{
    extension(HeroLevelConfig)
    {
        /// <summary>Tables of the player's server group. Groups without their own tables use those of the first group.</summary>
        public static HeroLevelConfig Of(int heroId) => AssetPaths.HeroLevels.Get(DataAccountPlayer.Account.Info.ServerId, heroId)!;

        /// <summary>Progress to the hero's next level, from 0 to 1.</summary>
        public static float GetLevelProgress(PlayerHero hero) => HeroLevelConfig.Of(hero.HeroId).GetProgress(hero.Level, hero.Exp);
    }
}

/// <summary>Short access to tables, for the local player.</summary>
public static class ConfigExtensions
{
    extension(HeroProfile)
    {
        public static HeroProfile Of(int heroId) => GameAssetPaths.HeroProfile.Get(heroId)!;
    }

    extension(SkillConfig)
    {
        public static SkillConfig Instance => DataAccountPlayer.Rules.Skills;
    }

    extension(TowerFloors)
    {
        /// <summary>Tower floors of a difficulty, for the local player.</summary>
        public static TowerFloors Of(DifficultyLevel difficulty) => TowerFloors.Find(difficulty, DataAccountPlayer.Rules)!;
    }
}
