namespace Eightfold.Tests;

/// <summary>Damage of a hit, calculated from the stats of attacker and defender.</summary>
public sealed class DamageTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly DamageAttacker _attacker = new() { StatCollection = new StatCollection() };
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
    public void ADefenceTakesItsShare(float defence, float penetration, float reduction, int least, int most)
    {
        _attacker.StatCollection!.InitStat(StatType.ArmorPenetration, penetration);
        _defender.InitStat(StatType.PhysicalDefense, defence);
        _defender.InitStat(StatType.ReduceDamage, reduction);
        var seen = new HashSet<float>();
        for (var seed = 0; seed < 200; seed++) seen.Add(Hit(seed, HeroBattle.Loss(1000, DamageType.PhysicalDamage)).PhysicalDamage);
        Assert.All(seen, amount => Assert.InRange(amount, least, most));
        Assert.All(seen, amount => Assert.Equal(MathF.Truncate(amount), amount));
        Assert.True(most == 0 || seen.Max() - seen.Min() > (most - least) * 0.9f);
    }

    [Fact]
    public void CriticalHitsMultiplyButNotWhatIsPure()
    {
        _attacker.StatCollection!.InitStat(StatType.CriticalRate, 1);
        _attacker.StatCollection!.InitStat(StatType.CriticalDamage, 3);
        _defender.InitStat(StatType.CriticalDamageReduction, 1);
        var damage = Hit(1, HeroBattle.Loss(1000, DamageType.MagicalDamage), HeroBattle.Loss(12.5f, DamageType.PureDamage));
        Assert.True(damage.IsCritical);
        Assert.InRange(damage.MagicalDamage, 1800, 2200);
        Assert.Equal(12.5f, damage.PureDamage);
    }

    [Fact]
    public void ALineGoesByTheStatOfEitherSide()
    {
        _attacker.StatCollection!.InitStat(StatType.PhysicalDamage, 200);
        _defender.InitStat(StatType.Health, 4000);
        var own = new ModifierDamage { DamageType = DamageType.PureDamage, StatValue = 0.5f };
        var others = new ModifierDamage { DamageType = DamageType.PureDamage, StatValue = 0.1f, StatTarget = StatTarget.Other, StatType = StatType.Health };
        Assert.Equal(500, Hit(1, own, others).PureDamage);
    }

    private FinalDamage Hit(int seed, params List<ModifierDamage> lines)
    {
        RandNumber.ResetRandom(seed);
        _attacker.ListModifierDamage = lines;
        CalculationDamageHelper.Calculate(_attacker, _defender, _damage);
        return _damage;
    }
}
