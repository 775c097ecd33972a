namespace Eightfold.Tests;

/// <summary>Talents, skipped waves and buff cards in the survival modes.</summary>
public sealed class SurvivalBonusTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Talent 4 is left out: it raises magic damage, which this hero doesn't have.</summary>
    [Theory]
    [InlineData(1, StatType.PhysicalDamage)]
    [InlineData(2, StatType.Health)]
    [InlineData(3, StatType.PhysicalDefense)]
    [InlineData(5, StatType.MagicResistance)]
    [InlineData(6, StatType.AttackSpeed)]
    [InlineData(7, StatType.CriticalRate)]
    [InlineData(8, StatType.CriticalDamage)]
    [InlineData(9, StatType.LifeSteal)]
    [InlineData(10, StatType.CoolDown)]
    public void TalentRaisesOnlyItsStat(int talent, StatType stat)
    {
        var bonuses = TalentBonuses.Of(new PlayerSurvival { TalentLevels = { [talent] = 10 } });
        var (regularHero, boostedHero) = (HeroBattle.Start("####").Hero, HeroBattle.Start("####", x: 20).Hero);
        boostedHero.ModifierRouter.ApplyModifier(bonuses);
        var changed = Enum.GetValues<StatType>().Where(type =>
            boostedHero.Stats.StatCollection.GetValue(type) > regularHero.Stats.StatCollection.GetValue(type));
        Assert.Equal([stat], changed);
    }

    /// <summary>A run may skip waves. Those that follow have to be as strong as if the player had fought all of them.</summary>
    [Fact]
    public void SkippedWavesDoNotWeakenEnemies()
    {
        var (map, spawnConfig) = (AssetPaths.SurvivalSpawn.Get(1)!, AssetPaths.SurvivalWaveRules.Get(1)!);
        var (completeRun, shortenedRun) = (new SurvivalWaveSequence(map, spawnConfig), new SurvivalWaveSequence(map, spawnConfig));
        var firstLevel = map.Zones[0].Waves[0][0].Level;
        for (var wave = 1; wave < 41; wave++) completeRun.NextWave();
        shortenedRun.SkipTo(41);
        Assert.Equal(completeRun.NextWave().Select(enemy => (enemy.Id, enemy.Level)), shortenedRun.NextWave().Select(enemy => (enemy.Id, enemy.Level)));
        // The table itself must not change.
        Assert.Equal(firstLevel, map.Zones[0].Waves[0][0].Level);
    }

    /// <summary>Whatever the player chose before, an offer has three rarities and at least two themes.</summary>
    [Fact]
    public void CardOffersAreVaried()
    {
        var (cards, rules) = (AssetPaths.Survival2BuffCards.Get(1)!, AssetPaths.Survival2Config.Get(1)!);
        for (var season = 1; season <= 60; season++)
        {
            var run = new PlayerSurvival2 { CurrentSeason = season };
            foreach (var wave in Enumerable.Range(1, rules.WaveCount).Where(rules.HasCardOffer))
            {
                var offer = Survival2Cards.DrawOffer(cards, run, wave).ConvertAll(id => cards.GetCard(id)!);
                Assert.Equal(3, offer.DistinctBy(card => card.Rarity).Count());
                Assert.True(offer.DistinctBy(card => card.Theme).Count() > 1);
                Assert.DoesNotContain(offer, card => run.ChosenCardIds.ContainsValue(card.Id));
                run.AddBuffCard(wave, offer[season % 3].Id);
            }
        }
    }
}
