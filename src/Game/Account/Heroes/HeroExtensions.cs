namespace Eightfold;

/// <summary>Hero members that depend on the local player's tables.</summary>
public static class HeroExtensions
{
    extension(PlayerHero hero)
    {
        /// <summary>Whether the hero has reached the maximum level, with full XP.</summary>
        public bool IsFullyLevelled => HeroLevelConfig.GetLevelProgress(hero) >= 1;

        public bool WearsLegendaryCostume() =>
            !hero.HasDefaultCostume() && ItemRecords.Find(ResourceType.Costume, hero.CostumeId) is { Rarity: RarityType.Legendary };

        public bool IsStatAtMaxLevel(StatType stat) => hero.GetStatUpgradeLevel(stat) == HeroActionIcons.Of(hero.HeroId).GetMaxLevel();
    }

    extension(PlayerHeroes heroes)
    {
        /// <summary>Heroes of the player's team for a mode, in order; in some modes a single preset hero.</summary>
        public List<PlayerHero> GetFormation(TypeMode typeMode) => PresetHeroes.ForMode(typeMode) is { } preset ? [preset] : heroes.GetOwnFormation(typeMode);

        /// <summary>
        /// Whether the reward is XP for a hero who is already at the maximum level. XP that a stage gives to its whole
        /// team has no hero id and never counts.
        /// </summary>
        public bool IsWastedExp(Resource reward) => reward.Type == ResourceType.HeroExp && heroes.GetPlayerHero(reward.Id) is { IsFullyLevelled: true };
    }
}
