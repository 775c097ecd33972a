namespace Eightfold;

/// <summary>The account that developers try things with: heroes of some experience.</summary>
public static class TrainingAccount
{
    private const int Level = 20;

    public static PlayerHero Hero(int heroId)
    {
        var hero = new PlayerHero(heroId) { Level = Level, Skills = new Dictionary<int, int> { [2] = 3, [6] = 2, [8] = 1 } };
        hero.LearnSkills(SkillConfig.Instance);
        return hero;
    }
}
