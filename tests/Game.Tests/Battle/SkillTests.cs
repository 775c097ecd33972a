/*
 * Plays short battles with simulated input and checks what skills, attacks, dashes and passives do
 * to enemies, cooldowns and stats. The constructor prepares a world and a hero for each test case,
 * and LoadHero then selects the hero and skill levels and waits until the hero can be controlled.
 * Enemies and walls are placed relative to the hero's current position, so they come after
 * LoadHero. Time passes only while a test steps the world, directly or through Press, so two
 * readings without a step between them differ only by what the test itself did. A few tests read
 * just the skill tables and need no battle.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Skills and attacks of heroes against a passive enemy.</summary>
public sealed class SkillTests : IDisposable
{
    /// <summary>
    /// The field initialiser runs before the constructor's body, so the world exists when assets
    /// are requested there.
    /// </summary>
    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;
    /// <summary>
    /// Names in the order in which the animations started. LoadHero registers the handler that
    /// fills the list and clears it at the end, so it holds only what the test itself caused.
    /// </summary>
    private readonly List<string> _playedAnimations = [];

    public SkillTests()
    {
        World.Assets.Template("effects/battle")!.Create();
        _hero = HeroBattle.Start("##############################", column: 6).Hero;
    }

    public void Dispose() => _world.Dispose();

    /// <summary>The hero is invulnerable during the skill.</summary>
    [Theory]
    [InlineData(0, Key.Q)]
    [InlineData(0, Key.W)]
    [InlineData(0, Key.E)]
    [InlineData(0, Key.R)]
    [InlineData(1, Key.Q)]
    [InlineData(1, Key.W)]
    [InlineData(1, Key.E)]
    [InlineData(1, Key.R)]
    [InlineData(2, Key.Q)]
    [InlineData(2, Key.W)]
    [InlineData(2, Key.E)]
    [InlineData(2, Key.R)]
    [InlineData(3, Key.Q)]
    [InlineData(3, Key.W)]
    [InlineData(3, Key.E)]
    [InlineData(3, Key.R)]
    [InlineData(4, Key.Q)]
    [InlineData(4, Key.W)]
    [InlineData(4, Key.E)]
    [InlineData(4, Key.R)]
    [InlineData(5, Key.Q)]
    [InlineData(5, Key.W)]
    [InlineData(5, Key.E)]
    [InlineData(5, Key.R)]
    [InlineData(6, Key.Q)]
    [InlineData(6, Key.W)]
    [InlineData(6, Key.E)]
    [InlineData(6, Key.R)]
    [InlineData(7, Key.Q)]
    [InlineData(7, Key.W)]
    [InlineData(7, Key.E)]
    [InlineData(7, Key.R)]
    public void SkillDealsDamageAndEnds(int hero, Key key)
    {
        // Ids 1, 4, 7 and 10 are the active skills in slots 0 to 3, which the keys Q, W, E and R
        // use. The ids between them are passives.
        LoadHero(hero, (1, 1), (4, 1), (7, 1), (10, 1));
        var enemy = SpawnEnemy(1.6f);
        Press(key, 4);
        Assert.True(_hero.State.IsUsingSkill);
        Assert.False(_hero.CanTakeHits);
        _world.StepUntil(() => !_hero.State.IsUsingSkill);
        // Some damage may arrive after the skill state has ended, for example from a projectile
        // still in flight. The invulnerability must be over by then too.
        _world.Step(90);
        Assert.True(enemy.Stats.Health.Fraction < 1);
        Assert.True(_hero.CanTakeHits);
        // Running shows that the hero obeys the input again and isn't stuck in the skill.
        Press(Key.A, 5);
        Assert.Contains("run", _playedAnimations);
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>Another skill may be active at the same time, but the hit must not count for it.</summary>
    [Fact]
    public void HitCountsOnlyForItsOwnSkill()
    {
        LoadHero(0, (1, 1), (4, 1));
        SpawnEnemy(1.6f);
        var (usedSkill, otherSkill) = (_hero.PlayerActionController.GetSkill(SkillSlot.Skill1)!, _hero.PlayerActionController.GetSkill(SkillSlot.Skill2)!);
        Press(Key.Q, 4);
        // Set by hand, because the hero has started only one skill. If a hit were credited to
        // whatever skill is in progress, this one would get it as well.
        otherSkill.IsInProgress = true;
        _world.StepUntil(() => usedSkill.HasHit);
        Assert.False(otherSkill.HasHit);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void SkillCanBeStoppedAtAnyTime(int hero)
    {
        LoadHero(hero, (1, 1), (4, 1), (7, 1), (10, 1));
        SpawnEnemy(1.6f);
        // The position in the array is also the slot number expected in CurrentSkillIndex.
        foreach (var (index, key) in new[] { Key.Q, Key.W, Key.E, Key.R }.Index())
            foreach (var frames in (ReadOnlySpan<int>)[2, 20, 45])
            {
                // Each skill is used three times in a row, which its cooldown would prevent.
                _hero.PlayerActionController.EndCooldowns();
                Press(key, frames);
                // A short skill may already be over after 20 or 45 frames, and then there is
                // nothing to cancel.
                if (!_hero.State.IsUsingSkill) continue;
                Assert.Equal(index, _hero.CurrentSkillIndex);
                _hero.SkillController.CancelSkill();
                // Cancelling takes effect at once, without a step: the state, the immunity to hits
                // and the index, which is -1 while no skill runs.
                Assert.Equal((false, false, -1), (_hero.State.IsUsingSkill, _hero.Statuses.Has(UnitStatus.HitImmune), _hero.CurrentSkillIndex));
                // A skill can be cancelled in mid-air, so the hero has to land before the idle
                // animation can be expected.
                _world.StepUntil(() => _hero.State.IsGrounded);
                _world.Step(30);
                Assert.Equal("idle", _hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack));
            }
    }

    /// <summary>Also tests the cheat that kills enemies with one hit.</summary>
    [Fact]
    public void SkillsHaveGamepadButtons()
    {
        LoadHero(0, (1, 1), (4, 1), (7, 1), (10, 1));
        Assert.Equal([0, 1, 2, 3], new[] { 1, 4, 7, 10 }.Select(_hero.SkillController.GetSkillIndex));
        // The buttons are listed in slot order, so the index tells which skill must go on
        // cooldown.
        foreach (var (index, key) in new[] { Key.PadLeftShoulder, Key.PadLeftTrigger, Key.PadRightTrigger, Key.PadNorth }.Index())
        {
            Assert.True(_hero.SkillController.CanUseSkill(index));
            Press(key, 3);
            Assert.False(_hero.SkillController.CanUseSkill(index));
            // The next skill can't be expected to start until the previous one is over and the
            // hero stands on the ground.
            _world.StepUntil(() => !_hero.State.IsUsingSkill && _hero.State.IsGrounded);
        }
        var initialDamage = _hero.Stats.PhysicalDamage.Value;
        _hero.ActivateOneHitKills();
        // The second activation must change nothing: the bonus is still 9999999 rather than twice
        // that, and a single deactivation removes it. The tolerance of 1 is needed because
        // neighbouring float values of this size are 1 apart.
        _hero.ActivateOneHitKills();
        Assert.Equal(initialDamage + 9999999, _hero.Stats.PhysicalDamage.Value, 1f);
        _hero.DeactivateOneHitKills();
        Assert.Equal(initialDamage, _hero.Stats.PhysicalDamage.Value, 0.01f);
    }

    /// <summary>The chain's strikes follow only if its initial charge hits an enemy.</summary>
    [Theory]
    [InlineData(20, 0, 0)]
    [InlineData(1.6f, 0, 4)]
    [InlineData(1.6f, 1, 6)]
    public void ChainHasAsManyStrikesAsItsSkillData(float distance, int passiveLevel, int expectedStrikes)
    {
        LoadHero(0, (4, 1), (5, passiveLevel));
        SpawnEnemy(distance);
        Press(Key.W, 2);
        _world.StepUntil(() => !_hero.State.IsUsingSkill);
        // Each strike plays one of three animations, so their starts are counted: none if the
        // enemy is 20 units away, 4 without the passive and 6 with it. The closing animation must
        // appear only if there were strikes.
        Assert.Equal(expectedStrikes, _playedAnimations.Count(name => name is "skill_2_a" or "skill_2_b" or "skill_2_c"));
        Assert.Equal(expectedStrikes > 0, _playedAnimations.Contains("skill_2_end"));
    }

    /// <summary>Attacking lets the whirl continue. A dash starts after the whirl's final strike.</summary>
    [Theory]
    [InlineData(Key.Z, "skill_3_middle")]
    [InlineData(Key.X, "skill_3_middle skill_3_end dash")]
    public void DashEndsWhirlSkillEarly(Key key, string expected)
    {
        LoadHero(0, (7, 1));
        // After 40 frames the whirl is in its middle part, where the second key interrupts it or
        // doesn't.
        Press(Key.E, 40);
        Press(key, 50);
        // Everything before the middle part is skipped. For an attack, the middle must be the last
        // animation started, so neither the end nor a blow may follow within the 50 frames. For a
        // dash, the end has to come before the dash.
        Assert.Equal(expected, string.Join(' ', _playedAnimations.SkipWhile(static name => name != "skill_3_middle").Take(3)));
    }

    /// <summary>While the hero walks, the skill keeps hitting its original target.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void PassiveAllowsWalkingDuringChoirSkill(int passiveLevel, bool canWalk)
    {
        LoadHero(4, (4, 1), (6, passiveLevel));
        var (enemy, start) = (SpawnEnemy(4), _hero.Transform.Position.X);
        Press(Key.W, 10);
        // This calls the world's method directly, because the key has to be held for 50 frames,
        // not just the two of the Press helper.
        _world.Press(Key.A, 50);
        // The hero walks to the left but must keep facing right, towards the target.
        Assert.Equal((true, false), (_hero.State.IsUsingSkill, _hero.State.IsFacingLeft));
        // The margin of one unit keeps a small shift from being taken for walking.
        Assert.Equal(canWalk, _hero.Transform.Position.X < start - 1);
        var before = enemy.Stats.Health.Value;
        _world.Step(30);
        Assert.True(enemy.Stats.Health.Value < before);
    }

    /// <summary>Kills shorten the cooldown only during the chain skill, and only with a passive skill.</summary>
    [Fact]
    public void KillDuringChainShortensItsCooldown()
    {
        LoadHero(0, (4, 1), (6, 1));
        var skill = _hero.PlayerActionController.GetSkill(SkillSlot.Skill2)!;
        Press(Key.W, 2);
        var remaining = skill.GetRemainingCooldown();
        // The signal takes the place of a real kill. No time passes between the two readings, so
        // the whole difference of one second comes from the signal.
        BattleSignals.EnemyKilled.Post(null!);
        Assert.Equal(remaining - 1, skill.GetRemainingCooldown(), 0.001f);
        _world.StepUntil(() => !_hero.State.IsUsingSkill);
        // The skill has ended, so the same signal must now leave the cooldown exactly as it is.
        remaining = skill.GetRemainingCooldown();
        BattleSignals.EnemyKilled.Post(null!);
        Assert.Equal(remaining, skill.GetRemainingCooldown());
    }

    /// <summary>Damage modifiers for this skill are added, those for other skills aren't.</summary>
    [Fact]
    public void SkillDamageIsDividedAmongItsHits()
    {
        LoadHero(0, (4, 3));
        var skill = _hero.PlayerActionController.GetSkill(SkillSlot.Skill2)!;
        var level = skill.Skill.GetLevelData(3);
        // The hits share the damage evenly: with 4 hits, each would deal 0.25 of it.
        Assert.Equal(1f / level.HitCount, skill.GetDamage(0).DamageFraction, 0.001f);
        // The modifier for skill 1 must not appear here, so the skill's own one stays the only
        // one. The next modifier names skill 4, which is in this slot, and makes it two.
        _hero.ModifierRouter.ApplyModifier(new ModifierDamage { AffectType = AffectType.Skill, AffectedSkillId = 1 });
        Assert.Single(skill.GetDamage(0).DamageModifiers);
        _hero.ModifierRouter.ApplyModifier(new ModifierDamage { AffectType = AffectType.Skill, AffectedSkillId = 4 });
        Assert.Equal(2, skill.GetDamage(0).DamageModifiers.Count);
    }

    /// <summary>The bonus also applies to hits with their own damage index.</summary>
    [Fact]
    public void PassiveStrengthensAllHitsOfSkill()
    {
        LoadHero(1, (7, 1), (8, 5));
        Assert.Equal(1.34f, _hero.PlayerActionController.GetSkill(SkillSlot.Skill3)!.GetDamage(701).DamageFraction, 0.001f);
    }

    /// <summary>The critical rate bonus must neither accumulate nor apply to other skills.</summary>
    [Fact]
    public void PassiveRaisesCriticalRateOfOneSkill()
    {
        LoadHero(1, (4, 1), (7, 1), (5, 2));
        var actions = _hero.PlayerActionController;
        // With the passive, the skill uses the hero's critical rate plus a bonus.
        var heroRate = _hero.Stats.StatCollection.GetValue(StatType.CriticalRate);
        // Asking repeatedly reveals a bonus that is added to the stats on each request: the second
        // result would then exceed the hero's rate by 0.432 instead of 0.216.
        for (var hit = 0; hit < 3; hit++)
        {
            Assert.Equal(heroRate + 0.216f, actions.GetSkill(SkillSlot.Skill2)!.GetDamage(0).GetStat(StatType.CriticalRate), 0.0001f);
            // The skill without the passive brings no critical rate of its own, so its damage
            // reports 0.
            Assert.Equal(0, actions.GetSkill(SkillSlot.Skill3)!.GetDamage(0).GetStat(StatType.CriticalRate));
        }
    }

    /// <summary>The first row that contains a skill counts. A passive without a level of its own is unlocked with its active skill.</summary>
    [Theory]
    [InlineData(1, 3, -1)]
    [InlineData(2, 5, 3)]
    [InlineData(3, 3, 2)]
    [InlineData(6, 8, 5)]
    [InlineData(9, -1, -1)]
    public void SkillTableGivesUnlockLevelAndAlternativePassive(int skill, int level, int alternative)
    {
        // Skill 3 has an empty level and takes 3 from active skill 1. Skill 6 first appears in the
        // second row, where its level is missing, so it gets 8 from active skill 4, and the 40 of
        // the third row is ignored. Skill 9 is in no row and gives -1 for both values, while an
        // active skill such as 1 has a level but no alternative.
        var rules = SkillConfig.Of(Sheet.Read("""
            required,active,level_unlock,passive_1,level_passive_1,passive_2,level_passive_2
            -1,1,3,2,5,3,
            1,4,8,5,9,6
            1,1,20,2,30,6,40
            """, "rules.csv"));
        Assert.Equal((level, alternative), (rules.GetUnlockLevel(skill), rules.GetAlternativePassive(skill)));
    }

    /// <summary>Rows without a level belong to the one above. A table without a level column has a single level.</summary>
    [Theory]
    [InlineData("level,cooldown\n1,10\n,\n2,20\n3,30", 3, "10 10 20 30 10")]
    [InlineData("cooldown\n5\n6", 1, "5 5 5 5 5")]
    public void MissingSkillLevelUsesFirstOne(string sheet, int levels, string cooldowns)
    {
        var skill = SkillData.Of(Sheet.Read(sheet, "skill.csv"));
        Assert.Equal(levels, skill.MaxLevel);
        // Levels 0 to 4 are requested. In the first table, 0 and 4 don't exist and give the 10 of
        // level 1. In the second, both rows belong to the single level, and the 5 of its first row
        // counts.
        Assert.Equal(cooldowns, string.Join(' ', Enumerable.Range(0, 5).Select(level => skill.GetLevelData(level).GetStatValue(SkillStatType.Cooldown))));
    }

    /// <summary>The damage is divided by the number of hits, so 0 isn't allowed.</summary>
    [Theory]
    [InlineData("", 1)]
    [InlineData("0", 1)]
    [InlineData("3", 3)]
    public void SkillHasAtLeastOneHit(string count, int expected)
    {
        var rows = Sheet.Read($"id,level,count\n1,1,{count}", "skill.csv");
        Assert.Equal(expected, new SkillLevelData(rows[0], rows).HitCount);
    }

    /// <summary>Values in descriptions are coloured. A missing level is replaced by the first one.</summary>
    [Fact]
    public void SkillDescriptionHighlightsValues()
    {
        // The expected texts below are English, so the language is set before they are read.
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var skill = CharacterSkills.Of(0)!.GetSkill(4)!;
        Assert.Same(skill.GetLevelData(1), skill.GetLevelData(skill.MaxLevel + 1));
        // Without this check, the one above would also pass if all levels shared the same data.
        Assert.NotSame(skill.GetLevelData(1), skill.GetLevelData(2));
        Assert.Equal("Red chain", skill.Name);
        var attribute = skill.GetDescriptionRows(2)[0];
        // Only the number is enclosed in the given colour, not the percent sign or the text after
        // it.
        Assert.Equal(("Damage", "<color=#FFD06A>836</color>% of attack"), (attribute.Title, attribute.GetDetail("#FFD06A")));
    }

    /// <summary>The values of some skills differ between server groups. Unknown groups use those of the first one.</summary>
    [Fact]
    public void UnknownServerGroupUsesSkillsOfFirstOne()
    {
        var skill = CharacterSkills.Of(0)!.GetSkill(1)!;
        // Read before the server id changes, so that the value can be compared with the one for
        // the unknown group.
        var first = skill.GetLevelData(1).GetStatValue(SkillStatType.Cooldown);
        PlayerLocalData.Instance.ServerId = 99;
        Assert.Equal(first, skill.GetLevelData(1).GetStatValue(SkillStatType.Cooldown));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BulletHitsNearestEnemyUnlessBlocked(bool isBehindWall)
    {
        LoadHero(1);
        var (near, far) = (SpawnEnemy(3), SpawnEnemy(5));
        // The wall reaches from 1.85 to 2.15 units, which is between the hero and the nearer enemy
        // at 3.
        if (isBehindWall) CreateWall(1.85f, thickness: 0.3f);
        Press(Key.Z, 40);
        // The nearer enemy must be unhurt only behind the wall. The farther one must be unhurt in
        // both cases, since the bullet ends at the first enemy or at the wall.
        Assert.Equal((isBehindWall, true), (near.Stats.Health.Fraction == 1, far.Stats.Health.Fraction == 1));
    }

    /// <summary>The muzzle is already inside the wall ahead. The wall behind the hero must not stop a wide projectile.</summary>
    [Theory]
    [InlineData(1, Key.W, 1.1f)]
    [InlineData(2, Key.W, 1.1f)]
    [InlineData(2, Key.W, -0.55f)]
    [InlineData(4, Key.W, 1.1f)]
    [InlineData(4, Key.Z, 1.1f)]
    public void ShotsHitEnemyAtWall(int hero, Key key, float wallDistance)
    {
        LoadHero(hero, (4, 1));
        var enemy = SpawnEnemy(0.5f);
        // This collider is centred on its position, unlike those from CreateWall. At 1.1 it covers
        // 0.85 to 1.35 units, just behind the enemy at 0.5. At -0.55 it covers -0.8 to -0.3,
        // behind the hero.
        Template.FromText("""<object layer="Ground" tag="ground"><BoxCollider size="0.5 6" offset="0 3" /></object>""")
            .Create(_hero.Transform.Position + new Vector3(wallDistance, 0, 0), Quaternion.Identity);
        Press(key, 60);
        Assert.True(enemy.Stats.Health.Fraction < 1);
    }

    /// <summary>The bullet reaches the enemy and the wall in the same step.</summary>
    [Fact]
    public void FastBulletHitsEnemyAtWall()
    {
        LoadHero(1);
        CreateWall(2.3f, thickness: 2);
        var enemy = SpawnEnemy(2);
        // The bullet is spawned by hand to choose its start: at 1.8 it is just before the enemy at
        // 2 and the wall at 2.3. It flies level at height 1 towards a point beyond the wall. Owner
        // and damage are set before it starts.
        var bullet = SmartPool.Instance.Spawn<Bullet>(World.Assets.Template("heroes_costumes/costume_1/NormalBullet")!,
            _hero.Transform.Position + new Vector3(1.8f, 1, 0), Quaternion.Identity);
        bullet.SetOwner(_hero);
        bullet.SetDamage(_hero.PlayerActionController.Attack);
        bullet.Fly(_hero.Position2D + new Vector2(5, 1));
        _world.Step(10);
        Assert.True(enemy.Stats.Health.Fraction < 1);
    }

    /// <summary>
    /// Shots must not pass over a small enemy, even at increased attack speed. If the enemy stands at a wall, the muzzle is
    /// already inside it.
    /// </summary>
    [Theory]
    [InlineData(1, 2.5f, false)]
    [InlineData(4, 2.5f, false)]
    [InlineData(1, 0.7f, true)]
    [InlineData(4, 0.7f, true)]
    public void ShotsHitSmallEnemyInFront(int hero, float distance, bool isAtWall)
    {
        LoadHero(hero);
        if (isAtWall) CreateWall(distance + 0.35f, thickness: 2);
        _hero.Stats.AttackSpeed.SetBaseValue(1.1f);
        SpawnEnemy(distance, "runner");
        // Collects the attack animation playing at each hit. Removing "_2" makes the blows of a
        // second combo count as those of the first.
        var hittingAttacks = new HashSet<string>();
        _hero.CombatEvents.Subscribe(CharacterEventType.OnDealHitAttack,
            (_, _) => hittingAttacks.Add(_hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.AttackTrack).Replace("_2", "")));
        _world.Input.Hold(Key.Z);
        _world.Step(300);
        // Each of the four blows must have hit at least once. The names are sorted because a set
        // has no guaranteed order.
        Assert.Equal(["attack_a", "attack_b", "attack_c", "attack_d"], hittingAttacks.Order());
    }

    /// <summary>Rudevav's passives only count hits on a target that is thrown. His skills throw it themselves.</summary>
    [Theory]
    [InlineData(2, Key.Q, SkillSlot.Skill1, 2)]
    [InlineData(3, Key.Q, SkillSlot.Skill1, 3)]
    [InlineData(4, Key.E, SkillSlot.Skill3, 9)]
    [InlineData(5, Key.W, SkillSlot.Skill2, 6)]
    [InlineData(6, Key.Q, SkillSlot.Skill1, 2)]
    [InlineData(6, Key.W, SkillSlot.Skill2, 5)]
    [InlineData(6, Key.E, SkillSlot.Skill3, 8)]
    public void PassiveMakesHitsShortenCooldown(int hero, Key key, SkillSlot slot, int passive)
    {
        // The margin of 0.4 seconds keeps small differences in the time measured from passing for
        // the effect of the passive.
        Assert.True(MeasureCooldown(1) < MeasureCooldown(0) - 0.4f);

        float MeasureCooldown(int level)
        {
            LoadHero(hero, (1, 1), (4, 1), (7, 1), (passive, level));
            // The SpawnEnemy of this class isn't used here, because it makes enemies immune to
            // crowd control, and some of these passives need a target that is thrown.
            var enemy = HeroBattle.SpawnEnemy(_hero, "walker", _hero.Transform.Position + new Vector3(1.5f, 0, 0));
            enemy.Stats.ReplaceMaxHealth(1e6f);
            Press(key, 2);
            _world.StepUntil(() => !_hero.State.IsUsingSkill);
            // The second measurement must not find this enemy still standing next to its own.
            enemy.Object.Destroy();
            return _hero.PlayerActionController.GetSkill(slot)!.GetRemainingCooldown();
        }
    }

    /// <summary>The passive lets every other Maelstrom ignore all armour, not only that against one type of damage.</summary>
    [Fact]
    public void MaelstromIgnoresAllArmourOrNone()
    {
        LoadHero(6, (7, 1), (9, 1));
        var (skill, ignoresArmour) = (_hero.PlayerActionController.GetSkill(SkillSlot.Skill3)!, new HashSet<bool>());
        for (var use = 0; use < 40; use++)
        {
            // The skill is executed directly, so neither animations nor cooldowns delay the 40
            // uses.
            skill.Execute();
            // Within one use, all modifiers have to agree on whether they deal pure damage, or
            // Assert.Single fails. The set gathers the answers of all uses and must contain both
            // in the end.
            ignoresArmour.Add(Assert.Single(skill.GetDamage(701).DamageModifiers.Select(damage => damage.RollDamageType() == DamageType.PureDamage).Distinct()));
        }
        Assert.Equal(2, ignoresArmour.Count);
    }

    [Theory]
    [InlineData(2, Key.E, 7, 9, EffectId.NotExplosionMark, 1.5f)]
    [InlineData(4, Key.W, 4, 5, EffectId.ExplosionMark, 9)]
    public void PassiveMakesHitsAddExplodingMarks(int hero, Key key, int skill, int passive, EffectId mark, float distance)
    {
        LoadHero(hero, (1, 1), (skill, 1), (passive, 1));
        var (enemy, marks) = (SpawnEnemy(distance), new List<int>());
        for (var use = 0; use < 3; use++)
        {
            _hero.PlayerActionController.EndCooldowns();
            Press(key, 2);
            // The condition also serves as a probe: whenever it is evaluated, it notes the current
            // number of marks, or 0 if there are none. It would fail if the same mark existed as
            // two separate effects.
            _world.StepUntil(() =>
            {
                marks.Add(enemy.EffectManager.Effects.SingleOrDefault(effect => effect.Id == mark)?.StackCount ?? 0);
                return !_hero.State.IsUsingSkill;
            });
        }
        Assert.Contains(2, marks);
        // After the marks have first reached 2, they must disappear again.
        Assert.Contains(0, marks[marks.IndexOf(2)..]);
    }

    /// <summary>Damage taken while the skill is ready has no effect.</summary>
    [Fact]
    public void DamageTakenShortensChargeCooldown()
    {
        LoadHero(3, (4, 1), (6, 1));
        var skill = _hero.PlayerActionController.GetSkill(SkillSlot.Skill2)!;
        _hero.CombatEvents.RaiseEvent(CharacterEventType.OnTakeDamageAll);
        Press(Key.W, 2);
        var remaining = skill.GetRemainingCooldown();
        // No step lies between the two readings, so the second of difference is the effect of the
        // event alone.
        _hero.CombatEvents.RaiseEvent(CharacterEventType.OnTakeDamageAll);
        Assert.Equal(remaining - 1, skill.GetRemainingCooldown(), 0.001f);
    }

    /// <summary>It is this hero's only skill that works in the air. With the passive, the cooldown is sometimes only a second.</summary>
    [Fact]
    public void FlyingSlashWorksInAir()
    {
        LoadHero(2, (1, 1), (4, 1), (5, 1));
        var (actions, cooldowns) = (_hero.PlayerActionController, new HashSet<int>());
        // Eight frames after the jump, the hero is still in the air.
        Press(Key.Space, 8);
        Assert.False(actions.UseSkill(SkillSlot.Skill1));
        Assert.True(actions.UseSkill(SkillSlot.Skill2));
        // No step has run since the call, so the skill must choose and start its air animation
        // immediately.
        Assert.Equal("skill_2_air", _playedAnimations[^1]);
        var skill = actions.GetSkill(SkillSlot.Skill2)!;
        // The short cooldown comes up at random, so many uses are needed to see both. Rounded to
        // seconds, each one has to be either 1 or 9, and both must occur.
        for (var use = 0; use < 40; use++)
        {
            skill.Execute();
            cooldowns.Add((int)MathF.Round(skill.GetRemainingCooldown()));
        }
        Assert.Equal([1, 9], cooldowns.Order());
    }

    [Theory]
    [InlineData(2, 0.8f, true)]
    [InlineData(6, 0.8f, true)]
    [InlineData(2, 6, false)]
    [InlineData(6, 6, false)]
    public void GroundProjectilePassesLedgeButNoWall(int hero, float height, bool passes)
    {
        LoadHero(hero, (4, 1));
        var enemy = SpawnEnemy(5);
        // The obstacle covers 2.25 to 3.75 units, so the projectile has to get past it to reach
        // the enemy at 5. A height of 0.8 is a ledge, and 6 is a wall.
        CreateWall(2.25f, thickness: 1.5f, height);
        Press(Key.W, 60);
        Assert.Equal(passes, enemy.Stats.Health.Fraction < 1);
    }

    /// <summary>The lower edge of the projectile touches the slope long before its front reaches it.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(6)]
    public void GroundProjectileHitsUphill(int hero)
    {
        LoadHero(hero, (4, 1));
        // The slope starts one unit ahead and rises by 4 over 12 units. Where the enemy is placed,
        // it is 1.5 high.
        Template.FromText("""<object layer="Ground" tag="ground"><PolygonCollider points="0 0, 12 0, 12 4" /></object>""")
            .Create(_hero.Transform.Position + new Vector3(1, 0, 0), Quaternion.Identity);
        var enemy = SpawnEnemy(5.5f);
        Press(Key.W, 60);
        Assert.True(enemy.Stats.Health.Fraction < 1);
    }

    [Theory]
    [InlineData(0, "skill_3")]
    [InlineData(1, "skill_3_more")]
    public void PassiveAddsStrikesToSkill(int passiveLevel, string expected)
    {
        LoadHero(2, (7, 1), (8, passiveLevel));
        Press(Key.E, 2);
        // Whole names are compared, so "skill_3_more" doesn't count as "skill_3".
        Assert.Contains(expected, _playedAnimations);
    }

    /// <summary>With the passive, the skill reaches more enemies, and none less often than before.</summary>
    [Theory]
    [InlineData(4, 1, 2, Key.Q)]
    [InlineData(5, 7, 9, Key.E)]
    public void PassiveWidensSkill(int hero, int skill, int passive, Key key)
    {
        var (narrow, wide) = (CountHitsByDistance(0), CountHitsByDistance(1));
        // Enemies at the same distance are compared in pairs. The sum alone would hide that a
        // wider skill misses someone it used to hit.
        Assert.All(narrow.Zip(wide), hits => Assert.True(hits.First <= hits.Second, $"{string.Join(' ', narrow)} -> {string.Join(' ', wide)}"));
        Assert.True(narrow.Sum() < wide.Sum());

        int[] CountHitsByDistance(int passiveLevel)
        {
            LoadHero(hero, (skill, 1), (passive, passiveLevel));
            // Both runs start from the same place, with room for enemies on either side.
            _hero.Transform.Teleport(new Vector3(12, _hero.Position2D.Y, 0));
            // The 21 enemies stand half a unit apart, from 4 to 0.5 units behind the hero and from
            // 1.5 to 7.5 units ahead.
            var enemies = Enumerable.Range(-8, 24).Where(i => i is < 0 or > 2).Select(i => SpawnEnemy(i * 0.5f)).ToList();
            var hits = new int[enemies.Count];
            // The subscription ends with this method, so the second run doesn't add to the counts
            // of the first.
            using var subscription = _hero.CombatEvents.Subscribe(
                CharacterEventType.OnDealHitSkill, (target, _) => hits[enemies.FindIndex(enemy => enemy == target)]++);
            Press(key, 2);
            _world.StepUntil(() => !_hero.State.IsUsingSkill);
            _world.Step(60);
            // Enemies left over from the first run would be hit in the second one, where FindIndex
            // wouldn't find them.
            foreach (var enemy in enemies) enemy.Object.DestroyNow();
            return hits;
        }
    }

    /// <summary>The vow adds a fraction of the hero's damage at the time of use.</summary>
    [Fact]
    public void VowIncreasesDamageTemporarily()
    {
        LoadHero(3, (1, 1), (2, 1));
        var (skill, attack) = (_hero.PlayerActionController.GetSkill(SkillSlot.Skill1)!, _hero.Stats.PhysicalDamage.Value);
        skill.Execute();
        // The vow takes effect as soon as it is executed and adds 15 %. After 310 frames it must
        // be gone completely.
        Assert.Equal(attack * 1.15f, _hero.Stats.PhysicalDamage.Value, 1f);
        _world.Step(310);
        Assert.Equal(attack, _hero.Stats.PhysicalDamage.Value, 0.01f);
    }

    /// <summary>Only kills by this skill heal the hero: three times by 3 % of the maximum health.</summary>
    [Theory]
    [InlineData(Key.E, 0.59f)]
    [InlineData(Key.Q, 0.5f)]
    public void KillingWithStarSkillHealsHero(Key key, float expected)
    {
        LoadHero(3, (1, 1), (7, 1), (9, 1));
        var enemy = SpawnEnemy(1.5f);
        // Of a maximum of a million, 10 points remain, so one hit is enough to kill.
        enemy.Stats.Health.SetFraction(1e-5f);
        // Half the health leaves room for healing: 0.5 + 3 * 0.03 = 0.59. The other skill kills as
        // well but must leave it at 0.5.
        _hero.Stats.Health.SetFraction(0.5f);
        Press(key, 2);
        _world.StepUntil(() => enemy.State.IsDead);
        // The heals come one after another, so they need time after the kill.
        _world.Step(200);
        Assert.Equal(expected, _hero.Stats.Health.Fraction, 0.001f);
    }

    /// <summary>She lands between the enemies. Each of them must be thrown away from her, whichever way she faces.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FallenSunThrowsEnemiesApart(bool facesLeft)
    {
        LoadHero(7, (7, 1));
        var position = _hero.Transform.Position with { X = 18 };
        _hero.Transform.Teleport(position);
        _hero.SetFacingLeft(facesLeft);
        // These enemies must not be immune to crowd control, so they don't come from the
        // SpawnEnemy of this class. Both stand on the side she faces, and rooting keeps them from
        // walking away before she lands.
        var enemies = new[] { 2.5f, 5 }.Select(distance =>
            HeroBattle.SpawnEnemy(_hero, "walker", position + new Vector3(facesLeft ? -distance : distance, 0, 0))).ToList();
        foreach (var enemy in enemies)
        {
            enemy.Stats.ReplaceMaxHealth(1e6f);
            enemy.Statuses.Request("test", UnitStatus.Rooted);
        }
        Press(Key.E, 2);
        _world.StepUntil(() => enemies.TrueForAll(enemy => enemy.HitReaction.IsKnockedOffFeet));
        _world.Step(60);
        // They start 2.5 units apart. If both were thrown in the same direction, the gap would
        // stay about that size, so more than 6 means that they flew apart.
        Assert.True(MathF.Abs(enemies[0].Position2D.X - enemies[1].Position2D.X) > 6, $"they are at {enemies[0].Position2D} and {enemies[1].Position2D}");
    }

    [Fact]
    public void LancesUseStatsFromSkillStart()
    {
        LoadHero(3, (10, 1));
        // Behind the hero, where only the lances hit.
        var enemy = SpawnEnemy(-3);
        var damageFactor = _hero.PlayerActionController.GetSkill(SkillSlot.Skill4)!.GetDamage(1001).DamageModifiers.Single().StatValue;
        Assert.Equal(10, damageFactor);
        Press(Key.R, 2);
        // The damage is calculated from the stats shortly after the start, before the large bonus
        // is added. Lances that used the current stats would deal about a million more than this.
        var expectedDamage = damageFactor * _hero.Stats.PhysicalDamage.Value;
        _hero.Stats.StatCollection.AddModifier(new ModifierStat(StatType.PhysicalDamage, CalculationType.Raw, 1e5f));
        _world.StepUntil(() => enemy.Stats.Health.Fraction < 1);
        // The upper limit leaves 20 % for variation, and the lower one makes sure that the enemy
        // was really hit.
        Assert.InRange(enemy.Stats.Health.Max - enemy.Stats.Health.Value, 1, expectedDamage * 1.2f);
    }

    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void EveryAttackOfEveryHeroDealsDamage(int hero)
    {
        LoadHero(hero);
        var enemy = SpawnEnemy(1.5f);
        var damagingAttacks = new HashSet<string>();
        Attack(Key.F1, 1.5f, 260);
        // The dash carries the hero forward, so the enemy is placed farther away than for the
        // other attacks.
        Attack(Key.X, 7, 60);
        Attack(Key.Space, 1.5f, 60);
        // Additional attacks are allowed, but all six of these must have dealt damage.
        Assert.Superset(new HashSet<string>(["attack_a", "attack_b", "attack_c", "attack_d", "dash_attack", "air_attack_a"]), damagingAttacks);
        Assert.Empty(_world.LoggedProblems);

        void Attack(Key key, float distance, int frames)
        {
            // The previous attack has to finish first, so that its damage isn't credited to the
            // next one.
            _world.Step(120);
            enemy.Transform.Position = _hero.Transform.Position + new Vector3(distance, 0, 0);
            Press(key, 2);
            _world.Input.Hold(Key.Z);
            // Comparing the health after each frame links every loss to the attack animation
            // playing at that moment.
            for (var remaining = enemy.Stats.Health.Value; frames > 0; frames--)
            {
                _world.Step();
                // Some heroes have a second combo, chosen at random.
                if (enemy.Stats.Health.Value < remaining)
                    damagingAttacks.Add(_hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.AttackTrack).Replace("_2", ""));
                remaining = enemy.Stats.Health.Value;
            }
            _world.Input.Release(Key.Z);
        }
    }

    /// <summary>The dash has carried the hero past the enemy when the attack begins.</summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void DashAttackHitsEnemyInFront(int hero)
    {
        LoadHero(hero);
        var enemy = SpawnEnemy(1.6f);
        Press(Key.X, 1);
        // The attack key follows a frame after the dash key is released, so it is pressed while
        // the dash is still under way.
        Press(Key.Z, 60);
        Assert.True(enemy.Stats.Health.Fraction < 1);
    }

    /// <summary>The hero stops in front of the enemy, whom only the weapon reaches.</summary>
    [Theory]
    [InlineData(0, Key.X)]
    [InlineData(2, Key.X)]
    [InlineData(3, Key.X)]
    [InlineData(5, Key.X)]
    [InlineData(6, Key.X)]
    [InlineData(5, Key.W)]
    public void DashHitsEnemyAtItsEnd(int hero, Key key)
    {
        LoadHero(hero, (4, 1));
        var start = _hero.Transform.Position;
        // The first dash meets no enemy and only measures how far it carries the hero. The second
        // starts from the same point, with the enemy 2.4 units beyond the place where the first
        // one ended.
        Dash();
        var distance = _hero.Transform.Position.X - start.X;
        _hero.Transform.Position = start;
        _hero.PlayerActionController.EndCooldowns();
        var enemy = SpawnEnemy(distance + 2.4f);
        Dash();
        Assert.True(enemy.Stats.Health.Fraction < 1);

        void Dash()
        {
            Press(key, 2);
            // A dash needs a following attack to deal damage, while the skill strikes by itself.
            if (key == Key.X) Press(Key.Z, 2);
            _world.Step(100);
        }
    }

    /// <summary>An attack has to hit even if its hitbox is active for less than a fixed step.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(6)]
    public void FastAttacksStillHit(int hero)
    {
        LoadHero(hero);
        SpawnEnemy(1.5f);
        // The limit is raised first, since it would otherwise cut off most of the bonus added
        // next.
        _hero.Stats.AttackSpeed.Limit = 4;
        _hero.ModifierRouter.ApplyModifier(new ModifierStat(StatType.AttackSpeed, CalculationType.Raw, 5));
        // It starts as true because the first blow has no predecessor that could have missed.
        var (attackCount, missCount, hasHit) = (0, 0, true);
        _hero.CombatEvents.Subscribe(CharacterEventType.OnDealHitAttack, (_, _) => hasHit = true);
        _hero.CombatEvents.Subscribe(CharacterEventType.OnUseAttack, (_, _) =>
        {
            // Each new blow checks whether the previous one has hit, then resets the flag for
            // itself.
            missCount += hasHit ? 0 : 1;
            (hasHit, attackCount) = (false, attackCount + 1);
        });
        _world.Input.Hold(Key.Z);
        _world.Step(900);
        // More than 40 blows in 900 frames leave fewer than 23 frames for each, which shows that
        // the higher speed is really in effect.
        Assert.True(attackCount > 40, $"only {attackCount} blows");
        Assert.Equal(0, missCount);
    }

    /// <summary>Cooldown bonuses gained during a battle count too, up to the hero's limit.</summary>
    [Theory]
    [InlineData(0.2f, 0.8f)]
    [InlineData(3, 0.65f)]
    public void CooldownReductionIsLimited(float reduction, float expectedFactor)
    {
        LoadHero(0, (1, 1));
        var skill = _hero.PlayerActionController.GetSkill(SkillSlot.Skill1)!;
        var seconds = skill.CooldownSeconds;
        // A reduction of 0.2 leaves 0.8 of the cooldown. A reduction of 3 is cut to the limit of
        // 0.35 and leaves 0.65.
        _hero.ModifierRouter.ApplyModifier(new ModifierStat(StatType.CoolDown, CalculationType.Raw, reduction));
        Assert.Equal(seconds * expectedFactor, skill.CooldownSeconds, 0.001f);
    }

    /// <summary>
    /// Must precede anything that depends on the hero's skills or position. Level 0 stands for a
    /// passive that isn't learned, and giving the same id twice throws an exception.
    /// </summary>
    private void LoadHero(int hero, params (int Id, int Level)[] skills)
    {
        _hero.LoadHero(new PlayerHero(hero) { Level = 5, LevelsBySkill = skills.ToDictionary(skill => skill.Id, skill => skill.Level) });
        _hero.RecalculateStats();
        _hero.SkeletonAnimation.Started.Add(entry => _playedAnimations.Add(entry.Name));
        _hero.EnterBattle();
        // The hero can't be controlled immediately after entering the battle, and key presses
        // before that would be lost on the test.
        _world.StepUntil(() => _hero.State.IsControlled);
        _hero.SetFacingLeft(false);
        // Animations from entering the battle must not count as part of the test.
        _playedAnimations.Clear();
    }

    /// <param name="distance">Distance from the hero to the front of the wall.</param>
    private void CreateWall(float distance, float thickness, float height = 6) =>
        Template.FromText(FormattableString.Invariant(
            $"""<object layer="Ground" tag="ground"><BoxCollider size="{thickness} {height}" offset="{thickness / 2} {height / 2}" /></object>"""))
            .Create(_hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity);

    /// <summary>Spawns a passive enemy with a lot of health.</summary>
    private EnemyController SpawnEnemy(float distance, string kind = "walker")
    {
        // A negative distance places the enemy behind the hero, who faces right after LoadHero.
        var enemy = World.Assets.Template("enemy/" + kind)!
            .Create(_hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        // The enemy is ready at once instead of still appearing when the first hit arrives.
        enemy.SetAppearing(false);
        enemy.Stats.ReplaceMaxHealth(1e6f);
        // Hits must not throw or push the enemy, so that it stays at the distance the test has
        // chosen. Tests that need the throw use HeroBattle.SpawnEnemy instead.
        enemy.Statuses.Request("test", UnitStatus.CCImmune);
        return enemy;
    }

    /// <summary>
    /// Holds the key for two frames, then lets the given number of frames pass after its release.
    /// </summary>
    private void Press(Key key, int frames) => _world.Press(key, 2, framesAfterRelease: frames);
}
