/*
 * Checks how modifiers are built from rolled values, routed to receivers, summed up and triggered
 * by events. Some tests use bare objects, such as a ModifierRouter with the small Receiver class
 * below. Others start a battle and go through the hero's own router and receiver, which shows that
 * items, effects and revival reach the same place. Random results are made repeatable by a fixed
 * seed.
 */
namespace Eightfold.Tests;

public sealed class ModifierTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Receivers match by type and id; −1 stands for all ids. Removing the modifier restores the previous values.</summary>
    [Theory]
    [InlineData(AffectType.Player, -1, "unit")]
    [InlineData(AffectType.Player, 3, "")]
    [InlineData(AffectType.Skill, 3, "skill 3")]
    [InlineData(AffectType.Skill, -1, "skill 3, skill 4")]
    [InlineData(AffectType.Attack, -1, "attack")]
    public void ModifierAppliesToMatchingReceivers(AffectType type, int id, string expected)
    {
        var router = new ModifierRouter();
        // The first two receivers have no id of their own and are registered for all skills. A
        // modifier for id 3 therefore doesn't reach "unit", which is why that case expects no
        // name.
        Receiver[] receivers =
        [
            new("unit", AffectType.Player), new("attack", AffectType.Attack), new("skill 3", AffectType.Skill, 3), new("skill 4", AffectType.Skill, 4)
        ];
        foreach (var receiver in receivers) router.RegisterReceiver(receiver);
        // The stat and the damage part have the same type and id, so one expected list of names
        // serves for both.
        var modifier = new Modifier
        {
            Stats = { new ModifierStat(type, 2, CalculationType.Raw, 5, id) },
            Damages = { new ModifierDamage { AffectType = type, AffectedSkillId = id } },
        };
        router.ApplyModifier(modifier);
        // Applying the same modifier again must change nothing. If it added up, receivers would
        // hold two damage modifiers and a value of 10, and the conditions for 1 and 5 would find
        // none of them.
        router.ApplyModifier(modifier);
        Assert.Equal(expected, NamesOf(receiver => receiver.ReceiverInfo.DamageModifiers.Count == 1));
        Assert.Equal(expected, NamesOf(receiver => receiver.ReceiverInfo.StatCollection!.GetValue(2) == 5));
        // One removal has to undo both applications.
        router.RemoveModifier(modifier);
        Assert.Equal("", NamesOf(receiver => receiver.ReceiverInfo.DamageModifiers.Count > 0 || receiver.ReceiverInfo.StatCollection!.GetValue(2) != 0));
        Assert.Empty(_world.LoggedProblems);

        // Names come in the order of the array, and the result is an empty string if no receiver
        // fulfils the condition.
        string NamesOf(Func<Receiver, bool> condition) => string.Join(", ", receivers.Where(condition).Select(receiver => receiver.Name));
    }

    /// <summary>
    /// The formatted number is the argument 0.126, not the stat's own value of 1. As a percentage
    /// it is rounded to a whole number: 12.6 becomes 13%.
    /// </summary>
    [Theory]
    [InlineData(CalculationType.Raw, "0.126")]
    [InlineData(CalculationType.PercentAdd, "13%")]
    public void FractionsAreShownAsPercentages(CalculationType calculation, string expected) =>
        Assert.Equal(expected, new ModifierStat(StatType.Health, calculation, 1).FormatValue(0.126f));

    [Theory]
    [InlineData(CalculationType.Raw, 12.9f, 12)]
    [InlineData(CalculationType.PercentMultiplier, 0.35f, 0.35f)]
    public void RolledDamageIsTruncatedOnlyForFlatAmounts(CalculationType calculation, float rolledValue, float expected)
    {
        // The calculation comes from the option and the value from the roll. Both rolled values
        // lie within the range from 0 to 20.
        var option = new RangedModifierElement { Values = { [ModifierParam.Calculation] = (int)calculation }, Ranges = { [ModifierParam.Value] = new(0, 20) } };
        var rolled = new RolledModifierElement { Values = { [(int)ModifierParam.Value] = rolledValue } };
        Assert.Equal(expected, new ModifierDamage(option, rolled).StatValue);
        // Only damage loses its fraction: from a roll of 12.9, ModifierDamage makes 12, while
        // ModifierStat keeps 12.9.
        Assert.Equal(rolledValue, new ModifierStat(option, rolled).Value);
    }

    /// <summary>A part of a damage modifier has the same damage type, unless a random conversion changes it.</summary>
    [Fact]
    public void DamageModifierCanBeSplitAndConverted()
    {
        // The seed makes the number of conversions the same in each test run.
        RandNumber.ResetRandom(5);
        var original = new ModifierDamage { AffectType = AffectType.Skill, AffectedSkillId = 3, StatTarget = StatTarget.Other,
            DamageType = DamageType.MagicalDamage };
        var convertedCount = 0;
        for (var i = 0; i < 400; i++)
        {
            // The part affects the player even though the original affects a skill. Skill id, stat
            // target and damage type are taken over.
            var part = new ModifierDamage(original, 0.5f);
            // A chance of 0 must never convert, so the type is checked before the next call, which
            // has a real chance.
            part.SetDamageType(0, DamageType.PhysicalDamage);
            Assert.Equal((AffectType.Player, 3, StatTarget.Other, DamageType.MagicalDamage, 0.5f),
                (part.AffectType, part.AffectedSkillId, part.StatTarget, part.DamageType, part.StatValue));
            part.SetDamageType(0.25f, DamageType.PureDamage);
            if (part.DamageType == DamageType.PureDamage) convertedCount++;
        }
        // A chance of 0.25 in 400 attempts gives about 100 conversions. The bounds leave 30 on
        // either side for randomness.
        Assert.InRange(convertedCount, 70, 130);
    }

    /// <summary>An effect's trigger can require a number of events, or a health threshold.</summary>
    [Theory]
    [InlineData(StackType.RESET_TIME_KEEP_VALUE, CharacterEventType.OnDealHitAttack, 3, "3 6 9")]
    [InlineData(StackType.ONE_TIME, CharacterEventType.OnDealHitAttack, 3, "3")]
    [InlineData(StackType.RESET_TIME_KEEP_VALUE, CharacterEventType.OnDealHitAttack, 0, "1 2 3 4 5 6 7 8 9")]
    [InlineData(StackType.RESET_TIME_KEEP_VALUE, CharacterEventType.OnHpBelow, 0.3f, "8 9")]
    [InlineData(StackType.RESET_TIME_KEEP_VALUE, CharacterEventType.OnHpHigher, 0.3f, "1 2 3 4 5 6 7")]
    public void EffectsStartWithTheirTriggerEvent(StackType stackType, CharacterEventType type, float value, string expected)
    {
        var hero = HeroBattle.Start("####").Hero;
        var effect = new EffectData
        {
            Values = { [ModifierParam.TriggerStart] = (int)type, [ModifierParam.TriggerValueStart] = value, [ModifierParam.StackType] = (int)stackType }
        };
        hero.ModifierRouter.ApplyModifier(effect);
        var (startedEffects, startIndices) = (new List<EffectData>(), new List<int>());
        // The index is the number of the event and also sets the health: round i leaves 100 - 10 *
        // i. Round 7 leaves exactly 30 of 100, which counts as higher than the threshold of 0.3
        // but not as below it, so OnHpBelow starts in rounds 8 and 9 only.
        for (var i = 1; i <= 9; i++)
        {
            hero.Stats.Health.ReplaceMax(100);
            hero.Stats.Health.Reduce(10 * i);
            hero.ModifierReceiver!.CollectTriggeredEffects(type, startedEffects);
            // Remove tells whether the effect has started in this round and also takes it out of
            // the list, so that it isn't counted again in the next one.
            if (startedEffects.Remove(effect)) startIndices.Add(i);
        }
        // A trigger value of 3 means each third event, or only the first third one with ONE_TIME.
        // A value of 0 starts the effect at each event.
        Assert.Equal(expected, string.Join(' ', startIndices));
    }

    /// <summary>Registering a receiver twice is reported, because it would get each modifier twice.</summary>
    [Fact]
    public void EffectWithoutTriggerStartsAtOnce()
    {
        var hero = HeroBattle.Start("####").Hero;
        // The hero's receiver is already registered when the battle has started, so this is the
        // second time.
        hero.ModifierRouter.RegisterReceiver(hero.ModifierReceiver!);
        Assert.Contains("Duplicate Register", Assert.Single(_world.LoggedProblems));
        // The first effect has no start trigger and is active immediately, without a step of the
        // world. The second one waits for a hit, and none is dealt here.
        hero.ModifierRouter.ApplyModifier(Effects.Parse("effect_type Immunity duration 5"));
        hero.ModifierRouter.ApplyModifier(Effects.Parse("effect_type BlockHealing duration 5 start_trigger OnDealHitAttack"));
        Assert.Equal((1, 0), (hero.EffectManager.Count(EffectId.Immunity), hero.EffectManager.Count(EffectId.BlockHealing)));
    }

    /// <summary>Adds a flat amount and a fifth of the opponent's damage. Modifiers without a stat owner add nothing.</summary>
    [Fact]
    public void DamageModifiersUseTheirStatOwner()
    {
        var (self, opponent) = (new StatCollection(), new StatCollection());
        opponent.InitStat(StatType.PhysicalDamage, 300);
        ModifierDamage[] modifiers =
        [
            new() { CalculationType = CalculationType.Raw, StatValue = 50 }, new() { StatTarget = StatTarget.Other, StatValue = 0.2f },
            new() { StatTarget = StatTarget.None, StatValue = 7 },
        ];
        // 50 + 0.2 * 300 = 110, and the modifier with the target None adds none of its 7. The
        // hero's own collection is empty, so reading the wrong side would give only 50.
        Assert.Equal(110, ModifierAmounts.SumAmounts(modifiers, self, opponent), 0.001f);
        Assert.Equal(0, ModifierAmounts.SumAmounts(null, self, opponent));
    }

    [Fact]
    public void TalentBonusGrowsWithLevel()
    {
        // The expected numbers belong to the game's talent data. Whoever rebalances this talent
        // has to adapt them.
        var talent = GameAssetPaths.SurvivalTalentSkills.Get<TalentSkillData>(1)!.Skill;
        Assert.Equal(10, talent.MaxLevel);
        var modifier = Assert.Single(talent.GetLevelData(3).Modifiers.GetModifierStats());
        Assert.Equal((int)StatType.PhysicalDamage, modifier.StatId);
        Assert.Equal(0.09f, modifier.Value, 0.0001f);
        Assert.NotNull(talent.GetDescriptionRows(3));
    }

    /// <summary>Every five levels of an item unlock one of its bonuses.</summary>
    [Theory]
    [InlineData(4, 0)]
    [InlineData(9, 1)]
    [InlineData(10, 2)]
    public void UnlockedItemBonusesApplyInBattle(int level, int unlockedCount)
    {
        // Only the table of bonuses is replaced. Its second row has no id and continues bonus 1,
        // so each unlocked bonus brings a health stat and a damage modifier.
        World.Assets.TextOverride = file => file != "conf/item/sub_opt.csv" ? null : """
            id,rarity,stat_id,calculation,value,key_0,value_0
            1,3,Health,Raw,10~20,opt_type,Damage
            ,,,,,calculation,Raw
            """;
        var hero = HeroBattle.Start("####").Hero;
        var health = hero.Stats.Health.Max;
        // The rolled 30 is above the range 10~20, and the test expects just 20 health per bonus,
        // the upper end of the range.
        var option = new RolledBonus { Id = 1, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = 30 } }] };
        hero.PlayerHero.Equipment[1] = new EquipmentPiece { Id = 1003, Level = level, Bonuses = [option, option, option] };
        // The piece was put into the equipment directly, so the stats have to be calculated anew
        // to include it.
        hero.RecalculateStats();
        // The piece carries three bonuses, but level 10 unlocks 10 / 5 = 2 of them: 40 health and
        // two damage modifiers. Level 9 still has one.
        Assert.Equal((health + 20 * unlockedCount, unlockedCount), (hero.Stats.Health.Max, hero.ModifierReceiver!.ReceiverInfo.DamageModifiers.Count));
    }

    [Fact]
    public void RevivalDoesNotDuplicateModifiers()
    {
        var hero = HeroBattle.Start("####").Hero;
        // Contains a stat, a damage part and an effect, so that a duplicate in any of the three
        // lists shows up in the snapshot.
        var swordModifier = new Modifier
        {
            Stats = { new ModifierStat(StatType.PhysicalDamage, CalculationType.Raw, 20) }, Damages = { new ModifierDamage { AffectedSkillId = -1 } }
        };
        swordModifier.Effects.Add(new EffectData { Values = { [ModifierParam.TriggerStart] = (int)CharacterEventType.OnDealHitAttack } });
        var initialStats = ApplySword();
        for (var revival = 0; revival < 3; revival++)
        {
            hero.Stats.ReduceHealth(initialStats.Health);
            hero.Revive();
            // The sword is applied again after each revival. Damage, both counts and health must
            // equal the first snapshot, so nothing may add up over three revivals.
            Assert.Equal(initialStats, ApplySword());
            Assert.False(hero.State.IsDead);
        }

        (float Damage, int Lines, int Effects, float Health) ApplySword()
        {
            hero.ModifierRouter.ApplyModifier(swordModifier);
            var receiverInfo = hero.ModifierReceiver!.ReceiverInfo;
            return (hero.Stats.PhysicalDamage.Value, receiverInfo.DamageModifiers.Count, receiverInfo.Effects.Count, hero.Stats.Health.Value);
        }
    }

    private sealed class Receiver(string name, AffectType type, int id = ModifierStat.AllSkills) : IModifierReceiver
    {
        public string Name => name;

        /// <summary>
        /// Created once and kept, since the router's changes to it have to be there when the test
        /// reads them.
        /// </summary>
        public ModifierReceiverInfo ReceiverInfo { get; } = new(type, id, new StatCollection());
    }
}
