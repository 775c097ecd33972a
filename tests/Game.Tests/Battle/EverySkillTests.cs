using System.Globalization;
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Every active skill of every hero.</summary>
public sealed class EverySkillTests : IDisposable
{
    private const int Width = 40;

    private static readonly string[] Ends = ["nothing", "hit", "death", "switch", "wall"];

    private readonly GameWorld _world = new();

    public static IEnumerable<object[]> Cuts => Enumerable.Range(0, PlayerHeroes.PlayableCount).SelectMany(_ => Ends, (id, end) => new object[] { id, end });

    public void Dispose() => _world.Dispose();

    /// <summary>No hitbox, force, status or slow motion remains active, and the hero doesn't leave the map.</summary>
    [Theory, MemberData(nameof(Cuts))]
    public void NothingIsLeftOfASkill(int id, string cut)
    {
        var hero = Enter(id, column: cut == "wall" ? Width - 1 : Width / 2);
        foreach (var skill in hero.PlayerActionController.SkillActives)
            foreach (var frames in cut == "nothing" ? (int[])[0] : [3, 30, 75])
            {
                hero.PlayerActionController.ResetAllCooldown();
                hero.SetPlayerFlip(false);
                Assert.True(hero.PlayerActionController.UseSkill(skill.SlotActive), $"{skill.SlotActive} can't be used");
                _world.Step(frames);
                Cut(hero, cut);
                var what = $"{skill.SlotActive} after {frames} frames";
                for (var left = 600; hero.HitReaction.IsDown || hero.State is not { IsSkill: false, IsGrounded: true, IsControlled: true }; left--)
                {
                    Assert.True(
                        left > 0,
                        $"{what}: he is stuck in {hero.SkeletonAnimation.CurrentAnimation(0)}{hero.SkeletonAnimation.CurrentAnimation(1)}{hero.SkeletonAnimation.CurrentAnimation(2)}");
                    _world.Step();
                }
                _world.Step(60);
                var x = hero.Transform.Position.X;
                Assert.True(x is > HeroBattle.Cell and < (Width + 1) * HeroBattle.Cell, $"{what}: he is at {x}");
                Assert.Equal((what, "idle", 1f, 1f),
                    (what, hero.SkeletonAnimation.CurrentAnimation(SpineController.MainTrack), hero.SkeletonAnimation.TimeScale, World.Time.Scale.Value));
                Assert.Equal((what, 0f, Vector3.Zero), (what, hero.Movement.MoveVelocity.X, hero.LinksHelper.AnimationContainer.Transform.LocalEuler));
                Assert.False(hero.Movement.HaveForce(ForceType.X) || hero.Movement.HaveForce(ForceType.Y), $"{what}: something pushes him");
                Assert.False(Blades(hero).Any(static blade => blade.Object.IsActive), $"{what}: his blade hurts");
                foreach (var hold in Enum.GetValues<UnitStatus>()) Assert.False(hero.Statuses.Has(hold), $"{what}: he is {hold}");
                Assert.Equal((what, -1, true), (what, hero.SkillIndexUsed, hero.CanHurt));
            }
        Assert.Empty(_world.Complaints);
    }

    /// <summary>Slow motion stands in for a display with 144 frames per second.</summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void SkillsHitAsOftenWhenTimeIsSlow(int id)
    {
        var hero = Enter(id, column: 4);
        var (hits, place) = (0, hero.Transform.Position);
        hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealHitSkill, (_, _) => hits++);
        foreach (var skill in hero.PlayerActionController.SkillActives)
            Assert.Equal((skill.SlotActive, CountHits(skill, 1)), (skill.SlotActive, CountHits(skill, 60 / 144f)));

