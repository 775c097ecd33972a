namespace Eightfold;

/// <summary>What heroes come to by the tables that the player plays with.</summary>
public static class OwnHeroes
{
    extension(PlayerHero hero)
    {
        /// <summary>No experience brings him any further.</summary>
        public bool IsGrown => DataLevelConfig.ShareOf(hero) >= 1;

        public bool IsLegendaryCostume() => !hero.IsCostumeDefault() && ItemRecords.Find(TypeResources.Costume, hero.Skin) is { Rarity: RarityType.Legendary };

        public bool CheckMaxLevelUpgradeStat(StatType stat) => hero.GetStatsUpgradeLevel(stat) == Hero.Of(hero.HeroId).GetMaxLevelHero();
    }

    extension(PlayerHeroes heroes)
    {
        /// <summary>The heroes that fight in a mode, in their order; some modes give the player one of theirs.</summary>
        public List<PlayerHero> GetFormation(TypeMode typeMode) => GivenHeroes.Of(typeMode) is { } given ? [given] : heroes.GetOwnFormation(typeMode);

        /// <summary>It is experience for somebody who is fully grown. What a stage promises is for whoever fights there.</summary>
        public bool IsTooLate(Resource reward) => reward.Type == TypeResources.HeroExp && heroes.GetPlayerHero(reward.Id) is { IsGrown: true };
    }
}
