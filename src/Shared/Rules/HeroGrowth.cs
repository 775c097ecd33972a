namespace Eightfold;

/// <summary>How heroes join an account and learn.</summary>
public static class HeroGrowth
{
    /// <summary>He comes with his first skills, and joins a hero who fights alone in the campaign.</summary>
    public static PlayerHero Join(this PlayerHeroes heroes, int heroId, RuleBook rules)
    {
        var hero = new PlayerHero(heroId);
        hero.LearnSkills(rules.Skills);
        heroes.AddHero(hero);
        if (heroes.GetOwnFormation(TypeMode.PVEMode) is [var alone] && alone != hero) heroes.AddOrReplaceFormation(TypeMode.PVEMode, [alone.HeroId, heroId]);
        return hero;
    }

    /// <summary>He goes. What he wore and who followed him stay, and if he was training, nobody does.</summary>
    public static void Leave(this IAccount account, int heroId)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return;
        account.Bag.Equipments.AddRange(hero.Equipment.Values);
        account.Pets.AllPets.AddRange(hero.ConsumePet());
        account.Heroes.SubHero(heroId);
        var campaign = account.Get<PlayerCampaign>();
        if (campaign.PlayerTraining.HeroId == heroId) campaign.PlayerTraining = new PlayerTraining();
    }

    /// <summary>Whom experience is meant for; null when he isn't there.</summary>
    public static PlayerHero? WhoLearns(this PlayerHeroes heroes, Resource experience) =>
        heroes.GetPlayerHero(experience.Id == PlayerHeroes.MainHero ? heroes.SelectedHero : experience.Id);

    /// <param name="server">Groups of servers may have levels of their own.</param>
    public static void Learn(this PlayerHero hero, long gained, int server, RuleBook rules)
    {
        hero.OldLevel = hero.Level;
        (hero.Level, hero.Exp) = rules.Get(Loaders.HeroDataLevelConfig, server, hero.HeroId).Gain(hero.Level, hero.Exp, gained);
        hero.LearnSkills(rules.Skills);
    }
}