        int CountHits(BaseSkillActive skill, float rate)
        {
            RandNumber.ResetRandom(1);
            hero.SetPlayerFlip(false);
            var enemy = Meet(place + new Vector3(1.6f, 0, 0));
            hits = 0;
            World.Time.Scale.Request("rate", rate);
            // Repeated, because some bombs fly in random directions.
            for (var use = 0; use < 3; use++)
            {
                hero.Transform.Teleport(place);
                hero.PlayerActionController.ResetAllCooldown();
                hero.PlayerActionController.UseSkill(skill.SlotActive);
                _world.StepUntil(() => !hero.State.IsSkill);
                _world.Step((int)(100 / rate));
            }
            World.Time.Scale.Release("rate");
            enemy.Object.DestroyNow();
            Assert.True(hits > 0, $"{skill.SlotActive} hits nobody");
            return hits;
        }
    }

    /// <summary>Measured at several distances. At the best one, the damage has to match the skill's description.</summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void SkillsDoWhatTheyPromise(int id)
    {
        var hero = Enter(id, column: Width / 2);
        var (place, dealt) = (hero.Transform.Position, 0f);
        hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll,
            (_, damage) => dealt += damage!.Attacker.DamageSourceType == DamageSource.Skill ? damage.Total : 0);
        // High damage makes the rounding to whole points negligible.
        foreach (var stat in (BaseStat[])[hero.Stat.PhysicalDamage, hero.Stat.MagicDamage]) stat.Init(stat.Value * 100);
        foreach (var skill in hero.PlayerActionController.SkillActives)
        {
            var promised = float.Parse(skill.Skill.GetAttributeLevel(1)[0].GetDetailParams("").First().Replace("<color=>", "").Replace("</color>", ""),
                CultureInfo.InvariantCulture);
            var shares = new[] { 0.8f, 1.6f, 3 }.Select(distance => MeasureDamage(skill, distance) / promised).ToList();
            Assert.True(shares.Max() is > 0.9f and < 1.1f,
                $"{skill.SlotActive} does {string.Join(", ", shares.Select(share => $"{share:0%}"))} of what it promises");
        }

        float MeasureDamage(BaseSkillActive skill, float distance)
        {
            const int rounds = 3;
            dealt = 0;
            for (var round = 0; round < rounds; round++)
            {
                RandNumber.ResetRandom(round);
                hero.Transform.Teleport(place);
                hero.SetPlayerFlip(false);
                var enemy = Meet(place + new Vector3(distance, 0, 0));
                enemy.Stat.SetNewValueToHealth(1e9f);
                enemy.Stat.StatCollection.InitStat(StatType.PhysicalDefense, 0);
                enemy.Stat.StatCollection.InitStat(StatType.MagicResistance, 0);
                hero.PlayerActionController.ResetAllCooldown();
                hero.PlayerActionController.UseSkill(skill.SlotActive);
                _world.StepUntil(() => !hero.State.IsSkill);
                _world.Step(180);
                enemy.Object.DestroyNow();
            }
            return dealt / rounds / (hero.Stat.PhysicalDamage.Value + hero.Stat.MagicDamage.Value) * 100;
        }
    }

    /// <summary>Heroes are invulnerable during skills. Even with the shortest cooldowns, they have to be vulnerable part of the time.</summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void NobodyIsSafeAllTheTime(int id)
    {
        const int frames = 2400;
        var (hero, safe) = (Enter(id, column: Width / 2, skillLevel: 60), 0);
        hero.ModifierBridge.ApplyModifier(new ModifierStat(StatType.CoolDown, CalculationType.Raw, 1));
        Meet(hero.Transform.Position + new Vector3(1.6f, 0, 0));
        for (var i = 0; i < frames; i++)
        {
            foreach (var slot in (SkillActiveSlot[])[SkillActiveSlot.Skill4, SkillActiveSlot.Skill3, SkillActiveSlot.Skill2, SkillActiveSlot.Skill1])
                hero.PlayerActionController.UseSkill(slot);
            _world.Step();
            if (!hero.CanHurt) safe++;
        }
        Assert.InRange((float)safe / frames, 0.3f, 0.85f);
    }

    /// <summary>A bullet that touches two enemies in the same step hits one of them, and returns to the pool only once.</summary>
    [Fact]
    public void ABulletThatMeetsTwoAtOnceEndsOnce()
    {
        var hero = Enter(1, column: 4);
        var place = hero.Transform.Position + new Vector3(4, 0, 0);
        EnemyController[] enemies = [Meet(place), Meet(place)];
        var bullet = World.Assets.Template("heroes_costumes/costume_1/NormalBullet")!;
        var shot = SmartPool.Instance.Spawn<Bullet>(bullet, hero.Transform.Position + Vector3.UnitY, Quaternion.Identity);
        shot.SetController(hero);
        shot.SetDamage(hero.PlayerActionController.Attack);
        shot.Fly(new Vector2(place.X, place.Y + 1));
        _world.Step(40);
        Assert.Single(enemies, static enemy => enemy.Stat.Health.Percent < 1);
        Assert.NotSame(SmartPool.Instance.Spawn(bullet, place, Quaternion.Identity), SmartPool.Instance.Spawn(bullet, place, Quaternion.Identity));
    }

    /// <summary>The guard blocks the damage of Ruziro's charge but not its stun, so his next strike hits.</summary>
    [Fact]
    public void AGuardDoesntLetAChargePass()
    {
        var hero = Enter(3, column: 4);
        var enemy = Meet(hero.Transform.Position + new Vector3(4, 0, 0), "sword");
        enemy.Statuses.Release("test");
        enemy.SetPlayerFlip(true);
        hero.PlayerActionController.UseSkill(SkillActiveSlot.Skill2);
        _world.StepUntil(() => !hero.State.IsSkill);
        Assert.True(enemy.Stat.Health.Percent < 1);
        Assert.True(hero.Position2D.X < enemy.Position2D.X);
    }

    /// <summary>Spawns an immobile enemy with a lot of health.</summary>
    private static EnemyController Meet(Vector3 place, string kind = "walker")
    {
        var enemy = World.Assets.Template("enemy/" + kind)!.Create(place, Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetShowTime(false);
        enemy.Stat.SetNewValueToHealth(1e7f);
        enemy.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Still);
        return enemy;
    }

    private static IEnumerable<MeleeController> Blades(PlayerController hero)
    {
        var blades = new List<MeleeController>();
        hero.Object.GetAllInChildren(blades, includeInactive: true);
        return blades;
    }

    private void Cut(PlayerController hero, string cut)
    {
        switch (cut)
        {
            case "hit":
                hero.HitReaction.Throw(new Vector2(0.2f, 0.25f), isLeft: true);
                break;
            case "death":
                hero.State.IsDead = true;
                hero.OnDead(-Vector3.UnitX);
                _world.Step(90);
                hero.Revive();
                _world.Step(200);
                break;
            case "switch":
                hero.FinishGamePlay();
                _world.Step(10);
                hero.Object.ActiveSelf = false;
                _world.Step(30);
                hero.Object.ActiveSelf = true;
                hero.GamePlayStart();
                _world.Step(60);
                break;
        }
    }

    /// <summary>Creates a hero in a room with walls that are too high to jump over.</summary>
    private PlayerController Enter(int id, int column, int skillLevel = 1)
    {
        World.Assets.Template("effects/battle")!.Create();
        var walls = string.Concat(Enumerable.Repeat("#" + new string('.', Width) + "#\n", 12));
        var hero = HeroBattle.Begin(walls + new string('#', Width + 2), column: column).Hero;
        var record = new PlayerHero(id) { Level = 60 };
        record.LearnSkills(SkillConfig.Instance);
        foreach (var skill in record.Skills.Keys) record.Skills[skill] = skillLevel;
        hero.LoadDataHero(record);
        hero.UpdateInfo();
        hero.GamePlayStart();
        _world.StepUntil(() => hero.State.IsControlled);
        return hero;
    }
}
