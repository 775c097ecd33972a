namespace Eightfold;

/// <summary>Adds and removes heroes, and gives them experience.</summary>
public static class HeroGrowth
{
    /// <summary>Adds a hero with the first skills. If the campaign formation has only one hero, the new one joins it.</summary>
    public static PlayerHero AddNewHero(this PlayerHeroes heroes, int heroId, RuleBook rules)
    {
        var hero = new PlayerHero(heroId);
        hero.LearnUnlockedSkills(rules.Skills);
        heroes.AddHero(hero);
        if (heroes.GetOwnFormation(TypeMode.PVEMode) is [var onlyHero] && onlyHero != hero)
            heroes.SetFormation(TypeMode.PVEMode, [onlyHero.HeroId, heroId]);
        return hero;
    }

    /// <summary>Removes a hero. The hero's gear and pets stay with the player; idle training ends.</summary>
    public static void RemoveHero(this IAccount account, int heroId)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return;
        account.Bag.Equipments.AddRange(hero.Equipment.Values);
        account.Pets.UnassignedPets.AddRange(hero.RemovePets());
        account.Heroes.RemoveHero(heroId);
        var campaign = account.Get<PlayerCampaign>();
        if (campaign.PlayerTraining.HeroId == heroId) campaign.PlayerTraining = new PlayerTraining();
    }

    /// <summary>Hero who gets the experience; null if the player doesn't own that hero.</summary>
    public static PlayerHero? FindExpRecipient(this PlayerHeroes heroes, Resource experience) =>
        heroes.GetPlayerHero(experience.Id == PlayerHeroes.SelectedHeroAlias ? heroes.SelectedHeroId : experience.Id);

    /// <param name="serverId">Groups of servers may have their own level tables.</param>
    public static void GainExp(this PlayerHero hero, long gainedExp, int serverId, RuleBook rules)
    {
        hero.PreviousLevel = hero.Level;
        (hero.Level, hero.Exp) = rules.Get(AssetPaths.HeroLevels, serverId, hero.HeroId).AddExp(hero.Level, hero.Exp, gainedExp);
        hero.LearnUnlockedSkills(rules.Skills);
    }
}
