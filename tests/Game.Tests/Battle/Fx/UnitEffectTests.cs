/*
 * Checks effects that are attached to units or played beside them: where they sit, when they start
 * and end, and whether they are right again on reuse. The tests put an enemy 4 units from the
 * hero, or play an effect at his position, and step the world to just before and just after the
 * expected moment. Enemies created directly from a template need OnSpawn and the end of their
 * appearance before they are used.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Visual effects attached to units.</summary>
public sealed class UnitEffectTests : HeroTestBase
{
    /// <summary>The effect appears only on units that match its elite filter, and at the specified skeleton part.</summary>
    [Theory]
    [InlineData(EliteFilter.Both, false, true)]
    [InlineData(EliteFilter.Normal, false, true)]
    [InlineData(EliteFilter.Normal, true, false)]
    [InlineData(EliteFilter.MiniBoss, false, false)]
    [InlineData(EliteFilter.MiniBoss, true, true)]
    public void EffectAppearsAtItsAnimationFrame(EliteFilter applyFor, bool isElite, bool isShown)
    {
        // Adds a frame effect to the ordinary walker, due at frame 15 of its attack and attached
        // to its head.
        var enemy = Template.FromText($"""
            <use template="enemy/walker"><FrameEffectPlayer><effects>
              <effect anim="attack" frame="15" effect="effects/common/shockwave" part="head" isChild="true" applyFor="{applyFor}" />
            </effects></FrameEffectPlayer></use>
            """).Create(_hero.Transform.Position + new Vector3(4, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
        enemy.SetStatLevel(1, isElite);
        enemy.OnSpawn();
        enemy.SetAppearing(false);
        // Clearing the tracks first makes the attack start from its beginning, so that the steps
        // below match its frames.
        enemy.Animator.ClearTracks();
        enemy.Animator.SetAnimation(UnitAnimator.MainTrack, "attack");
        _world.Step(13);
        Assert.Null(FindEffect());
        // The checks at 13 and 17 steps enclose frame 15, so an effect that comes too early fails
        // as well as one that comes too late.
        _world.Step(4);
        Assert.Equal(isShown, FindEffect() != null);
        if (!isShown) return;
        _world.Step(12);
        var position = FindEffect()!.Transform.Position;
        // The head has moved on for 12 more steps, so the effect matches its tip only if it
        // follows the part.
        Assert.Equal(0, Vector2.Distance(enemy.SkeletonAnimation.Part("head")!.Tip, new Vector2(position.X, position.Y)), 0.05f);

        SceneObject? FindEffect() => enemy.Object.GetInChildren<VisualEffect>()?.Object;
    }

    /// <summary>The skeleton's root can be far away from the part that heroes can hit, as with Lamia's guards.</summary>
    [Theory]
    [InlineData("walker")]
    [InlineData("lamiaprotector")]
    [InlineData("lamiatrap")]
    public void StatusEffectIsShownOnBody(string kind)
    {
        var enemy = HeroBattle.SpawnEnemy(_hero, kind, _hero.Transform.Position + new Vector3(4, 0, 0));
        enemy.SetFacingLeft(true);
        enemy.EffectManager.AddEffect(Effects.Parse("effect_type Poison duration 1 value 0"), Guid.NewGuid());
        var position = enemy.GetStatusEffectVisual(new VfxEffectDisplay(EffectId.Poison, -1))!.Transform.Position;
        // Only X is compared, with the centre of the hit collider and not with the enemy's own
        // position.
        Assert.Equal(enemy.Links.HitCollider!.Bounds.Center.X, position.X, 0.1f);
    }

    /// <summary>The time that a projectile hovers is random. Its image must not stay behind when it flies off.</summary>
    [Fact]
    public void DurationCanChangeAfterStart()
    {
        var moth = BattleFx.Instance.Play("effects/enemy/thanatos_moth_waits", _hero.Position2D);
        // Set after Play has already started the effect. The checks at 28 and 32 steps enclose the
        // new half second.
        moth.Get<VisualEffect>()!.Seconds = 0.5f;
        _world.Step(28);
        Assert.True(moth.IsActive);
        _world.Step(4);
        Assert.False(moth.IsActive);
    }

    /// <summary>The bolt must be visible again when the effect is reused.</summary>
    [Fact]
    public void LightningIsHeardLongerThanItIsSeen()
    {
        for (var i = 0; i < 2; i++)
        {
            var lightning = BattleFx.Instance.Play("effectgfx/lightning", _hero.Position2D);
            Assert.NotNull(lightning.GetInChildren<Lightning>());
            // By now the bolt must be hidden while the effect itself stays active for its sound.
            _world.Step(60);
            Assert.Null(lightning.GetInChildren<Lightning>());
            Assert.True(lightning.Get<SoundSource>()!.IsPlaying);
            // Waits until the effect has ended, so that the second pass can reuse it and would
            // find a bolt that was left hidden.
            _world.StepUntil(() => !lightning.IsActive);
        }
    }

    /// <summary>Each hero's marks have their own icon. They don't overlap, and their order stays the same when the enemy turns round.</summary>
    [Fact]
    public void MarkIconsDependOnHero()
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create(_hero.Transform.Position + new Vector3(4, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetAppearing(false);
        var mark = Effects.Parse("effect_type ExplosionMark stack_type RESET_TIME_STACK_VALUE step 4 range 2 damage_type PureDamage value 1");
        foreach (var (hero, iconName) in new[] { (2, "fx/crescent"), (4, "fx/flower"), (0, "fx/star") })
        {
            var owner = HeroBattle.SpawnHero(_hero.Transform.Position);
            owner.LoadHero(new PlayerHero(hero));
            for (var i = 0; i < 2; i++) enemy.EffectManager.AddEffect(mark, owner.UnitGuid, new AttackerDamage { Attacker = owner });
            // Turning once per pass means that the order of the icons is checked for both facings.
            enemy.SetFacingLeft(!enemy.State.IsFacingLeft);
            _world.Step(2);
            var icons = new List<SpriteRenderer>();
            enemy.Object.GetInChildren<MarkStackIcons>()!.Object.GetAllInChildren(icons);
            // A mark with 4 steps has 4 icons, and the two hits make 2 of them fully opaque.
            Assert.Equal((4, 2), (icons.Count, icons.Count(icon => icon.Color.A == 1)));
            Assert.All(icons, icon => Assert.Equal(World.Assets.Sprite(iconName), icon.Sprite));
            // World positions show the order as the player sees it. The local distance below must
            // exceed an icon's width, or they would overlap.
            Assert.True(icons[1].Transform.Position.X > icons[0].Transform.Position.X);
            Assert.True(icons[1].Transform.LocalPosition.X - icons[0].Transform.LocalPosition.X > icons[0].Size!.Value.X);
            // Otherwise the next hero's count would start with these marks still on the enemy.
            enemy.EffectManager.ClearAll();
        }
    }

    /// <summary>A hit that sets a mark also shows the health bar. Bosses have theirs in the HUD.</summary>
    [Theory]
    [MemberData(nameof(EnemyKindTests.Kinds), MemberType = typeof(EnemyKindTests))]
    public void MarksAreBelowHealthBar(EnemyIdEnum kind)
    {
        const float minDistance = 0.2f;
        var enemy = EnemyController.Spawn(kind.Template(), _hero.Transform.Position + new Vector3(4, 0, 0), level: 1, isElite: false);
        enemy.SetAppearing(false);
        if (enemy.IsBoss) return;
        enemy.EffectManager.AddEffect(Effects.Parse("effect_type ExplosionMark step 4"), Guid.NewGuid(), new AttackerDamage { Attacker = _hero });
        var marks = enemy.Object.GetInChildren<MarkStackIcons>()!.Transform.Position;
        // The marks must sit at least 0.2 below the health bar, but no more than 1 below the top
        // of the head, so they stay near it on enemies of different sizes.
        Assert.InRange(marks.Y, enemy.HeadPosition.Y - 1, enemy.HealthBar!.Transform.Position.Y - minDistance);
    }
}
