/*
 * Checks how status effects stack, overlap and end, and when damage areas hit the units inside
 * them. The tests act on one hero, either by giving effects to its EffectManager or by placing a
 * trigger collider that carries damage. They step the world past or just short of a duration and
 * compare defence, health, hit counts or stun state. Step counts and durations in seconds belong
 * together, so changing one of them means checking the other.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Status effects, and how they end.</summary>
public sealed class EffectTests : IDisposable
{
    private readonly GameWorld _world = new();
    /// <summary>
    /// Field initialisers run in the order they are written, so the world exists before the hero is
    /// started in it. Keep this field below _world.
    /// </summary>
    private readonly PlayerController _hero = HeroBattle.Start("####################").Hero;

    /// <summary>
    /// Reads the current value on each access, so tests store it in a local before applying an
    /// effect.
    /// </summary>
    private float Defense => _hero.Stats.StatCollection.GetValue(StatType.PhysicalDefense);

    public void Dispose() => _world.Dispose();

    /// <summary>Applies an effect twice from the same source, then once from another one.</summary>
    [Theory]
    [InlineData(StackType.RESET_TIME_KEEP_VALUE, 1, 2)]
    [InlineData(StackType.RESET_TIME_STACK_VALUE, 2, 3)]
    [InlineData(StackType.INDEPENDENT, 2, 3)]
    [InlineData(StackType.ONE_TIME_ACROSS_SOURCES, 1, 1)]
    public void EffectsStackByStackType(StackType type, int afterTwo, int afterAnother)
    {
        _world.Step(60);
        // Each application lowers defence by 1. With RESET_TIME_STACK_VALUE, two from one source
        // give -2 and a third from another source gives -3. With RESET_TIME_KEEP_VALUE, the second
        // only renews the first, so the results are -1 and -2.
        var (initialDefense, effect, source) = (Defense, CreateDefenseDebuff((ModifierParam.StackType, (int)type), (ModifierParam.Stack, 3)), Guid.NewGuid());
        List<EffectData> effects = [effect];
        _hero.EffectManager.ApplyToTarget(null, effects, source);
        _hero.EffectManager.ApplyToTarget(null, effects, source);
        Assert.Equal(initialDefense - afterTwo, Defense, 0.01f);
        _hero.EffectManager.ApplyToTarget(null, effects, Guid.NewGuid());
        Assert.Equal(initialDefense - afterAnother, Defense, 0.01f);
        // 130 steps outlast the debuff's 2 seconds, even if its time was reset by the last
        // application.
        _world.Step(130);
        Assert.Equal(initialDefense, Defense, 0.01f);
        Assert.Empty(_hero.EffectManager.Effects);
    }

    /// <summary>In duels, the effects last as long as the area exists.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AreaEffectsEndWhenUnitLeavesArea(bool isDuel)
    {
        var opponent = HeroBattle.SpawnHero(_hero.Transform.Position + new Vector3(9, 0, 0));
        opponent.IsBot = true;
        _world.Step(60);
        var initialDefense = Defense;
        var area = Template.FromText("<object><BoxCollider isTrigger=\"true\" size=\"2 4\" /><DamageArea /></object>")
            .Create(_hero.Transform.Position, Quaternion.Identity);
        var areaDamage = area.Get<DamageArea>()!;
        if (isDuel) areaDamage.SetOwner(opponent);
        // Replaces the usual 2 seconds by 0, which sets no time limit: the effect stays until the
        // area ends it.
        areaDamage.SetDamage(new AttackerDamage { Effects = [CreateDefenseDebuff((ModifierParam.Duration, 0))] });
        _world.Step(5);
        Assert.Equal(initialDefense - 1, Defense, 0.01f);
        // The box is 2 units wide, so moving it by 4 takes it off the hero, who stays in place.
        area.Transform.Position += new Vector3(4, 0, 0);
        _world.Step(5);
        Assert.Equal(isDuel ? initialDefense - 1 : initialDefense, Defense, 0.01f);
        // No step follows before the assertion, so the effect has to end during the deactivation
        // itself, in duels too.
        area.ActiveSelf = false;
        Assert.Equal(initialDefense, Defense, 0.01f);
    }

    /// <summary>
    /// A plain damage collider hits a unit only once, however long the unit stays inside. The interval begins when the unit
    /// enters, or when its dash into the collider ends.
    /// </summary>
    [Theory]
    [InlineData("DamageController", 0, false, 1)]
    [InlineData("RepeatingDamageArea hitIntervalSeconds=\"0.5\"", 0, false, 4)]
    [InlineData("RepeatingDamageArea hitIntervalSeconds=\"0.5\"", 25, false, 4)]
    [InlineData("RepeatingDamageArea hitIntervalSeconds=\"0.5\"", 0, true, 4)]
    public void DamageOverTimeColliderHitsRepeatedly(string damageArea, int framesBeforeEntry, bool isDashing, int expected)
    {
        _world.Step(60);
        // The collider is created 5 units from the hero, so nothing is hit until the hero is moved
        // or dashes there.
        var (hits, position) = (0, _hero.Transform.Position + new Vector3(5, 0, 0));
        _hero.CombatEvents.Subscribe(CharacterEventType.OnTakeHitAttack, (_, _) => hits++);
        Template.FromText($"<object><BoxCollider isTrigger=\"true\" size=\"2 4\" /><{damageArea} /></object>").Create(position, Quaternion.Identity)
            .Get<DamageController>()!.SetDamage(new AttackerDamage());
        _world.Step(framesBeforeEntry);
        if (isDashing) _hero.PlayerActionController.Dash.Execute();
        else _hero.SetPosition(position);
        // With an interval of 0.5 seconds, hits fall on entry and 0.5, 1 and 1.5 seconds later,
        // which makes 4. A fifth would need 2 seconds, more than 110 steps. The case with 25 steps
        // before entry expects the same 4, as the time spent waiting outside doesn't count.
        _world.Step(110);
        Assert.Equal(expected, hits);
    }

    /// <summary>A hit can push the hero out of a ray that then moves on and touches the hero again.</summary>
    [Fact]
    public void LeavingDamageAreaDoesNotShortenHitInterval()
    {
        _world.Step(60);
        var (hits, position) = (0, _hero.Transform.Position);
        _hero.CombatEvents.Subscribe(CharacterEventType.OnTakeHitAttack, (_, _) => hits++);
        Template.FromText("<object><BoxCollider isTrigger=\"true\" size=\"2 4\" /><RepeatingDamageArea hitIntervalSeconds=\"0.5\" /></object>")
            .Create(position, Quaternion.Identity).Get<DamageController>()!.SetDamage(new AttackerDamage());
        // Stops at the first hit, so the steps below are counted from that moment.
        _world.StepUntil(() => hits > 0);
        _hero.SetPosition(position + new Vector3(5, 0, 0));
        _world.Step(4);
        _hero.SetPosition(position);
        _world.Step(15);
        // 19 steps after the first hit, the interval of 0.5 seconds is still running, so coming
        // back must not cause a new hit. After 39 steps it's over, and the second hit is due.
        Assert.Equal(1, hits);
        _world.Step(20);
        Assert.Equal(2, hits);
    }

    [Fact]
    public void DamageOverTimeColliderHitsOnceImmunityEnds()
    {
        _world.Step(60);
        _hero.Statuses.Request("test", UnitStatus.HitImmune);
        var damageArea = Template.FromText("<object><BoxCollider isTrigger=\"true\" size=\"2 4\" /><RepeatingDamageArea /></object>")
            .Create(_hero.Transform.Position, Quaternion.Identity).Get<DamageController>()!;
        damageArea.SetDamage(CreateDamage(10));
        // Asks for a hit while the hero is still immune. It must neither do damage now nor use up
        // the hit that is due once the immunity ends.
        damageArea.RequestAnotherHit(_hero);
        _world.Step(10);
        Assert.Equal(1, _hero.Stats.Health.Fraction);
        _hero.Statuses.Release("test");
        _world.Step(30);
        // Losing exactly 10 shows that one hit landed in these 30 steps, not two.
        Assert.Equal(_hero.Stats.Health.Max - 10, _hero.Stats.Health.Value);
    }

    /// <summary>Areas without an attacker hurt enemies only if they are tagged as neutral.</summary>
    [Theory]
    [InlineData("NeutralAttack", false, true)]
    [InlineData("NeutralAttack", true, false)]
    [InlineData("", false, false)]
    public void NeutralDamageAreaCanBeLimitedToHeroes(string tag, bool affectsOnlyHeroes, bool isEnemyHurt)
    {
        _world.Step(60);
        var enemy = World.Assets.Template("enemy/walker")!.Create(_hero.Transform.Position, Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetAppearing(false);
        var damageArea = Template.FromText($"<object tag=\"{tag}\"><BoxCollider isTrigger=\"true\" size=\"2 4\" /><DamageArea /></object>")
            .Create(_hero.Transform.Position, Quaternion.Identity).Get<DamageArea>()!;
        // The flag outweighs the tag: with both set, the enemy stays unhurt. The hero is hurt in
        // all three cases, which shows that the area works even where the enemy is spared.
        damageArea.AffectsOnlyHeroes = affectsOnlyHeroes;
        damageArea.SetDamage(CreateDamage(10));
        _world.Step(5);
        Assert.Equal((true, isEnemyHurt), (_hero.Stats.Health.Fraction < 1, enemy.Stats.Health.Fraction < 1));
    }

    [Fact]
    public void OverlappingStunsEndWithLastOne()
    {
        _world.Step(60);
        Stun(0.5f);
        Stun(1);
        // After 45 steps the stun of 0.5 seconds is over and the one of 1 second isn't. The end of
        // the first must not free the hero. After 75 steps both are over.
        _world.Step(45);
        Assert.True(_hero.IsStunned() && _hero.IsStunnedOrGrabbed);
        _world.Step(30);
        Assert.False(_hero.IsStunned());

        void Stun(float seconds) => _hero.EffectManager.AddEffect(
            CreateEffect((ModifierParam.EffectType, (int)EffectId.Stun), (ModifierParam.Duration, seconds)), Guid.NewGuid());
    }

    /// <summary>A shield that breaks may end other effects during the iteration. Each effect must still be visited exactly once.</summary>
    [Fact]
    public void EffectsCanEndDuringIteration()
    {
        for (var i = 0; i < 4; i++) _hero.EffectManager.AddEffect(CreateDefenseDebuff(), Guid.NewGuid());
        // Copied before the iteration, because ending effects changes the manager's collection and
        // the expected order would be lost.
        var all = _hero.EffectManager.Effects.ToArray();
        var visited = new List<CharacterEffect>();
        _hero.EffectManager.ForEach(visited, (effect, list) =>
        {
            list.Add(effect);
            // At the second effect, the one already visited and the current one both end. A plain
            // index loop over a shrinking list would go on at index 2 of the two that remain, and
            // so miss both.
            if (effect != all[1]) return;
            all[0].End();
            all[1].End();
        });
        Assert.Equal(all, visited);
    }

    [Fact]
    public void FullCrowdControlReductionPreventsStun()
    {
        _world.Step(60);
        var collection = _hero.Stats.StatCollection;
        // No duration is given, so the reduction is still in force when the stun arrives. The
        // assertion below makes sure it has reached the full 1.
        _hero.EffectManager.AddEffect(CreateEffect((ModifierParam.EffectType, (int)EffectId.StatChanger), (ModifierParam.StatId, (int)StatType.CCReduction),
            (ModifierParam.Calculation, (int)CalculationType.Raw), (ModifierParam.Value, 1)), Guid.NewGuid());
        Assert.Equal(1, collection.GetValue(StatType.CCReduction));
        _hero.EffectManager.ApplyToTarget(null, [CreateEffect((ModifierParam.EffectType, (int)EffectId.Stun), (ModifierParam.Duration, 2))], Guid.NewGuid());
        // The stun would last 2 seconds, so a hero who is free after 3 steps was never stunned,
        // rather than released in time.
        _world.Step(3);
        Assert.False(_hero.IsStunned());
    }

    /// <summary>The hero must move at normal speed afterwards, even if two freezes overlapped.</summary>
    [Fact]
    public void FrozenHeroHoldsPose()
    {
        _world.Step(60);
        Freeze(0.5f);
        Freeze(1);
        _world.Step(45);
        // Stored now because the time scale is read again after the thaw. At 45 steps only the
        // longer freeze is left, and it alone must hold the scale at 0.
        var frozenTimeScale = _hero.SkeletonAnimation.TimeScale;
        Assert.Equal(("hit_a", 0, true), (_hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack), frozenTimeScale, _hero.IsStunned()));
        _world.Step(30);
        Assert.Equal(("idle", 1, false),
            (_hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack), _hero.SkeletonAnimation.TimeScale, _hero.IsStunned()));
        // Plays a hit animation once more after the thaw, to show that a hit by itself doesn't
        // stop the skeleton as the freeze did.
        _hero.Animator.PlayLightHit(0);
        _world.Step(10);
        Assert.Equal(1, _hero.SkeletonAnimation.TimeScale);

        void Freeze(float seconds) => _hero.EffectManager.AddEffect(
            CreateEffect((ModifierParam.EffectType, (int)EffectId.Freeze), (ModifierParam.Duration, seconds)), Guid.NewGuid());
    }

    /// <summary>
    /// Leaves the attacker unset, so areas that use it count as having none.
    /// </summary>
    private static AttackerDamage CreateDamage(float amount) => new() { DamageModifiers = [HeroBattle.CreateDamage(amount)] };

    /// <summary>
    /// The extra values come last and go through ReplaceValue, so they override a default with the
    /// same parameter, such as Duration.
    /// </summary>
    private static EffectData CreateDefenseDebuff(params (ModifierParam, float)[] extraValues) => CreateEffect(
    [
        (ModifierParam.EffectType, (int)EffectId.StatChanger), (ModifierParam.StatId, (int)StatType.PhysicalDefense),
        (ModifierParam.Calculation, (int)CalculationType.Raw), (ModifierParam.Value, -1), (ModifierParam.Duration, 2), .. extraValues,
    ]);

    /// <summary>
    /// Values are floats throughout, so callers cast enum members to int, which then converts
    /// implicitly. If a parameter occurs twice, the later value wins.
    /// </summary>
    private static EffectData CreateEffect(params (ModifierParam Param, float Value)[] values)
    {
        var effect = new EffectData();
        foreach (var (param, value) in values) effect.ReplaceValue(param, value);
        return effect;
    }
}
