/*
 * Uses the active skills of the playable heroes and checks what they leave behind, how often they
 * hit, how much damage they do and how long they protect the hero. Two more tests cover a pooled
 * bullet and charges against a guard. CreateHero builds a walled room and returns a controlled
 * hero with learned skills, and SpawnEnemy adds a sturdy target. A typical test ends the
 * cooldowns, calls UseSkill, steps until IsUsingSkill is false, and then steps further so that
 * late effects can finish. Time scale and random seed are shared through World and RandNumber, so
 * measurements set them explicitly.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Every active skill of every hero.</summary>
public sealed class EverySkillTests : IDisposable
{
    /// <summary>
    /// Free columns between the walls. The map is two columns wider, with walls in columns 0 and
    /// 41.
    /// </summary>
    private const int RoomColumns = 40;

    /// <summary>
    /// "nothing" and "wall" have no case in InterruptSkill. "wall" only moves the starting column.
    /// </summary>
    private static readonly string[] Interruptions = ["nothing", "hit", "death", "switch", "wall"];

    private readonly GameWorld _world = new();

    /// <summary>
    /// Pairs each hero with each interruption, which makes five cases per hero.
    /// </summary>
    public static IEnumerable<object[]> HeroesAndInterruptions =>
        Enumerable.Range(0, PlayerHeroes.PlayableCount).SelectMany(_ => Interruptions, (id, interruption) => new object[] { id, interruption });

    public void Dispose() => _world.Dispose();

    /// <summary>No hitbox, force, status or slow motion remains active, and the hero doesn't leave the map.</summary>
    [Theory, MemberData(nameof(HeroesAndInterruptions))]
    public void SkillsEndCompletely(int id, string interruption)
    {
        // In the "wall" case he starts next to the right wall and faces it, so skills that move
        // him forward run into it.
        var hero = CreateHero(id, column: interruption == "wall" ? RoomColumns - 1 : RoomColumns / 2);
        // Without an interruption its moment doesn't matter, so one use is enough. Otherwise each
        // skill is used three times and interrupted early, in the middle and late.
        foreach (var skill in hero.PlayerActionController.Skills)
            foreach (var frames in interruption == "nothing" ? (int[])[0] : [3, 30, 75])
            {
                // The same skill is used up to three times in a row, and UseSkill would return
                // false during its cooldown.
                hero.PlayerActionController.EndCooldowns();
                hero.SetFacingLeft(false);
                Assert.True(hero.PlayerActionController.UseSkill(skill.Slot), $"{skill.Slot} can't be used");
                _world.Step(frames);
                InterruptSkill(hero, interruption);
                var description = $"{skill.Slot} after {frames} frames";
                // Waits until all conditions hold in the same frame: no skill, on the ground,
                // controlled and not knocked down. The limit of 600 frames turns a hero who is
                // stuck into a failure with a message instead of an endless loop.
                for (var remainingFrames = 600; hero.HitReaction.IsKnockedOffFeet
                    || hero.State is not { IsUsingSkill: false, IsGrounded: true, IsControlled: true }; remainingFrames--)
                {
                    Assert.True(remainingFrames > 0, $"{description}: he is stuck in {hero.SkeletonAnimation.CurrentAnimation(0)}"
                        + $"{hero.SkeletonAnimation.CurrentAnimation(1)}{hero.SkeletonAnimation.CurrentAnimation(2)}");
                    _world.Step();
                }
                // Gives him time to settle into idle before the state is compared.
                _world.Step(60);
                var x = hero.Transform.Position.X;
                // The free space reaches from the right edge of column 0 to the left edge of
                // column 41, which is 1 to 41 cells.
                Assert.True(x is > HeroBattle.CellSize and < (RoomColumns + 1) * HeroBattle.CellSize, $"{description}: he is at {x}");
                // The description is on both sides of the comparison, so it never causes a failure
                // but names the skill and the moment in the message.
                Assert.Equal((description, "idle", 1f, 1f),
                    (description, hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack), hero.SkeletonAnimation.TimeScale,
                        World.Time.Scale.Value));
                Assert.Equal((description, 0f, Vector3.Zero),
                    (description, hero.Movement.Velocity.X, hero.Links.AnimationContainer.Transform.LocalEuler));
                Assert.False(hero.Movement.HasForce(ForceAxis.X) || hero.Movement.HasForce(ForceAxis.Y), $"{description}: something pushes him");
                Assert.False(FindMeleeHitboxes(hero).Any(static hitbox => hitbox.Object.IsActive), $"{description}: his blade hurts");
                foreach (var status in Enum.GetValues<UnitStatus>()) Assert.False(hero.Statuses.Has(status), $"{description}: he is {status}");
                // An index of -1 means that no skill is current. CanLoseHealth has to be true
                // again, because skills make him invulnerable.
                Assert.Equal((description, -1, true), (description, hero.CurrentSkillIndex, hero.CanLoseHealth));
            }
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>
    /// Without its animation event, an action never runs. Several actions of a type that share an event need as many
    /// occurrences, or the last one would run again.
    /// </summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void AnimationsContainEventsOfAttackActions(int id)
    {
        var hero = CreateHero(id, column: 4);
        var actions = hero.PlayerActionController;
        DamagingAction[] attacks = [actions.Attack, actions.AirAttack, actions.DashAttack, .. actions.Skills];
        // Groups actions by animation, event and type, leaving out those that don't wait for an
        // event of their own. An event that never occurs is always a fault. A single action
        // accepts one or more occurrences, while two actions that share an event need exactly two.
        var faults = from step in attacks.SelectMany(static attack => attack.Steps)
                     from action in step.Actions
                     where !action.IsSimultaneous && action.StartEvent is not ("" or AttackRunner.HitEvent)
                     group action by (step.Animation, action.StartEvent, action.GetType().Name) into sharing
                     let occurrences = hero.SkeletonAnimation.Data!.Events(sharing.Key.Animation).Count(entry => entry.Name == sharing.Key.StartEvent)
                     where occurrences == 0 || sharing.Count() > 1 && sharing.Count() != occurrences
                     select $"{sharing.Key}: {sharing.Count()} for {occurrences} events";
        Assert.Empty(faults);
    }

    /// <summary>Slow motion stands in for a display with 144 frames per second.</summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void SkillHitCountDoesNotDependOnFrameRate(int id)
    {
        var hero = CreateHero(id, column: 4);
        var (hits, position) = (0, hero.Transform.Position);
        // CountHits resets this counter, so one subscription serves all measurements.
        hero.CombatEvents.Subscribe(CharacterEventType.OnDealHitSkill, (_, _) => hits++);
        // At a rate of 60 / 144, a step advances the game by about 0.42 of a normal frame. Both
        // runs must give the same number of hits.
        foreach (var skill in hero.PlayerActionController.Skills)
            Assert.Equal((skill.Slot, CountHits(skill, 1)), (skill.Slot, CountHits(skill, 60 / 144f)));

        int CountHits(ActiveSkill skill, float rate)
        {
            // Both runs start from the same seed, so random directions don't cause a difference
            // between them.
            RandNumber.ResetRandom(1);
            hero.SetFacingLeft(false);
            var enemy = SpawnEnemy(position + new Vector3(1.6f, 0, 0));
            hits = 0;
            // Stays in force until the release with the same key below. Otherwise it would slow
            // down the next measurement.
            World.Time.Scale.Request("rate", rate);
            // Repeated, because some bombs fly in random directions.
            for (var use = 0; use < 3; use++)
            {
                hero.Transform.Teleport(position);
                hero.PlayerActionController.EndCooldowns();
                hero.PlayerActionController.UseSkill(skill.Slot);
                _world.StepUntil(() => !hero.State.IsUsingSkill);
                // Waits for the same game time at both rates: 100 steps at rate 1 and 240 steps at
                // 60 / 144.
                _world.Step((int)(100 / rate));
            }
            World.Time.Scale.Release("rate");
            // A remaining enemy would be hit in the next measurement too and raise its count.
            enemy.Object.DestroyNow();
            // Two runs without any hit would compare as equal, so that case has to fail here.
            Assert.True(hits > 0, $"{skill.Slot} hits nobody");
            return hits;
        }
    }

    /// <summary>
    /// Measured at several distances. At the best one, the damage has to match the skill's description. Most of it also has
    /// to reach an enemy that the skill itself throws. The skill also has to hit an enemy who stands in the hero, and from
    /// the air.
    /// </summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void SkillDamageMatchesDescription(int id)
    {
        var hero = CreateHero(id, column: RoomColumns / 2);
        // The damage handler adds to totalDamage, and MeasureDamage resets and reads it.
        var (position, totalDamage) = (hero.Transform.Position, 0f);
        hero.Statuses.Request("test", UnitStatus.HitImmune);
        // Damage from other sources counts as 0, so it can't make up for a skill that does too
        // little.
        hero.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll,
            (_, damage) => totalDamage += damage!.SourceHit.Source == DamageSource.Skill ? damage.Total : 0);
        // High damage makes the rounding to whole points negligible.
        foreach (var stat in (BaseStat[])[hero.Stats.PhysicalDamage, hero.Stats.MagicDamage]) stat.SetBaseValue(stat.Value * 100);
        foreach (var skill in hero.PlayerActionController.Skills)
        {
            // Level 1 matches the skill level that CreateHero sets by default.
            var damageRow = skill.Skill.GetDescriptionRows(1)[0];
            // Removes the color tags and reads the number as a percentage. With 250 in the row and
            // 1000 physical damage, the skill promises 2500. If the row's title is the magic one,
            // magic damage is added before multiplying, so another 500 makes it 3750.
            var describedDamage = float.Parse(damageRow.GetDetailParams("").First().Replace("<color=>", "").Replace("</color>", ""), CultureInfo.InvariantCulture) / 100
                * (hero.Stats.PhysicalDamage.Value + (damageRow.Title == "skill_damage_magic".Localize() ? hero.Stats.MagicDamage.Value : 0));
            // ToList keeps the results. Without it, Max and the message would each fight all the
            // battles again.
            var fractions = new[] { 0.8f, 1.6f, 3 }.Select(distance => MeasureDamage(skill, distance) / describedDamage).ToList();
            // The other distances may give less, even nothing, but none may exceed 110%.
            Assert.True(fractions.Max() is > 0.9f and < 1.1f,
                $"{skill.Slot} does {string.Join(", ", fractions.Select(fraction => $"{fraction:0%}"))} of what it promises");
            Assert.True(MeasureDamage(skill, 2.2f, isThrown: true) > 0.75f * describedDamage, $"{skill.Slot} misses an enemy whom it has thrown");
            Assert.True(MeasureDamage(skill, 0.2f) > 0, $"{skill.Slot} misses an enemy who stands in the hero");
            // Skills that can't be used in the air pass without being measured.
            Assert.True(!skill.CanUseInAir || MeasureDamage(skill, 3, isInAir: true) > 0, $"{skill.Slot} hits nobody from the air");
        }

        // Returns the average damage of one use over three rounds. The rounds use the seeds 0, 1
        // and 2, so random flight paths vary within a measurement but repeat between runs.
        float MeasureDamage(ActiveSkill skill, float distance, bool isInAir = false, bool isThrown = false)
        {
            const int rounds = 3;
            totalDamage = 0;
            for (var round = 0; round < rounds; round++)
            {
                RandNumber.ResetRandom(round);
                hero.Transform.Teleport(position);
                hero.SetFacingLeft(false);
                var enemyPosition = position + new Vector3(distance, 0, 0);
                // The local SpawnEnemy makes its enemy immovable, so an enemy that is to be thrown
                // has to come from HeroBattle.
                var enemy = isThrown ? HeroBattle.SpawnEnemy(hero, "walker", enemyPosition) : SpawnEnemy(enemyPosition);
                // The hero's damage was raised a hundredfold, so the enemy needs enough health to
                // survive all hits. Without defenses, the damage can be compared with the
                // description directly.
                enemy.Stats.ReplaceMaxHealth(1e9f);
                enemy.Stats.StatCollection.InitStat(StatType.PhysicalDefense, 0);
                enemy.Stats.StatCollection.InitStat(StatType.MagicResistance, 0);
                hero.PlayerActionController.EndCooldowns();
                // The skill is used right after the jump key was held for 12 frames, while he is
                // still in the air.
                if (isInAir) _world.Press(Key.Space, 12);
                hero.PlayerActionController.UseSkill(skill.Slot);
                _world.StepUntil(() => !hero.State.IsUsingSkill);
                // Late hits still have to land before the enemy is destroyed.
                _world.Step(180);
                enemy.Object.DestroyNow();
            }
            return totalDamage / rounds;
        }
    }

    /// <summary>Heroes are invulnerable during skills. Even with the shortest cooldowns, they have to be vulnerable part of the time.</summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void SkillsDoNotKeepHeroInvulnerable(int id)
    {
        const int frames = 2400;
        var (hero, invulnerableFrames) = (CreateHero(id, column: RoomColumns / 2, skillLevel: 60), 0);
        hero.ModifierRouter.ApplyModifier(new ModifierStat(StatType.CoolDown, CalculationType.Raw, 1));
        SpawnEnemy(hero.Transform.Position + new Vector3(1.6f, 0, 0));
        for (var i = 0; i < frames; i++)
        {
            // Tries the slots from the fourth to the first in every frame and ignores refusals, so
            // a skill starts as soon as it is available and higher slots go first.
            foreach (var slot in (SkillSlot[])[SkillSlot.Skill4, SkillSlot.Skill3, SkillSlot.Skill2, SkillSlot.Skill1])
                hero.PlayerActionController.UseSkill(slot);
            _world.Step();
            if (!hero.CanLoseHealth) invulnerableFrames++;
        }
        // That is 720 to 2040 of the 2400 frames. The lower bound also catches skills that don't
        // start at all.
        Assert.InRange((float)invulnerableFrames / frames, 0.3f, 0.85f);
    }

    /// <summary>A bullet that touches two enemies in the same step hits one of them, and returns to the pool only once.</summary>
    [Fact]
    public void BulletHitsOnlyOneOfTwoOverlappingEnemies()
    {
        var hero = CreateHero(1, column: 4);
        var position = hero.Transform.Position + new Vector3(4, 0, 0);
        EnemyController[] enemies = [SpawnEnemy(position), SpawnEnemy(position)];
        var template = World.Assets.Template("heroes_costumes/costume_1/NormalBullet")!;
        // Starts one unit above the hero's position and aims one unit above the enemies, so it
        // flies horizontally.
        var bullet = SmartPool.Instance.Spawn<Bullet>(template, hero.Transform.Position + Vector3.UnitY, Quaternion.Identity);
        bullet.SetOwner(hero);
        bullet.SetDamage(hero.PlayerActionController.Attack);
        bullet.Fly(new Vector2(position.X, position.Y + 1));
        _world.Step(40);
        Assert.Single(enemies, static enemy => enemy.Stats.Health.Fraction < 1);
        // If the bullet had been returned twice, the pool could hand out the same object for two
        // spawns in a row.
        Assert.NotSame(SmartPool.Instance.Spawn(template, position, Quaternion.Identity), SmartPool.Instance.Spawn(template, position, Quaternion.Identity));
    }

    /// <summary>The guard blocks the charge itself. The attacks that follow it break the guard, unless the charge has already stunned the enemy.</summary>
    [Theory]
    [InlineData(0, SkillSlot.Skill2, "armoredsoul")]
    [InlineData(1, SkillSlot.Skill1, "armoredsoul")]
    [InlineData(3, SkillSlot.Skill2, "sword")]
    [InlineData(5, SkillSlot.Skill3, "armoredsoul")]
    public void ChargeStopsAtGuardingEnemy(int id, SkillSlot slot, string kind)
    {
        var hero = CreateHero(id, column: 4);
        var enemy = SpawnEnemy(hero.Transform.Position + new Vector3(4, 0, 0), kind);
        // Withdraws the immunities that SpawnEnemy requested under this key, so the charge can
        // stun and move the enemy.
        enemy.Statuses.Release("test");
        enemy.SetFacingLeft(true);
        hero.PlayerActionController.UseSkill(slot);
        _world.StepUntil(() => !hero.State.IsUsingSkill);
        // Lost health shows that something got past the guard. The position check below shows that
        // the hero didn't pass through the enemy.
        Assert.True(enemy.Stats.Health.Fraction < 1);
        Assert.True(hero.Position2D.X < enemy.Position2D.X);
    }

    /// <summary>Spawns an immobile enemy with a lot of health.</summary>
    private static EnemyController SpawnEnemy(Vector3 position, string kind = "walker")
    {
        var enemy = World.Assets.Template("enemy/" + kind)!.Create(position, Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetAppearing(false);
        enemy.Stats.ReplaceMaxHealth(1e7f);
        // The key "test" is part of the contract: ChargeStopsAtGuardingEnemy releases the request
        // by that name.
        enemy.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Immovable);
        return enemy;
    }

    private static IEnumerable<MeleeController> FindMeleeHitboxes(PlayerController hero)
    {
        var hitboxes = new List<MeleeController>();
        // Includes inactive children, so the list is complete whatever state the skill left them
        // in. The caller checks IsActive itself.
        hero.Object.GetAllInChildren(hitboxes, includeInactive: true);
        return hitboxes;
    }

    /// <summary>
    /// Runs while the skill may still be active. "death" and "switch" step the world themselves and
    /// return after he is back, while "hit" returns at once and leaves the recovery to the caller's
    /// wait loop.
    /// </summary>
    private void InterruptSkill(PlayerController hero, string interruption)
    {
        switch (interruption)
        {
            case "hit":
                hero.HitReaction.Throw(new Vector2(0.2f, 0.25f), pushesLeft: true);
                break;
            case "death":
                hero.State.IsDead = true;
                hero.OnDead(-Vector3.UnitX);
                _world.Step(90);
                hero.Revive();
                _world.Step(200);
                break;
            case "switch":
                hero.EndControl();
                _world.Step(10);
                // He is switched off only after control has ended and ten frames have passed.
                // After being switched on again he has to enter battle anew, as in CreateHero.
                hero.Object.ActiveSelf = false;
                _world.Step(30);
                hero.Object.ActiveSelf = true;
                hero.EnterBattle();
                _world.Step(60);
                break;
        }
    }

    /// <summary>Creates a hero in a room with walls that are too high to jump over.</summary>
    private PlayerController CreateHero(int id, int column, int skillLevel = 1)
    {
        World.Assets.Template("effects/battle")!.Create();
        var walls = string.Concat(Enumerable.Repeat("#" + new string('.', RoomColumns) + "#\n", 12));
        var hero = HeroBattle.Start(walls + new string('#', RoomColumns + 2), column: column).Hero;
        var playerHero = new PlayerHero(id) { Level = 60 };
        // Has to come before the loop below, which sets the level only for skills that are already
        // in LevelsBySkill.
        playerHero.LearnUnlockedSkills(SkillConfig.Instance);
        foreach (var skill in playerHero.LevelsBySkill.Keys) playerHero.LevelsBySkill[skill] = skillLevel;
        // Level and skills are set before the hero is loaded, and his stats are recalculated from
        // them before the battle starts.
        hero.LoadHero(playerHero);
        hero.RecalculateStats();
        hero.EnterBattle();
        // Callers use skills right away, so he is returned only once he is controlled.
        _world.StepUntil(() => hero.State.IsControlled);
        return hero;
    }
}
