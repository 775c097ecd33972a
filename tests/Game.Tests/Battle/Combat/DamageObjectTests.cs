/*
 * Checks where a damage object gets its damage: from its owner, from assigned damage, from the
 * caster of a skill or from a switch-in skill. The constructor loads a PVE battle with one hero,
 * and the tests attach small objects built from inline markup to that hero or to a spawned enemy.
 * They then compare the attacker, source or stats that GetDamage returns. Two further tests cover
 * hitbox lookup and an animation started by a skill event.
 */
namespace Eightfold.Tests;

/// <summary>Damage objects that take their damage from the unit or skill they belong to.</summary>
public sealed class DamageObjectTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly ManagerModeBase _battle;

    public DamageObjectTests()
    {
        // The account data has to be in place before the scene loads, since the battle's hero is
        // taken from it. Skills 1 and 7 are the only ones given a level.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes
        {
            Heroes = [new PlayerHero(0) { LevelsBySkill = { [1] = 1, [7] = 1 } }], Formations = { [TypeMode.PVEMode] = [0] }
        };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        // The manager appears only while the world is stepped, so reading Instance straight after
        // Load could still give null.
        _world.StepUntil(() => ManagerModeBase.Instance is not null);
        _battle = ManagerModeBase.Instance!;
    }

    public void Dispose()
    {
        // Runs after every test in the class, so a logged problem fails a test even if its own
        // assertions passed.
        Assert.Empty(_world.LoggedProblems);
        _world.Dispose();
    }

    /// <summary>The damage comes from the hero who currently fights for the same side: the player's, or the AI's in battles that have one.</summary>
    [Theory]
    [InlineData("heroAction=\"SkillActive\" skillSlotIndex=\"2\"", DamageSource.Skill)]
    [InlineData("heroAction=\"SkillActive\" damageIndex=\"0\"", DamageSource.Skill)]
    [InlineData("heroAction=\"Attack\"", DamageSource.Attack)]
    [InlineData("heroAction=\"DashAttack\"", DamageSource.DashAttack)]
    [InlineData("heroAction=\"SkillActive\" skillSlotIndex=\"3\"", DamageSource.None)]
    public void DamageComesFromActiveHeroOfSameSide(string attributes, DamageSource expected)
    {
        var hero = _battle.PlayerTeam.CurrentHero;
        var aiHero = HeroBattle.SpawnHero(hero.Transform.Position);
        aiHero.IsBot = true;
        // Both heroes load the same PlayerHero and so have the same skills. Any difference in the
        // results below comes from the side they fight for.
        aiHero.LoadHero(hero.PlayerHero);
        Assert.Equal(expected, GetDamageSource(hero));
        // The AI hero isn't the current opponent yet, so its object finds no damage even for
        // attributes that work for the player's hero.
        Assert.Equal(DamageSource.None, GetDamageSource(aiHero));
        _battle.CurrentOpponent = aiHero;
        Assert.Equal(expected, GetDamageSource(aiHero));

        DamageSource GetDamageSource(PlayerController owner)
        {
            var damageObject = Template.FromText($"<object><HeroDamageController {attributes} /></object>").Create().Get<DamageController>()!;
            damageObject.SetOwner(owner);
            var damage = damageObject.GetDamage();
            // && binds tighter than ||, and both bind tighter than ?:. With "Attack", the player's
            // hero is expected as attacker at once, while the AI hero gives null until
            // CurrentOpponent is set and itself afterwards. With an expected None, the result is
            // null for both.
            Assert.Same(expected == DamageSource.None || owner == aiHero && _battle.CurrentOpponent == null ? null : owner, damage?.Attacker);
            // Without damage, the object's own DamageSource is returned, so the None cases also
            // check that this property stays None.
            return damage?.Source ?? damageObject.DamageSource;
        }
    }

    [Fact]
    public void IndependentObjectUsesOnlyAssignedDamage()
    {
        var hero = _battle.PlayerTeam.CurrentHero;
        var projectile = Template.FromText("<object><HeroDamageController heroAction=\"Attack\" isIndependent=\"true\" /></object>")
            .Create().Get<DamageController>()!;
        projectile.SetOwner(hero);
        // Owner and heroAction would be enough for a dependent object. An independent one ignores
        // them and has no damage until SetDamage is called.
        Assert.Null(projectile.GetDamage());
        projectile.SetDamage(hero.PlayerActionController.Attack);
        Assert.Same(hero, projectile.GetDamage()!.Attacker);
    }

    /// <summary>Assigning other damage or another owner must not change whose damage a skill object deals.</summary>
    [Fact]
    public void SkillObjectDealsDamageOfItsCaster()
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create().Get<EnemyController>()!;
        enemy.OnSpawn();
        // The paths tie the two objects together: the reference on the parent names the child
        // "fire", and the child's effectOwner points back to the parent, whose SkillEffectOwner
        // holds the caster.
        var skillObject = Template.FromText("""
            <object>
              <SkillEffectOwner />
              <DamageControllerReference damageController="fire" />
              <object name="fire"><DamageController effectOwner=".." /></object>
            </object>
            """).Create();
        skillObject.Get<SkillEffectOwner>()!.Unit = enemy;
        var damageArea = skillObject.Get<DamageControllerReference>()!.DamageController;
        _world.Step();
        Assert.Same(enemy, damageArea.GetDamage()!.Attacker);
        damageArea.SetDamage(new AttackerDamage());
        damageArea.SetOwner(_battle.PlayerTeam.CurrentHero, usesOwnerDamage: true);
        Assert.Same(enemy, damageArea.GetDamage()!.Attacker);
    }

    /// <summary>Area damage keeps the enemy's stats from the beginning; other hits use the current ones.</summary>
    [Theory]
    [InlineData("DamageController", 2)]
    [InlineData("DamageArea", 1)]
    public void AreaDamageKeepsInitialStats(string componentName, float expected)
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create().Get<EnemyController>()!;
        enemy.OnSpawn();
        var stats = enemy.Stats.StatCollection;
        stats.InitStat(StatType.PhysicalDamage, 1);
        var damageObject = Template.FromText($"<object><{componentName} /></object>").Create().Get<DamageController>()!;
        damageObject.SetOwner(enemy, usesOwnerDamage: true);
        // The area must have taken its copy of the stats by the end of this step. The stat then
        // rises from 1 to 2: DamageArea still reports 1, while DamageController reads the new 2.
        _world.Step();
        stats.InitStat(StatType.PhysicalDamage, 2);
        Assert.Equal(expected, damageObject.GetDamage()!.GetStat(StatType.PhysicalDamage));
    }

    /// <summary>The hero doesn't need to have learned the skill.</summary>
    [Fact]
    public void SwitchSkillSuppliesItsDamageObjects()
    {
        var hero = _battle.PlayerTeam.CurrentHero;
        var damageObject = Template.FromText("<object><DamageController /></object>").Create().Get<DamageController>()!;
        hero.SwitchInSkillHitboxes.Add(damageObject);
        hero.PlayerActionController.UseSwitchInSkill();
        // Skill 4 isn't among the levels set in the constructor, yet its damage reaches the object
        // through the SwitchInSkillHitboxes list.
        Assert.Equal((hero, 4), (damageObject.GetDamage()!.Attacker, ((ActiveSkill)damageObject.Damage!).Skill.Id));
    }

    [Fact]
    public void HitboxIsFoundBySkeletonPart()
    {
        var hitboxes = Template.FromText("<use template=\"enemy/sword\"><HitboxCollection hitBoxList=\"animationContainer/bladeTip\" /></use>")
            .Create().Get<HitboxCollection>()!;
        // The lookup key differs from the object's name: "weapon" leads to the object called
        // bladeTip. An unknown part gives null.
        Assert.Equal("bladeTip", hitboxes.GetHitbox("weapon")!.Object.Name);
        Assert.Null(hitboxes.GetHitbox("tail"));
    }

    [Fact]
    public void SkillObjectAnimatesOnlyAfterItsEvent()
    {
        var skillObject = Template.FromText(
            "<object><SkillObject skillTriggered=\"Play\" /><TweenAnimation field=\"x\" to=\"5\" seconds=\"0.1\" /></object>").Create();
        // Ten steps outlast the tween's 0.1 seconds, so a tween that started by itself would
        // already have moved the object here.
        _world.Step(10);
        Assert.Equal(0, skillObject.Transform.Position.X);
        skillObject.Get<SkillObject>()!.RaiseSkillTriggered();
        _world.Step(10);
        Assert.Equal(5, skillObject.Transform.Position.X);
    }
}
