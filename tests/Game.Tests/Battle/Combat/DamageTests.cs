/*
 * Runs DamageFormula on hand-made stats, without heroes or a battle scene. A test fills the
 * attacker's and defender's stat collections, then calls Hit, which seeds the random generator,
 * sets the damage modifiers and calculates the result. The collections are fields, so stats set
 * earlier in a test apply to all its later hits.
 */
namespace Eightfold.Tests;

/// <summary>Damage of a hit, calculated from the stats of attacker and defender.</summary>
public sealed class DamageTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly AttackerDamage _attacker = new() { StatCollection = new StatCollection() };
    private readonly StatCollection _defender = new();
    private readonly FinalDamage _damage = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The damage varies at random by up to 10 % and is truncated to whole points.</summary>
    [Theory]
    [InlineData(100, 0.2f, 0, 500, 611)]
    // Penetration above 100 % doesn't turn defence into extra damage.
    [InlineData(100, 1.8f, 0, 900, 1100)]
    [InlineData(0, 0, 0.25f, 675, 825)]
    // A reduction above 100 % doesn't heal.
    [InlineData(0, 0, 1.5f, 0, 0)]
    // Strongly negative defence doesn't cause infinite damage.
    [InlineData(-100, 0, 0, 90000, 110000)]
    public void DefenceReducesDamage(float defence, float penetration, float reduction, int minDamage, int maxDamage)
    {
        // The ranges are the expected damage plus and minus 10 %. In the first case, penetration
        // leaves 80 of 100 defence, and 1000 * 100 / 180 is about 556, giving 500 to 611. In the
        // third, a reduction of 0.25 leaves 750, giving 675 to 825.
        _attacker.StatCollection!.InitStat(StatType.ArmorPenetration, penetration);
        _defender.InitStat(StatType.PhysicalDefense, defence);
        _defender.InitStat(StatType.ReduceDamage, reduction);
        var results = new HashSet<float>();
        for (var seed = 0; seed < 200; seed++) results.Add(Hit(seed, HeroBattle.CreateDamage(1000, DamageType.PhysicalDamage)).PhysicalDamage);
        Assert.All(results, amount => Assert.InRange(amount, minDamage, maxDamage));
        Assert.All(results, amount => Assert.Equal(MathF.Truncate(amount), amount));
        // The results must also fill over 90 % of the range, or a constant value would pass. The
        // range 0 to 0 is exempt, as its spread can't exceed 0.
        Assert.True(maxDamage == 0 || results.Max() - results.Min() > (maxDamage - minDamage) * 0.9f);
    }

    [Fact]
    public void CriticalHitsDoNotMultiplyPureDamage()
    {
        _attacker.StatCollection!.InitStat(StatType.CriticalRate, 1);
        _attacker.StatCollection!.InitStat(StatType.CriticalDamage, 3);
        _defender.InitStat(StatType.CriticalDamageReduction, 1);
        var damage = Hit(1, HeroBattle.CreateDamage(1000, DamageType.MagicalDamage), HeroBattle.CreateDamage(12.5f, DamageType.PureDamage));
        Assert.True(damage.IsCritical);
        // A rate of 1 makes the critical hit certain. The defender's reduction of 1 lowers the
        // factor from 3 to 2, so 1000 becomes 2000, plus or minus 10 %.
        Assert.InRange(damage.MagicalDamage, 1800, 2200);
        Assert.Equal(12.5f, damage.PureDamage);
    }

    [Fact]
    public void DamageCanScaleWithStatsOfEitherSide()
    {
        _attacker.StatCollection!.InitStat(StatType.PhysicalDamage, 200);
        _defender.InitStat(StatType.Health, 4000);
        // StatType and StatTarget keep their defaults, which must lead to the attacker's
        // PhysicalDamage: 200 * 0.5 = 100. The defender's health adds 4000 * 0.1 = 400.
        var fromAttackerStat = new ModifierDamage { DamageType = DamageType.PureDamage, StatValue = 0.5f };
        var fromDefenderStat = new ModifierDamage { DamageType = DamageType.PureDamage, StatValue = 0.1f, StatTarget = StatTarget.Other,
            StatType = StatType.Health };
        Assert.Equal(500, Hit(1, fromAttackerStat, fromDefenderStat).PureDamage);
    }

    /// <summary>
    /// Returns the shared _damage, which the next call overwrites, so read the result before
    /// hitting again. The same seed gives the same random variation.
    /// </summary>
    private FinalDamage Hit(int seed, params List<ModifierDamage> modifiers)
    {
        RandNumber.ResetRandom(seed);
        _attacker.DamageModifiers = modifiers;
        DamageFormula.Calculate(_attacker, _defender, _damage);
        return _damage;
    }
}
