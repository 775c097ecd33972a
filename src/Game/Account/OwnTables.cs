namespace Eightfold;

/// <summary>Tables as they are for the player of this game.</summary>
public static class OwnTables
{
    extension(Hero hero)
    {
        /// <summary>As the player's group of servers has them.</summary>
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
        /// <summary>As the player's group of servers has them; those without tables of their own share the first.</summary>
        public static DataLevelConfig Of(int heroId) => Loaders.HeroDataLevelConfig.Get(DataAccountPlayer.Own.Info.Server, heroId)!;

        /// <summary>How much of the way to his next level a hero has gone.</summary>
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
        /// <summary>The same for a player.</summary>
        public static ConfigTowerFollowModeData Of(DifficultLevel difficulty) => ConfigTowerFollowModeData.Of(difficulty, DataAccountPlayer.Rules)!;
    }
}
