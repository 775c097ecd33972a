/*
 * Checks which unit, skill and stats a DamageController reports through GetDamage, depending on
 * how it was given its owner. The constructor starts a real PVE battle with one hero, and the
 * tests then build small objects from markup, attach them to a hero or enemy and query them. The
 * account's heroes and the battle manager are static, so the heroes must be set before the scene
 * loads, and the manager can be used only after the world has stepped far enough to create it.
 */
namespace Eightfold.Tests;

/// <summary>Damage objects that take their damage from the unit or skill they belong to.</summary>
public sealed class HitObjectTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly ManagerModeBase _battle;

    public HitObjectTests()
    {
        // Has to come before the scene is loaded, because the battle takes its hero from this
        // account data. The formation entry for PVEMode selects the single hero listed.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes
        {
            Heroes = [new PlayerHero(0) { Skills = { [1] = 1, [7] = 1 } }], Formation = { [TypeMode.PVEMode] = [0] }
        };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        // Loading does not provide the manager at once; it appears while the world is stepped.
        _world.StepUntil(() => ManagerModeBase.Instance is not null);
        _battle = ManagerModeBase.Instance!;
    }

    public void Dispose()
    {
        // Makes complaints collected during a test fail it, even if its own assertions passed.
        Assert.Empty(_world.Complaints);
        _world.Dispose();
    }

    /// <summary>The damage comes from the hero who currently fights for the same side: the player's, or the AI's in battles that have one.</summary>
    [Theory]
    [InlineData("attackType=\"SkillActive\" skillActiveIndex=\"2\"", DamageSource.Skill)]
    [InlineData("attackType=\"SkillActive\" damageIndex=\"0\"", DamageSource.Skill)]
    [InlineData("attackType=\"Attack\"", DamageSource.Attack)]
    [InlineData("attackType=\"DashAttack\"", DamageSource.DashAttack)]
    [InlineData("attackType=\"SkillActive\" skillActiveIndex=\"3\"", DamageSource.None)]
    public void AHitAsksTheHeroOfItsSide(string attributes, DamageSource expected)
    {
        var hero = _battle.UserInGame.CurrentController;
        // The second hero has the same position and the same PlayerHero data, so a different
        // answer can only come from the side it fights for.
        var other = HeroBattle.Make(hero.Transform.Position);
        other.IsHeroAI = true;
        other.LoadDataHero(hero.PlayerHero);
        Assert.Equal(expected, GetDamageSource(hero));
        // The AI hero is not registered with the battle yet, so a hit that belongs to it finds no
        // damage. After the assignment below, the same question has to give the same source as for
        // the player's hero.
        Assert.Equal(DamageSource.None, GetDamageSource(other));
        _battle.HeroAI = other;
        Assert.Equal(expected, GetDamageSource(other));

        DamageSource GetDamageSource(PlayerController owner)
        {
            var blow = Template.FromText($"<object><DamagePlayerController {attributes} /></object>").Create().Get<DamageController>()!;
            blow.SetController(owner);
            var damage = blow.GetDamage();
            // The unit must be null in two cases: when the attributes lead to no damage, as with
            // skillActiveIndex 3, and when the owner is the AI hero while HeroAI is unset.
            // Otherwise it must be the very owner that was passed in.
            Assert.Same(expected == DamageSource.None || owner == other && _battle.HeroAI == null ? null : owner, damage?.Unit);
            // Without damage, the source is read from the controller itself, which must then
            // report None.
            return damage?.DamageSourceType ?? blow.DamageSource;
        }
    }

    [Fact]
    public void WhatHasLeftItsHeroBringsOnlyWhatItWasGiven()
    {
        var hero = _battle.UserInGame.CurrentController;
        var shot = Template.FromText("<object><DamagePlayerController attackType=\"Attack\" isIndependent=\"true\" /></object>").Create().Get<DamageController>()!;
        shot.SetController(hero);
        // An independent object does not look up the hero's attack, although its owner is known
        // and its attackType would select one. It deals damage only after SetDamage has handed it
        // some.
        Assert.Null(shot.GetDamage());
        shot.SetDamage(hero.PlayerActionController.Attack);
        Assert.Same(hero, shot.GetDamage()!.Unit);
    }

    /// <summary>Assigning other damage or another owner must not change whose damage a skill object deals.</summary>
    [Fact]
    public void AnEffectOfASkillKnowsWhoseItIs()
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create().Get<EnemyController>()!;
        enemy.OnSpawn();
        // The bridge finds the damage object by its child name, and the damage object finds its
        // skill through the parent path. The owner is therefore set only on the
        // SkillAnimController and reaches the damage through these links.
        var zone = Template.FromText("""
            <object>
              <SkillAnimController />
              <DamageControllerBridge damageController="fire" />
              <object name="fire"><DamageController skillController=".." /></object>
            </object>
            """).Create();
        zone.Get<SkillAnimController>()!.CharacterController = enemy;
        var fire = zone.Get<DamageControllerBridge>()!.DamageController;
        _world.Step();
        Assert.Same(enemy, fire.GetDamage()!.Unit);
        // Both ways of replacing the damage are tried, and the controller is even forced to
        // reload. The link to the skill has to win over them.
        fire.SetDamage(new DamageAttacker());
        fire.SetController(_battle.UserInGame.CurrentController, reload: true);
        Assert.Same(enemy, fire.GetDamage()!.Unit);
    }

    /// <summary>Area damage keeps the enemy's stats from the beginning; other hits use the current ones.</summary>
    [Theory]
    [InlineData("DamageController", 2)]
    [InlineData("DamagePersistentAOEController", 1)]
    public void AnAreaKeepsTheStrengthOfItsBeginning(string kind, float expected)
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create().Get<EnemyController>()!;
        enemy.OnSpawn();
        var stats = enemy.Stat.StatCollection;
        // The value 1 must be in place before the owner is assigned and the world steps, since the
        // area has to have taken its copy by the time the stat becomes 2. A plain controller reads
        // the stat later and reports 2.
        stats.InitStat(StatType.PhysicalDamage, 1);
        var damageObject = Template.FromText($"<object><{kind} /></object>").Create().Get<DamageController>()!;
        damageObject.SetController(enemy, reload: true);
        _world.Step();
        stats.InitStat(StatType.PhysicalDamage, 2);
        Assert.Equal(expected, damageObject.GetDamage()!.GetStat(StatType.PhysicalDamage));
    }

    /// <summary>The hero doesn't need to have learned the skill.</summary>
    [Fact]
    public void WhoComesInSaysWhatHurtsBesideHim()
    {
        var hero = _battle.UserInGame.CurrentController;
        var blow = Template.FromText("<object><DamageController /></object>").Create().Get<DamageController>()!;
        // The blow never gets an owner of its own. Being in this list is what makes UseSwitchSkill
        // give it the hero and the skill.
        hero.SwitchSkillDamages.Add(blow);
        hero.PlayerActionController.UseSwitchSkill();
        // Skill 4 is not among the hero's learned skills, which are 1 and 7, yet it must be the
        // one reported.
        Assert.Equal((hero, 4), (blow.GetDamage()!.Unit, ((BaseSkillActive)blow.Damage!).Skill.Id));
    }

    [Fact]
    public void ABladeIsKnownByThePartThatCarriesIt()
    {
        var boxes = Template.FromText("<use template=\"enemy/sword\"><HitboxCollection hitBoxList=\"animationContainer/bladeTip\" /></use>")
            .Create().Get<HitboxCollection>()!;
        // The lookup key is "weapon", while the object found is called bladeTip, so the key is not
        // the object's own name. An unknown key gives null instead of an exception.
        Assert.Equal("bladeTip", boxes.GetHitbox("weapon")!.Object.Name);
        Assert.Null(boxes.GetHitbox("tail"));
    }

    [Fact]
    public void AThingOfASkillActsWhenItIsTold()
    {
        var thing = Template.FromText(
            "<object><SkillObjectController eventControl=\"Play\" /><TweenAnimation field=\"x\" to=\"5\" seconds=\"0.1\" /></object>").Create();
        // Ten steps are enough for the whole tween, as the end of the test shows. Staying at 0
        // here therefore proves that it waits for RunEvent and is not just slow.
        _world.Step(10);
        Assert.Equal(0, thing.Transform.Position.X);
        thing.Get<SkillObjectController>()!.RunEvent();
        _world.Step(10);
        // The tween has to finish exactly on its target, so no tolerance is given.
        Assert.Equal(5, thing.Transform.Position.X);
    }
}
