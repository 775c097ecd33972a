using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Traps and projectiles on maps, and harmless lightning in the background.</summary>
public sealed class HazardTests : HeroFight
{
    /// <summary>The first hit comes as soon as the hero enters the swamp, even after leaving it only a moment ago.</summary>
    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(2.5f, 3)]
    public void ASwampHurtsOnceASecond(float seconds, int expected)
    {
        var (hits, place) = (0, _hero.Transform.Position);
        _hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnTakeHitAttack, (_, _) => hits++);
        World.Assets.Template("campaign/traps/swamp")!.Create(place, Quaternion.Identity);
        _world.Step((int)(seconds * 60));
        _hero.SetPosition(place + new Vector3(8, 0, 0));
        _world.Step(20);
        Assert.Equal(expected, hits);
        _hero.SetPosition(place);
        _world.Step(10);
        Assert.Equal(expected + 1, hits);
    }

    /// <summary>The trap's shadow appears first and gives the player time to move away.</summary>
    [Theory]
    [InlineData("icicle", EffectId.StatChanger)]
    [InlineData("coal", EffectId.Burn)]
    [InlineData("bell", EffectId.Stun)]
    public void WhatFallsHurtsWhoStaysBelow(string thing, EffectId expected)
    {
        foreach (var aside in new[] { 2.5f, 0 })
        {
            SmartPool.Instance.Spawn(World.Assets.Template("campaign/traps/" + thing)!,
                _hero.Transform.Position + new Vector3(aside, 0, 0), Quaternion.Identity);
            _world.Step(60);
            Assert.Equal(1, _hero.Stat.Health.Percent);
            _world.Step(30);
            Assert.Equal((aside == 0, aside == 0), (_hero.Stat.Health.Percent < 1, _hero.EffectManager.HaveEffect(expected)));
        }
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void AWhirlThrowsTheHeroUpOnceUnlessHeDashesThrough(bool isDashing, int expected)
    {
        var (ground, highest, flights) = (_hero.Position2D.Y, 0f, 0);
        SmartPool.Instance.Spawn(World.Assets.Template("campaign/traps/whirl")!,
            _hero.Transform.Position + new Vector3(isDashing ? 2 : 0, 0, 0), Quaternion.Identity);
        if (isDashing) _hero.PlayerActionController.Dash.Execute();
        for (var frame = 0; frame < 200; frame++)
        {
            var wasGrounded = _hero.State.IsGrounded;
            _world.Step();
            if (wasGrounded && !_hero.State.IsGrounded) flights++;
            highest = MathF.Max(highest, _hero.Position2D.Y - ground);
        }
        Assert.Equal((expected, expected > 0), (flights, highest > 4));
    }

    /// <summary>Interrupting the spawn animation would leave the hero without control; interrupting a skill would waste it.</summary>
    [Fact]
    public void AWhirlCutsNothingShort()
    {
        var whirl = World.Assets.Template("campaign/traps/whirl")!;
        _hero.GamePlayStart();
        SmartPool.Instance.Spawn(whirl, _hero.Transform.Position, Quaternion.Identity);
        _world.Step(130);
        Assert.True(_hero.State.IsControlled);
        _hero.PlayerActionController.UseSwitchSkill();
        SmartPool.Instance.Spawn(whirl, _hero.Transform.Position, Quaternion.Identity);
        _world.Step(10);
        Assert.True(_hero.State.IsSkill);
    }

    /// <summary>The attacker's data defines the effects, not the projectile.</summary>
    [Theory]
    [InlineData("effect_type Stun duration 0.8", 0, true)]
    [InlineData("effect_type StatChanger duration 0.8 stat_id MoveSpeed calculation PercentAdd value -0.5", 0.5f, false)]
    public void ShotsStunAndSlow(string effect, float slower, bool isStunned)
    {
        var speed = _hero.Stat.MoveSpeed.Value;
        var shot = SmartPool.Instance.Spawn<Bullet>(World.Assets.Template("effects/shots/arrow")!,
            new Vector3(_hero.Middle + new Vector2(3, 0), 0), Quaternion.Identity);
        shot.SetDamage(new DamageAttacker { ListEffect = [Effects.Read(effect)] });
        shot.Fly(_hero.Middle);
        _world.StepUntil(() => _hero.EffectManager.Effects.Count > 0);
        // Waits until the hero has recovered from the hit itself.
        _world.Step(25);
        Assert.Equal((speed * (1 - slower), isStunned), (_hero.Stat.MoveSpeed.Value, _hero.IsStunned()));
        _world.Step(30);
        Assert.Equal((speed, false), (_hero.Stat.MoveSpeed.Value, _hero.IsStunned()));
    }

    /// <summary>The blast must also start small when it is reused from the pool.</summary>
    [Fact]
    public void ABlastThatSpreadsStrikesTheNearFirst()
    {
        var delays = new[] { 0.5f, 3, 3 }.Select(away =>
        {
            var (hits, frames) = (0, 0);
            _hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnTakeHitAttack, (_, _) => hits++);
            var blast = SmartPool.Instance.Spawn<DamageController>(World.Assets.Template("effects/enemy/numea_blast")!,
                _hero.Transform.Position + new Vector3(away, 0, 0), Quaternion.Identity);
            blast.SetDamage(new DamageAttacker());
            for (; hits == 0 && frames < 60; frames++) _world.Step();
            _world.Step(150);
            return frames;
        }).ToList();
        Assert.InRange(delays[0], 1, 4);
        Assert.All(delays[1..], delay => Assert.InRange(delay, 6, 12));
    }

    /// <summary>The second flash starts before the first has faded.</summary>
    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(1, 0.65f)]
    public void ACloudFlashesOnceOrTwice(float again, float seconds)
    {
        var sky = Template.FromText($"""
            <object>
              <SoundSource /><ThunderCloudHandler clouds="cloud" thunder="." reFlashRate="{again}" />
              <object name="cloud"><SpriteRenderer sprite="fx/glow" /></object>
            </object>
            """).Create();
        var (cloud, lit) = (sky.Child("cloud")!.Get<SpriteRenderer>()!, 0);
        _world.StepUntil(() => cloud.Enabled);
        for (; cloud.Enabled; lit++) _world.Step();
        Assert.Equal(seconds, lit / 60f, 0.04f);
    }
}
