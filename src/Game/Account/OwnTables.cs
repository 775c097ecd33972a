namespace Eightfold;

/// <summary>Hero tables for the local player.</summary>
public static class OwnTables
{
    extension(Hero hero)
    {
        /// <summary>Levels with their stats and XP, from the tables of the player's server group.</summary>
        public IReadOnlyList<DataPlayerLevel> ListDataLevel => DataLevelConfig.Of(hero.HeroId).DataLevel;

        public int GetMaxLevelHero() => hero.ListDataLevel.Count;
    }

    extension(Hero)
    {
        public static Hero Of(int heroId) => Loaders.Hero.Get<Hero>(heroId)!;
    }
}

public static class OwnLevels
{
    extension(DataLevelConfig)
    {
        /// <summary>Tables of the player's server group. Groups without their own tables use those of the first group.</summary>
        public static DataLevelConfig Of(int heroId) => Loaders.HeroDataLevelConfig.Get(DataAccountPlayer.Own.Info.Server, heroId)!;

        /// <summary>Progress to the hero's next level, from 0 to 1.</summary>
        public static float ShareOf(PlayerHero hero) => DataLevelConfig.Of(hero.HeroId).GetProgress(hero.Level, hero.Exp);
    }
}

public static class OwnBanners
{
    extension(HeroBannerInfo)
    {
        public static HeroBannerInfo Of(int heroId) => GameLoaders.HeroBanner.Get(heroId)!;
    }

    extension(SkillConfig)
    {
        public static SkillConfig Instance => DataAccountPlayer.Rules.Skills;
    }

    extension(ConfigTowerFollowModeData)
    {
        /// <summary>Tower floors of a difficulty, for the local player.</summary>
        public static ConfigTowerFollowModeData Of(DifficultLevel difficulty) => ConfigTowerFollowModeData.Of(difficulty, DataAccountPlayer.Rules)!;
    }
}
