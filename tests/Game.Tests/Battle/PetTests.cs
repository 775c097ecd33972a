/*
 * Lets pets of different kinds act beside a hero and checks the outcome after a number of steps.
 * Most tests call StartBattle, which shows the pet, and SpawnEnemy for a target that survives each
 * attack. Tests that need a pit, slope or shaft build their own map and add the pet themselves.
 * Many step counts are limits between which something has to happen, so changes to cooldowns or
 * skill durations can require new ones.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Pets in battle: their skills and bonuses, and how they follow the hero.</summary>
public sealed class PetTests : IDisposable
{
    private readonly GameWorld _world = new();
    private PlayerController _hero = null!;

    public PetTests() => World.Assets.Template("effects/battle")!.Create();

    /// <summary>
    /// Can be used only after the hero has shown his pet. It is read from the hero each time, so it
    /// would reveal a replaced controller.
    /// </summary>
    private PetController Pet => _hero.PetController!;

    /// <summary>
    /// Positive if the pet is to the left of the hero, whichever way he faces. With the hero at 10
    /// and the pet at 30 it is -20.
    /// </summary>
    private float DistanceBehindHero => _hero.Position2D.X - Pet.Unit.Position2D.X;

    /// <summary>
    /// Runs after each test, so a test also fails if the game has logged a problem meanwhile.
    /// </summary>
    public void Dispose()
    {
        Assert.Empty(_world.LoggedProblems);
        _world.Dispose();
    }

    /// <summary>Hits by pets don't count towards the hero's combo.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(10)]
    [InlineData(11)]
    public void PetDamagesEnemyNearHero(int kind)
    {
        // Kinds 3 and 7 aren't among the cases. Other tests expect a buff from the one and healing
        // from the other.
        StartBattle(kind);
        var enemy = SpawnEnemy(2.5f);
        _world.Step(270);
        // The pet must not attack during the first 270 steps, but it has to do so within the next
        // 240.
        Assert.Equal(1, enemy.Stats.Health.Fraction);
        _world.Step(240);
        Assert.True(enemy.Stats.Health.Fraction < 1);
        Assert.Equal(0, _hero.ComboCounter.HitCount);
        // The enemy is passive, so the hero must still have full health.
        Assert.Equal(1, _hero.Stats.Health.Fraction);
    }

    /// <summary>A wall behind the bat must not stop its cry.</summary>
    [Fact]
    public void CryOfBatPassesThroughEnemies()
    {
        StartBattle(2);
        // The wall covers 1 to 1.5 units to the left of the hero and reaches 6 units up from his
        // feet, so it stands on the side where the pet follows.
        Template.FromText("""<object layer="Ground" tag="ground"><BoxCollider size="0.5 6" offset="-1.25 3" /></object>""").Create(
            _hero.Transform.Position, Quaternion.Identity);
        var (near, far) = (SpawnEnemy(2.5f), SpawnEnemy(3.5f));
        _world.StepUntil(() => near.Stats.Health.Fraction < 1);
        // The enemies are one unit apart. The cry needs some steps to get from the near one to the
        // far one, but 30 are too few to wait for another cooldown.
        _world.Step(30);
        Assert.True(far.Stats.Health.Fraction < 1);
    }

    /// <summary>The enemy flies too high, or stands on a platform. Pets must not run back and forth below it, or fire in vain.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(0, false)]
    [InlineData(8, true)]
    [InlineData(10, true)]
    [InlineData(10, false)]
    public void PetStaysWithHeroIfEnemyIsOutOfReach(int kind, bool flies)
    {
        StartBattle(kind);
        var enemy = SpawnEnemy(2);
        // High enough to be out of reach, although the enemy is only 2 units away horizontally. A
        // flying one stays up by itself, the other one needs the platform.
        enemy.SetPosition(enemy.Transform.Position + new Vector3(0, 2.2f, 0));
        (enemy.IsFlyingCharacter, enemy.MovesItself) = (flies, !flies);
        if (!flies)
            Template.FromText("""<object layer="Platform"><BoxCollider size="2 0.2" offset="0 -0.2" /></object>""").Create(
                enemy.Transform.Position, Quaternion.Identity);
        // As long as the 270 + 240 steps in which PetDamagesEnemyNearHero expects an attack by the
        // same kinds.
        _world.Step(510);
        // Makes sure that the enemy has stayed up. If it had fallen, the pet would be right to
        // attack.
        Assert.InRange(enemy.Position2D.Y - _hero.Position2D.Y, 2, 2.4f);
        Assert.Equal(PetMovementState.Idle, Pet.MovementState);
        Assert.InRange(DistanceBehindHero, 1, 2);
    }

    /// <summary>The spirit's animation must not stop when the target is so close that the pet doesn't have to move.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(11)]
    public void SpiritKeepsMovingBetweenBites(int kind)
    {
        StartBattle(kind);
        SpawnEnemy(2.5f);
        var frozenFrames = 0;
        for (var frame = 0; frame < 12 * 60; frame++)
        {
            _world.Step();
            // An animation is frozen if it doesn't loop and its time has passed its length, so the
            // last pose remains visible.
            if (Pet.Unit.SkeletonAnimation.CurrentEntry(UnitAnimator.MainTrack) is { Loops: false } current
                && current.Time > current.LengthSeconds) frozenFrames++;
        }
        // A few frames between two animations are tolerated, out of 720.
        Assert.InRange(frozenFrames, 0, 10);
    }

    /// <summary>In duels, heroes can leave the field alive.</summary>
    [Fact]
    public void SpiritSwitchesToRemainingOpponent()
    {
        StartBattle(0);
        var (first, second) = (SpawnOpponent(2.5f), SpawnOpponent(7));
        _world.StepUntil(() => first.Stats.Health.Fraction < 1);
        // The first opponent is inactive but not dead, so the pet can't rely on death to give up
        // its target.
        first.Object.ActiveSelf = false;
        var before = second.Stats.Health.Fraction;
        _world.Step(150);
        Assert.True(second.Stats.Health.Fraction < before);

        PlayerController SpawnOpponent(float distance)
        {
            var opponent = HeroBattle.SpawnHero(_hero.Transform.Position + new Vector3(distance, 0, 0));
            opponent.IsBot = true;
            // With this much health the first opponent is still alive when he leaves.
            opponent.Stats.ReplaceMaxHealth(1e6f);
            return opponent;
        }
    }

    /// <summary>The cooldown starts when the fox transforms, not when it changes back.</summary>
    [Fact]
    public void FoxTurnsIntoSpiritAtRegularIntervals()
    {
        StartBattle(0);
        var transformationFrames = new List<int>();
        // Ends after two transformations or 3600 frames. If there were fewer than two, reading the
        // list below would throw, and the test would fail instead of running on.
        for (var (frame, previous) = (0, ""); transformationFrames.Count < 2 && frame < 60 * 60; frame++)
        {
            _world.Step();
            var current = Pet.Unit.Animator.Names.IdleAnim;
            // Only the change into the spirit counts, not the one back. The first frame has no
            // predecessor and is skipped.
            if (previous != "" && current != previous && current == "leap_loop") transformationFrames.Add(frame);
            previous = current;
        }
        // Measured from start to start, so the time spent as a spirit is included in the 960 to
        // 1200 frames.
        Assert.InRange(transformationFrames[1] - transformationFrames[0], 16 * 60, 20 * 60);
    }

    [Fact]
    public void StagIncreasesPhysicalAndMagicalDamage()
    {
        StartBattle(3);
        // A known base makes the bonus of a fifth visible as 120.
        _hero.Stats.MagicDamage.SetBaseValue(100);
        var before = _hero.Stats.PhysicalDamage.Value;
        _world.Step(420);
        // A hero who has fallen into a hole keeps the buff.
        _hero.Appear();
        Assert.Equal(before * 1.2f, _hero.Stats.PhysicalDamage.Value, 0.01f);
        Assert.Equal(120, _hero.Stats.MagicDamage.Value, 0.01f);
        Assert.True(HasBuffVisual());
        _world.Step(9 * 60);
        // After another 540 steps the buff is over, and both values must be exactly the old ones,
        // without a remainder.
        Assert.Equal((before, 100), (_hero.Stats.PhysicalDamage.Value, _hero.Stats.MagicDamage.Value));
    }

    [Fact]
    public void UnicornHealsHero()
    {
        StartBattle(7);
        // Healing would be lost at full health, so half of it is taken away first.
        _hero.Stats.Health.SetFraction(0.5f);
        var before = _hero.Stats.Health.Value;
        _world.Step(840);
        // In 840 steps the hero gets 4 * 1.2 = 4.8 times the pet's physical damage. A pet with 10
        // damage would heal 48.
        Assert.Equal(4 * 1.2f * Pet.Stats.StatCollection.GetValue(StatType.PhysicalDamage), _hero.Stats.Health.Value - before, 0.5f);
    }

    [Fact]
    public void HeroBonusCanDependOnPetStat()
    {
        StartBattle(0);
        var before = _hero.Stats.PhysicalDamage.Value;
        // The hero gets 1 damage for every 2 of the pet's, so a pet with 30 damage adds 15.
        _hero.EffectManager.AddEffect(
            Effects.Parse("effect_type StatFromOtherStat is_pet 1 other_stat_id PhysicalDamage other_value 2 stat_id PhysicalDamage value 1"),
            Guid.NewGuid());
        Assert.Equal(Pet.Stats.StatCollection.GetValue(StatType.PhysicalDamage) / 2, _hero.Stats.PhysicalDamage.Value - before, 0.01f);
    }

    /// <summary>Healing that depends on the pet's stats has no effect if another unit causes it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PetHealingDependsOnPetStats(bool isFromPet)
    {
        StartBattle(0);
        _hero.Stats.Health.SetFraction(0.5f);
        var before = _hero.Stats.Health.Value;
        // Only one tick fits into the duration of 1.5 with a tick time of 1. It heals the pet's
        // physical damage times 1.
        var heal = new EffectData { Values =
        {
            [ModifierParam.EffectType] = (int)EffectId.Healing, [ModifierParam.IsPet] = 1, [ModifierParam.Duration] = 1.5f, [ModifierParam.TickTime] = 1,
            [ModifierParam.StatId] = (int)StatType.PhysicalDamage, [ModifierParam.Calculation] = (int)CalculationType.PercentMultiplier,
                [ModifierParam.Value] = 1,
        } };
        // The attacker stands for the source of the effect. With the hero as the source there is
        // no pet to take the stat from, and health stays the same.
        _hero.EffectManager.AddEffect(heal, new AttackerDamage { Attacker = isFromPet ? Pet.Unit : _hero });
        _world.Step(100);
        Assert.Equal(before + (isFromPet ? Pet.Stats.StatCollection.GetValue(StatType.PhysicalDamage) : 0), _hero.Stats.Health.Value, 0.01f);
    }

    /// <summary>If the pet falls too far behind, it is teleported to the hero.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void PetFollowsHero(int kind)
    {
        StartBattle(kind);
        // The pet starts to follow at a distance between 4.4 and 4.6.
        PlaceHero(4.4f);
        _world.Step(3);
        Assert.Equal(PetMovementState.Idle, Pet.MovementState);
        PlaceHero(4.6f);
        _world.Step(3);
        Assert.Equal(PetMovementState.Moving, Pet.MovementState);
        _world.Step(60);
        Assert.Equal(PetMovementState.Idle, Pet.MovementState);
        Assert.InRange(DistanceBehindHero, 0, 2);
        PlaceHero(30.5f);
        // Two steps are far too few to run 30 units, so the pet must have been teleported.
        _world.Step(2);
        Assert.InRange(DistanceBehindHero, 0, 2);
        PlaceHero(-20);
        _world.Step(3);
        // At a distance of 20 it isn't teleported yet but has only begun to run, less than one
        // unit in three steps.
        Assert.InRange(DistanceBehindHero, -20, -19);

        // Places the hero relative to where the pet is now, so that earlier moves don't add up. A
        // negative distance puts him to the left of it.
        void PlaceHero(float distance) => _hero.SetPosition(new Vector3(Pet.Unit.Position2D.X + distance, _hero.Position2D.Y, 0));
    }

    /// <summary>A pet that can't pass a wall waits there for some seconds, then it is teleported.</summary>
    [Fact]
    public void BlockedPetIsTeleportedToHero()
    {
        StartBattle(0);
        // The pet first completes a skill, so that it is following the hero when the wall appears.
        _world.StepUntil(() => Pet.Behaviour == PetBehaviour.CastSkill);
        _world.StepUntil(() => Pet.Behaviour == PetBehaviour.FollowHero);
        var pet = Pet.Unit;
        Template.FromText("""<object layer="Ground" tag="ground"><BoxCollider size="0.5 20" offset="0 10" /></object>""")
            .Create(pet.Transform.Position + new Vector3(3, 0, 0), Quaternion.Identity);
        // 12 units are below the distance of 20 at which PetFollowsHero still sees the pet run, so
        // only the wall can cause the teleport.
        _hero.SetPosition(pet.Transform.Position + new Vector3(12, 0, 0));
        _world.Step(280);
        // The wall is 3 units from the pet's old position, which leaves it about 9 units behind
        // the hero. The teleport has to come between steps 280 and 310.
        Assert.True(DistanceBehindHero > 7);
        _world.Step(30);
        Assert.InRange(DistanceBehindHero, 0, 2);
    }

    /// <summary>Pets spawn behind the hero, where there may be a pit or a slope.</summary>
    [Theory]
    [InlineData("#####...########")]
    [InlineData("#######\\.......\n################")]
    public void PetSpawnsOnGround(string map)
    {
        // The hero stands right next to the pit, or next to the slope, so the pet's usual place
        // behind him isn't level ground.
        _hero = HeroBattle.Start(map, column: 8).Hero;
        _hero.PlayerHero.Pets.Add(new Pet { PetId = 3, Level = 1 });
        _world.StepUntil(() => _hero.State.IsControlled);
        _hero.ShowPet();
        Assert.True(Pet.Unit.Animator.IsIdlePlaying);
        _world.Step(30);
        // Standing on the ground isn't enough: a pet placed inside the slope would overlap it.
        Assert.Equal((true, false), (Pet.Unit.State.IsGrounded, Pet.Unit.Movement.OverlapsGround));
    }

    [Fact]
    public void PetInPitIsTeleportedToHero()
    {
        StartBattle(0);
        // Just below the limit for falling, so the next steps have to notice it.
        Pet.Unit.Teleport(_hero.Position2D with { Y = Holes.FallLimitY - 0.1f });
        _world.Step(2);
        Assert.InRange(Pet.Unit.Position2D.Y, 0, 3);
    }

    /// <summary>An enemy near the hero must not keep the pet waiting below.</summary>
    [Fact]
    public void PetInShaftIsTeleportedToHero()
    {
        // The left half is open down to the lowest row, while the right half is filled four rows
        // higher. Hero and pet start at the bottom, and the hero is then lifted onto the right
        // half.
        _hero = HeroBattle.Start(string.Join('\n', [.. Enumerable.Repeat("........########", 4), "################"]), column: 7).Hero;
        _hero.PlayerHero.Pets.Add(new Pet { PetId = 0, Level = 1 });
        _world.StepUntil(() => _hero.State.IsControlled);
        _hero.ShowPet();
        _hero.SetPosition(new Vector3(9 * HeroBattle.CellSize, 5.1f * HeroBattle.CellSize, 0));
        SpawnEnemy(1);
        _world.Step(18 * 60);
        // The upper ground ends at 5 cells: one for the lowest row and four above it. A pet that
        // still waits below would be at about 1.
        Assert.InRange(Pet.Unit.Position2D.Y, 4.9f * HeroBattle.CellSize, 7 * HeroBattle.CellSize);
    }

    /// <summary>A hero who is revived in the air falls and leaves the pet high above.</summary>
    [Fact]
    public void FlyingPetDescendsToHero()
    {
        StartBattle(1);
        // The pet is moved up instead of letting the hero fall, which leads to the same difference
        // in height.
        Pet.Unit.Teleport(_hero.Position2D + new Vector2(1, 9));
        _world.Step(120);
        Assert.InRange(Pet.Unit.Position2D.Y - _hero.Position2D.Y, 0, 6);
    }

    /// <summary>The pet completes a bite before it disappears, but not a stampede.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(5, false)]
    public void PetDisappearsWithHero(int kind, bool completesSkill)
    {
        StartBattle(kind);
        SpawnEnemy(2.5f);
        _world.StepUntil(() => Pet.Behaviour == PetBehaviour.CastSkill);
        _hero.DismissPet();
        _world.Step(5);
        // After 5 steps only the pet that is biting may still be there. The other one must have
        // broken off its skill.
        Assert.Equal(completesSkill, Pet.Object.IsActive);
        _world.Step(70);
        Assert.False(Pet.Object.IsActive);
        var pet = Pet;
        _hero.ShowPet();
        _hero.ActivatePet();
        _world.Step(5);
        // The hero keeps his pet controller when the pet disappears and uses it again.
        Assert.Same(pet, Pet);
        Assert.Equal((true, PetBehaviour.FollowHero), (pet.Object.IsActive, pet.Behaviour));
    }

    /// <summary>The cooldown begins when the bite ends, so the pet could repeat an interrupted one at once.</summary>
    [Fact]
    public void PetCompletesBiteIfHeroReturnsMeanwhile()
    {
        StartBattle(1);
        SpawnEnemy(2.5f);
        _world.StepUntil(() => Pet.Behaviour == PetBehaviour.CastSkill);
        var bite = Pet.Unit.SkeletonAnimation.CurrentEntry(UnitAnimator.MainTrack);
        _hero.DismissPet();
        _world.Step(5);
        _hero.ShowPet();
        _world.Step(5);
        // It must be the same animation entry, not a new one of the same name, so the bite has
        // neither been stopped nor restarted.
        Assert.Same(bite, Pet.Unit.SkeletonAnimation.CurrentEntry(UnitAnimator.MainTrack));
        _world.Step(70);
        Assert.Equal(PetBehaviour.FollowHero, Pet.Behaviour);
    }

    /// <summary>Buffs, shields and the spirit form all end when the pet disappears.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(5)]
    public void PetEffectsEndWhenPetDisappears(int kind)
    {
        StartBattle(kind);
        // The spirit form has other animation names, so this one tells later whether the pet has
        // its own form again.
        var runAnimation = Pet.Unit.Animator.Names.RunAnim;
        _world.Step(420);
        // By now kinds 3 and 5 have put an effect on the hero, recognised by the pet's id as its
        // source. Kind 0 only changes its own form.
        Assert.Equal(kind != 0, _hero.EffectManager.Effects.Any(effect => effect.SourceId == Pet.Unit.UnitGuid));
        Assert.Equal(kind == 3, HasBuffVisual());
        _hero.DismissPet();
        _world.Step(90);
        Assert.Empty(_hero.EffectManager.Effects);
        Assert.False(HasBuffVisual());
        // PetDisappearsWithHero makes these two calls in the opposite order. Both orders have to
        // bring the pet back.
        _hero.ActivatePet();
        _hero.ShowPet();
        _world.Step(5);
        Assert.Equal((runAnimation, PetBehaviour.FollowHero), (Pet.Unit.Animator.Names.RunAnim, Pet.Behaviour));
    }

    /// <summary>
    /// Searches the hero and his children, because the visual is attached to him. It is recognised
    /// by the start of its object's name.
    /// </summary>
    private bool HasBuffVisual()
    {
        var effects = new List<VisualEffect>();
        _hero.Object.GetAllInChildren(effects);
        return effects.Exists(effect => effect.Object.Name.StartsWith("grace"));
    }

    /// <summary>The pet itself returns with the hero's revival.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    public void PetEffectsEndWithHerosDeath(int kind)
    {
        StartBattle(kind);
        var initialDamage = _hero.Stats.PhysicalDamage.Value;
        _world.Step(420);
        Assert.NotEmpty(_hero.EffectManager.Effects);
        _hero.OnDead(default);
        _world.Step(90);
        Assert.Empty(_hero.EffectManager.Effects);
        _hero.Revive();
        _world.Step(5);
        // The pet is back for only a few steps, so an effect from it would be a remainder of the
        // one before the death.
        Assert.DoesNotContain(_hero.EffectManager.Effects, effect => effect.SourceId == Pet.Unit.UnitGuid);
        Assert.Equal((initialDamage, PetBehaviour.FollowHero), (_hero.Stats.PhysicalDamage.Value, Pet.Behaviour));
    }

    /// <summary>Every five levels unlock one innate bonus. It strengthens the pet, not the hero.</summary>
    [Fact]
    public void InnatePetBonusesUnlockWithLevel()
    {
        var innateBonus = new RolledBonus { Id = 1, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = 50 } }] };
        var hero = new PlayerHero(0);
        // Dividing by the damage without bonuses at the same level removes the growth by level, so
        // only the bonuses remain in the factor.
        var damageFactors = new[] { 4, 5, 9, 10 }.Select(level => GetDamage(level) / GetDamage(level, withoutBonuses: true)).ToArray();
        Assert.Equal(1, damageFactors[0]);
        // Level 4 has no bonus and a factor of 1, levels 5 and 9 share the first one, and level 10
        // adds the second.
        Assert.Equal(damageFactors[1], damageFactors[2], 0.0001f);
        Assert.True(damageFactors[1] > 1 && damageFactors[3] > damageFactors[2]);

        float GetDamage(int level, bool withoutBonuses = false) =>
            new PetBattleStats(new Pet { PetId = 0, Level = level, Bonuses = withoutBonuses ? [] : [innateBonus, innateBonus] },
                hero).StatCollection.GetValue(StatType.PhysicalDamage);
    }

    [Fact]
    public void PetAllocatesNoMemory()
    {
        StartBattle(1);
        // What is created at the start of the battle mustn't count, so the measurement begins
        // later. No enemy is there, so it covers a pet that stays with its hero.
        _world.Step(120);
        // Rasterising the pet's images allocates some memory once.
        _world.StepUntil(() => World.Assets.Atlas.IsComplete);
        Assert.Equal(0, Garbage.Measure(() => _world.Step(60)));
    }

    /// <summary>
    /// The ground is long enough on both sides for tests that move the hero by 20 or 30 units. The
    /// pet has to be added before ShowPet, which comes only when the hero can be controlled.
    /// </summary>
    private void StartBattle(int kind)
    {
        _hero = HeroBattle.Start(new string('#', 80), column: 30).Hero;
        _hero.PlayerHero.Pets.Add(new Pet { PetId = kind, Level = 1 });
        _world.StepUntil(() => _hero.State.IsControlled);
        _hero.ShowPet();
    }

    /// <summary>Spawns a passive enemy with a lot of health.</summary>
    private EnemyController SpawnEnemy(float distance)
    {
        var enemy = World.Assets.Template("enemy/walker")!
            .Create(_hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetAppearing(false);
        // No pet can kill it in a test, so its health fraction only sinks a little below 1.
        enemy.Stats.ReplaceMaxHealth(1e6f);
        return enemy;
    }
}
