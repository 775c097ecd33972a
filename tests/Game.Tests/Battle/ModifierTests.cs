namespace Eightfold.Tests;

public sealed class ModifierTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>By kind and id, and back again; −1 is for all of a kind.</summary>
    [Theory]
    [InlineData(AffectType.Player, -1, "unit")]
    [InlineData(AffectType.Player, 3, "")]
    [InlineData(AffectType.Skill, 3, "skill 3")]
    [InlineData(AffectType.Skill, -1, "skill 3, skill 4")]
    [InlineData(AffectType.Attack, -1, "attack")]
    public void AModifierGoesToThoseItIsFor(AffectType type, int id, string expected)
    {
        var bridge = new ModifierBridge();
        Receiver[] all = [new("unit", AffectType.Player), new("attack", AffectType.Attack), new("skill 3", AffectType.Skill, 3), new("skill 4", AffectType.Skill, 4)];
        foreach (var receiver in all) bridge.RegisterReceiver(receiver);
        var modifier = new Modifier
        {
            ListStat = { new ModifierStat(type, 2, CalculationType.Raw, 5, id) },
            ListDamage = { new ModifierDamage { AffectType = type, AffectId = id } },
        };
        bridge.ApplyModifier(modifier);
        bridge.ApplyModifier(modifier);
        Assert.Equal(expected, string.Join(", ", all.Where(each => each.ReceiverInfo.ListModifierDamage.Count == 1).Select(each => each.Name)));
        Assert.Equal(expected, string.Join(", ", all.Where(each => each.ReceiverInfo.StatCollection!.GetValue(2) == 5).Select(each => each.Name)));
        bridge.RemoveModifier(modifier);
        Assert.All(all, each => Assert.Equal((0, 0f), (each.ReceiverInfo.ListModifierDamage.Count, each.ReceiverInfo.StatCollection!.GetValue(2))));
        Assert.Empty(_world.Complaints);
    }

    /// <summary>Whole amounts lose what is behind the point, factors keep it.</summary>
    [Theory]
    [InlineData(CalculationType.Raw, 12.9f, 12)]
    [InlineData(CalculationType.PercentMultiplier, 0.35f, 0.35f)]
    public void ADrawnLineOfDamageKeepsItsFactor(CalculationType calculation, float drawn, float expected)
    {
        var option = new DynamicOptElement { Statics = { [OptParamType.Calculation] = (int)calculation }, Dynamics = { [OptParamType.Value] = new(0, 20) } };
        var rolled = new PlayerParamValue { Values = { [(int)OptParamType.Value] = drawn } };
        Assert.Equal(expected, new ModifierDamage(option, rolled).StatValue);
        Assert.Equal(drawn, new ModifierStat(option, rolled).Value);
    }

    [Fact]
    public void ATalentRaisesItsStatWithEachLevel()
    {
        var talent = Loaders.SurvivalTalentSkill.Get<TalentSkillData>(1)!.Skill;
        Assert.Equal(10, talent.LevelMax);
        var modifier = Assert.Single(talent.GetDataLevel(3).StaticOpt.GetModifierStats());
        Assert.Equal((int)StatType.PhysicalDamage, modifier.StatId);
        Assert.Equal(0.09f, modifier.Value, 0.0001f);
        Assert.NotNull(talent.GetAttributeLevel(3));
    }

    /// <summary>What he wears counts once in each life.</summary>
    [Fact]
    public void ARevivedHeroIsNoStronger()
    {
        var hero = HeroBattle.Begin("####").Hero;
        var sword = new Modifier { ListStat = { new ModifierStat(StatType.PhysicalDamage, CalculationType.Raw, 20) }, ListDamage = { new ModifierDamage { AffectId = -1 } } };
        var first = Wear();
        for (var life = 0; life < 3; life++)
        {
            hero.Stat.ReduceHealth(first.Health);
            hero.Revive();
            Assert.Equal(first, Wear());
            Assert.False(hero.State.IsDead);
        }

        (float Damage, int Lines, float Health) Wear()
        {
            hero.ModifierBridge.ApplyModifier(sword);
            return (hero.Stat.PhysicalDamage.Value, hero.ModifierReceiver!.ReceiverInfo.ListModifierDamage.Count, hero.Stat.Health.Value);
        }
    }

    private sealed class Receiver(string name, AffectType type, int id = ModifierBridge.Everybody) : IModifierReceiver
    {
        public string Name => name;

        public ModifierReceiverInfo ReceiverInfo { get; } = new(type, id, new StatCollection());
    }
}
