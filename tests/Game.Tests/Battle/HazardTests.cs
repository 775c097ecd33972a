/*
 * Places traps, projectiles, blasts and scenery near a hero in a simulated battle and checks what
 * they do to the hero and how they look afterwards. A typical test creates or pool-spawns a
 * template at an offset from the hero, advances the world by a number of frames, and then reads
 * hits, health, effects or position. Sixty frames make one second, so durations in seconds are
 * multiplied by 60. The tests share the hero and the world of the base class, and the order of
 * spawning, stepping and moving the hero decides what is measured.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Traps and projectiles on maps, and harmless plants and lightning.</summary>
public sealed class HazardTests : HeroTestBase
{
    /// <summary>The first hit comes as soon as the hero enters the swamp, even after leaving it only a moment ago.</summary>
    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(2.5f, 3)]
    public void SwampDamagesHeroEverySecond(float seconds, int expected)
    {
        var (hits, position) = (0, _hero.Transform.Position);
        // Each attack that reaches the hero raises this event once, so the counter shows how often
        // the swamp has struck.
        _hero.CombatEvents.Subscribe(CharacterEventType.OnTakeHitAttack, (_, _) => hits++);
        World.Assets.Template("campaign/traps/swamp")!.Create(position, Quaternion.Identity);
        // The durations end halfway between two hits: 2.5 seconds are 150 frames, with hits on
        // entry, after one second and after two, which makes 3.
        _world.Step((int)(seconds * 60));
        // Eight units away the hero is out of the swamp, and the count must stand still for these
        // 20 frames.
        _hero.SetPosition(position + new Vector3(8, 0, 0));
        _world.Step(20);
        Assert.Equal(expected, hits);
        _hero.SetPosition(position);
        // Entering again must hurt within 10 frames, although the hero was away for only a third
        // of a second.
        _world.Step(10);
        Assert.Equal(expected + 1, hits);
    }

    /// <summary>The trap's shadow appears first and gives the player time to move away.</summary>
    [Theory]
    [InlineData("icicle", EffectId.StatChanger)]
    [InlineData("coal", EffectId.Burn)]
    [InlineData("bell", EffectId.Stun)]
    public void FallingTrapHitsOnlyHeroBelow(string trap, EffectId expected)
    {
        // The miss has to come first: the next pass again expects full health before its trap
        // lands, which fails once a trap has hit.
        foreach (var offset in new[] { 2.5f, 0 })
        {
            SmartPool.Instance.Spawn(World.Assets.Template("campaign/traps/" + trap)!,
                _hero.Transform.Position + new Vector3(offset, 0, 0), Quaternion.Identity);
            // One second after spawning nothing may have hurt the hero yet; half a second later
            // the trap has come down.
            _world.Step(60);
            Assert.Equal(1, _hero.Stats.Health.Fraction);
            _world.Step(30);
            // Damage and effect must occur together: offset 2.5 expects (false, false), offset 0
            // expects (true, true).
            Assert.Equal((offset == 0, offset == 0), (_hero.Stats.Health.Fraction < 1, _hero.EffectManager.HasEffect(expected)));
        }
    }

    /// <summary>Otherwise, a hero who walks into a fire from the left would be thrown through it. The blade swings to the right first.</summary>
    [Theory]
    [InlineData("campaign/traps/block", -0.8f, 0, -1)]
    [InlineData("campaign/traps/block", 0.8f, 0, 1)]
    [InlineData("tower/effect_environment/1", -0.8f, 0, -1)]
    [InlineData("tower/effect_environment/1", 0.8f, 0, 1)]
    [InlineData("tower/effect_environment/2", 0, 0, 1)]
    [InlineData("tower/effect_environment/2", 0, 90, -1)]
    public void TrapThrowsHeroAwayFromItself(string name, float offset, int delayFrames, int expectedDirection)
    {
        // The meeting point lies 10 units from the hero, so the trap can run for the delay before
        // the hero is moved to it.
        var position = _hero.Transform.Position + new Vector3(10, 0, 0);
        // The offset is subtracted, so -0.8 puts the trap 0.8 to the right of the hero, who must
        // then fly left, direction -1.
        var trap = World.Assets.Template(name)!.Create(position - new Vector3(offset, 0, 0), Quaternion.Identity);
        // Only templates with this component need a damage definition from outside; for the others
        // the lookup finds nothing and the step is skipped.
        if (trap.GetInChildren<TowerHazardDamage>(includeInactive: true) is { } hazard) hazard.DamageDefinition = GameAssetPaths.Traps.Get()!.Get("rock");
        // The blade is met at once or after 90 frames, when it swings the other way and the
        // expected direction is reversed.
        _world.Step(delayFrames);
        _hero.SetPosition(position);
        _world.StepUntil(() => _hero.HitReaction.IsKnockedOffFeet);
        // Removing the trap after its first hit keeps a second one from changing the distance.
        trap.DestroyNow();
        _world.StepUntil(() => _hero.HitReaction.IsOver);
        // The factor makes a throw in the expected direction positive: from 10 to 7 with -1 gives
        // 3. A throw the wrong way gives a negative number and fails.
        Assert.InRange((_hero.Position2D.X - position.X) * expectedDirection, 2, 6);
    }

    /// <summary>After hitting the hero, the bolt would hang in the air.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(4, true)]
    public void BoltSticksOnlyInGround(float offset, bool expected)
    {
        var bolt = SmartPool.Instance.Spawn(World.Assets.Template("daily_dungeon/things/bolt")!,
            _hero.Transform.Position + new Vector3(offset, 0, 0), Quaternion.Identity);
        // In 80 frames the bolt has come down, either on the hero at offset 0 or on the bare
        // ground at offset 4.
        _world.Step(80);
        Assert.Equal(expected, bolt.Child("remains")!.ActiveSelf);
    }

    /// <summary>Once its enemy has hatched, the crystal is gone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CrystalCanBeHitUntilItHatches(bool hasHatched)
    {
        var crystal = World.Assets.Template("daily_dungeon/things/crystal")!.Create(_hero.Transform.Position + new Vector3(1, 0, 0), Quaternion.Identity);
        // Playing this clip makes the enemy hatch, and the 70 frames that follow let it get far
        // enough for the crystal to be gone.
        if (hasHatched) crystal.Get<ClipPlayer>()!.Play("appear");
        _world.Step(70);
        // The 40 frames after the release give the blow time to reach the crystal one unit away.
        _world.Press(Key.Z, frames: 3, framesAfterRelease: 40);
        var effects = new List<VisualEffect>();
        World.Scenes.FindAll(effects);
        // A hit is recognised by the splinters effect it leaves in the scene, so this list must
        // contain one only for the unhatched crystal.
        Assert.Equal(!hasHatched, effects.Exists(effect => effect.Name.StartsWith("splinters", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Two seconds after hatching starts, each sprite of the crystal must be invisible, either
    /// fully transparent or shrunk to less than 0.01 in width. The sprite's name is the failure
    /// message.
    /// </summary>
    [Fact]
    public void NothingRemainsOfHatchedCrystal()
    {
        var (crystal, sprites) = (World.Assets.Template("daily_dungeon/things/crystal")!.Create(), new List<SpriteRenderer>());
        crystal.Get<ClipPlayer>()!.Play("appear");
        _world.Step(120);
        crystal.GetAllInChildren(sprites);
        Assert.All(sprites, sprite => Assert.True(sprite.Color.A == 0 || sprite.Bounds is { Width: < 0.01f }, sprite.Name));
    }

    /// <summary>
    /// Counts how often the hero leaves the ground during 200 frames. One throw must lift the hero
    /// by more than 4 units, and landing must not cause a second one.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void WhirlThrowsHeroUpOnceUnlessDashing(bool isDashing, int expected)
    {
        var (groundY, maxHeight, throwCount) = (_hero.Position2D.Y, 0f, 0);
        // For the dash, the whirl stands 2 units ahead so that the hero passes through it;
        // otherwise it appears right under the hero.
        SmartPool.Instance.Spawn(World.Assets.Template("campaign/traps/whirl")!,
            _hero.Transform.Position + new Vector3(isDashing ? 2 : 0, 0, 0), Quaternion.Identity);
        if (isDashing) _hero.PlayerActionController.Dash.Execute();
        for (var frame = 0; frame < 200; frame++)
        {
            // Read before the step, so that a change from grounded to airborne is counted in the
            // frame in which it happens.
            var wasGrounded = _hero.State.IsGrounded;
            _world.Step();
            if (wasGrounded && !_hero.State.IsGrounded) throwCount++;
            maxHeight = MathF.Max(maxHeight, _hero.Position2D.Y - groundY);
        }
        Assert.Equal((expected, expected > 0), (throwCount, maxHeight > 4));
    }

    /// <summary>The whirl would replace the animation, and throw a grabbed hero out of view.</summary>
    [Theory]
    [InlineData("FallForwardAndGetUp")]
    [InlineData("Freeze duration 1")]
    [InlineData("Grabbed duration 1")]
    public void WhirlDoesNotThrowHeldOrLyingHero(string effect)
    {
        _hero.EffectManager.AddEffect(Effects.Parse($"effect_type {effect}"), Guid.NewGuid());
        // The ground height is measured after the effect has run for 10 frames, so a change of
        // posture isn't mistaken for a throw.
        _world.Step(10);
        var groundY = _hero.Position2D.Y;
        SmartPool.Instance.Spawn(World.Assets.Template("campaign/traps/whirl")!, _hero.Transform.Position, Quaternion.Identity);
        _world.Step(20);
        Assert.Equal(groundY, _hero.Position2D.Y, 0.1f);
    }

    /// <summary>Interrupting the spawn animation would leave the hero without control; interrupting a skill would waste it.</summary>
    [Fact]
    public void WhirlInterruptsNeitherSpawnNorSkill()
    {
        var whirl = World.Assets.Template("campaign/traps/whirl")!;
        _hero.EnterBattle();
        SmartPool.Instance.Spawn(whirl, _hero.Transform.Position, Quaternion.Identity);
        // After 130 frames the spawn must have ended normally, which gives the player control.
        _world.Step(130);
        Assert.True(_hero.State.IsControlled);
        _hero.PlayerActionController.UseSwitchInSkill();
        // A second whirl is spawned right after the skill has started, and ten frames later the
        // skill must still be running.
        SmartPool.Instance.Spawn(whirl, _hero.Transform.Position, Quaternion.Identity);
        _world.Step(10);
        Assert.True(_hero.State.IsUsingSkill);
    }

    /// <summary>The attacker's data defines the effects, not the projectile.</summary>
    [Theory]
    [InlineData("effect_type Stun duration 0.8", 0, true)]
    [InlineData("effect_type StatChanger duration 0.8 stat_id MoveSpeed calculation PercentAdd value -0.5", 0.5f, false)]
    public void ProjectilesCanStunAndSlow(string effect, float slowdown, bool isStunned)
    {
        var speed = _hero.Stats.MoveSpeed.Value;
        var projectile = SmartPool.Instance.Spawn<Bullet>(World.Assets.Template("effects/shots/arrow")!,
            new Vector3(_hero.Middle + new Vector2(3, 0), 0), Quaternion.Identity);
        // The effect is handed over with the damage before the flight, so the same arrow can stun
        // or slow.
        projectile.SetDamage(new AttackerDamage { Effects = [Effects.Parse(effect)] });
        projectile.Fly(_hero.Middle);
        _world.StepUntil(() => _hero.EffectManager.Effects.Count > 0);
        // Waits until the hero has recovered from the hit itself.
        _world.Step(25);
        // Both effects last 0.8 seconds, which is 48 frames. After 25 frames they still apply, and
        // a value of -0.5 leaves speed * (1 - 0.5). After 55 frames the former speed must be back.
        Assert.Equal((speed * (1 - slowdown), isStunned), (_hero.Stats.MoveSpeed.Value, _hero.IsStunned()));
        _world.Step(30);
        Assert.Equal((speed, false), (_hero.Stats.MoveSpeed.Value, _hero.IsStunned()));
    }

    /// <summary>The blast must also start small when it is reused from the pool.</summary>
    [Theory]
    [InlineData("numea_blast", 3)]
    [InlineData("plague_cloud", 2.7f)]
    public void ExpandingBlastHitsNearTargetsFirst(string effect, float farDistance)
    {
        // One near and two far blasts run one after the other, each giving the number of frames
        // until its first hit. The repeated distance shows whether a reused blast behaves like a
        // fresh one.
        var delays = new[] { 0.5f, farDistance, farDistance }.Select(distance =>
        {
            var (hits, frames) = (0, 0);
            // Each run has its own counter. Handlers of earlier runs stay subscribed but only
            // change their own variables.
            _hero.CombatEvents.Subscribe(CharacterEventType.OnTakeHitAttack, (_, _) => hits++);
            var blast = SmartPool.Instance.Spawn<DamageController>(World.Assets.Template("effects/enemy/" + effect)!,
                _hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity);
            blast.SetDamage(new AttackerDamage());
            // The limit of 60 frames ends the loop if the blast never hits; the result of 60 then
            // fails the range checks.
            for (; hits == 0 && frames < 60; frames++) _world.Step();
            // Lets the blast finish before the next one is spawned.
            _world.Step(150);
            // The list is built here, which runs the simulations exactly once and in order.
            return frames;
        }).ToList();
        Assert.InRange(delays[0], 1, 4);
        Assert.All(delays[1..], delay => Assert.InRange(delay, 6, 12));
    }

    /// <summary>The ground touches the plant all the time.</summary>
    [Fact]
    public void PlantRustlesWhenHeroEntersIt()
    {
        // Only the height is replaced, by one cell, so that the plant stands on the ground 4 units
        // away from the hero.
        var position = _hero.Transform.Position with { Y = HeroBattle.CellSize } + new Vector3(4, 0, 0);
        var rustle = World.Assets.Template("campaign/props/grass")!.Create(position, Quaternion.Identity).Get<SoundSource>()!;
        for (var frame = 0; frame < 60; frame++)
        {
            _world.Step();
            // Checked in each frame, because a short sound could otherwise start and end
            // unnoticed.
            Assert.False(rustle.IsPlaying);
        }
        _hero.SetPosition(position);
        _world.Step(3);
        Assert.True(rustle.IsPlaying);
    }

    /// <summary>The second flash starts before the first has faded.</summary>
    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(1, 0.65f)]
    public void ThunderCloudFlashesOnceOrTwice(float secondFlashChance, float seconds)
    {
        // With a chance of 0 or 1 the random choice is certain, so the number of flashes is known.
        var sky = Template.FromText($"""
            <object>
              <SoundSource /><DistantLightning clouds="cloud" thunder="." secondFlashChance="{secondFlashChance}" />
              <object name="cloud"><SpriteRenderer sprite="fx/glow" /></object>
            </object>
            """).Create();
        var (cloud, litFrames) = (sky.Child("cloud")!.Get<SpriteRenderer>()!, 0);
        _world.StepUntil(() => cloud.Enabled);
        // Counts the frames in which the cloud stays visible without a break. One flash gives
        // about 30, two overlapping ones about 39 instead of 60; the tolerance is a little over
        // two frames.
        for (; cloud.Enabled; litFrames++) _world.Step();
        Assert.Equal(seconds, litFrames / 60f, 0.04f);
    }
}
