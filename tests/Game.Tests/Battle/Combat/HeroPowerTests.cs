namespace Eightfold.Tests;

/// <summary>What a hero's own numbers come to outside of battle.</summary>
public sealed class HeroPowerTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void PowerWeighsWhatCountsInAFight() => Assert.Equal(815, UnitStatsDisplay.ComputeCombatPower(new Dictionary<StatType, float>
    {
        [StatType.Health] = 1000, [StatType.PhysicalDamage] = 100, [StatType.AttackSpeed] = 1,
        [StatType.CriticalRate] = 0.1f, [StatType.CriticalDamage] = 1.5f,
    }), 0.01);

    /// <summary>Shares count after what is added; another hero's bonus means nothing.</summary>
    [Fact]
    public void BonusesAreFolded()
    {
        const int health = (int)StatType.Health;
        List<ModifierStat> bonuses =
        [
            new(AffectType.Player, health, CalculationType.Raw, 20),
            new(AffectType.Player, health, CalculationType.PercentAdd, 0.5f, affectId: 3),
            new(AffectType.Player, health, CalculationType.PercentAdd, 7, affectId: 4),
            new(AffectType.Skill, health, CalculationType.Raw, 1000),
        ];
        Assert.Equal((20, 1.5f), UnitStatsDisplay.GetChangeStat(health, AffectType.Player, 3, bonuses));
    }

    [Fact]
    public void ALearnedPassiveCountsByItsLevel()
    {
        var hero = new PlayerHero(0);
        var plain = UnitStatsDisplay.GetHeroStat(hero)[StatType.PhysicalDamage];
        hero.Skills[2] = 3;
        Assert.Equal(plain * 1.1f, UnitStatsDisplay.GetHeroStat(hero)[StatType.PhysicalDamage], 0.01f);
        Assert.Equal(10 * 0.98f, With(12, 1).Cooldown, 0.001f);

        (PlayerHero Hero, float Cooldown) With(int skill, int level)
        {
            hero.Skills[skill] = level;
            return (hero, UnitStatsDisplay.GetValueStatSkill(hero, SkillStatType.Cooldown, 10, 1));
        }
    }
}
