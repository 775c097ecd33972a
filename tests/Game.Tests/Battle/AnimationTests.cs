/*
 * Plays skeleton animations in a small world and checks their effects: sounds, control over the
 * hero, knock-back movement and the visibility of skeleton parts. The test framework creates a new
 * instance for each case, so the world in _world is not shared between cases. Nothing advances
 * unless a test steps this world, so the position of a step relative to a check matters. Tests of
 * knock-backs and reloading start from CreateIdleHero, which returns a stunned hero who has
 * finished his entrance.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Skeleton animations in a battle, and what they trigger.</summary>
public sealed class AnimationTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Replaces the skeleton's data first, and repeats the test after a deactivation, as by the object pool.</summary>
    [Fact]
    public void AnimationEventsPlaySoundsOnceSkeletonIsReady()
    {
        // Two entries are named "silent", the first without a clip. The test expects no sound for
        // this name, although the second entry has one.
        var effect = Template.FromText("""
            <object name="effect">
              <Skeleton data="vuru" />
              <AnimationEventSounds>
                <audioEventData><event event="silent" /><event event="silent" clip="hero/swing" /><event event="loud" clip="hero/swing" /></audioEventData>
              </AnimationEventSounds>
            </object>
            """).Create();
        var skeleton = effect.Get<Skeleton>()!;
        var sources = new List<SoundSource>();
        SoundManager.Instance.Object.GetAllInChildren(sources, includeInactive: false);
        skeleton.Data = World.Assets.Get<SkeletonData>("rezidu");
        for (var activation = 0; activation < 2; activation++)
        {
            // Directly after creation or reactivation, an event must not play anything yet. Three
            // frames later it must.
            Assert.False(PlaysSound("loud"));
            _world.Step(3);
            // The silent event has to be checked before the loud one, because PlaysSound would
            // also notice a sound that is still playing from an earlier call.
            Assert.False(PlaysSound("silent"));
            Assert.True(PlaysSound("loud"));
            effect.ActiveSelf = false;
            // The long wait lets the loud sound end, so that the next check only sees whether the
            // inactive object starts a new one.
            _world.Step(120);
            Assert.False(PlaysSound("loud"));
            effect.ActiveSelf = true;
        }
        Assert.Empty(_world.LoggedProblems);

        bool PlaysSound(string name)
        {
            // Sends the event directly instead of waiting for an animation to reach it. The result
            // is true if a source of the sound manager is playing, whichever event started it.
            skeleton.EventReached.Notify(new SkeletonEvent(skeleton.Play(0, "idle"), name));
            return sources.Exists(source => source.IsPlaying);
        }
    }

    /// <summary>The animation starts once, and again on request. An animation that the skeleton doesn't have is ignored.</summary>
    [Theory]
    [InlineData("run")]
    [InlineData("none_of_his")]
    public void SkeletonStartsItsConfiguredAnimation(string animation)
    {
        var figure =
            Template.FromText($"<object name=\"figure\"><Skeleton data=\"vuru\" /><AutoPlayAnimation animationName=\"{animation}\" /></object>").Create();
        var (skeleton, player, startCount) = (figure.Get<Skeleton>()!, figure.Get<AutoPlayAnimation>()!, 0);
        // The listener is added after creation, so the first start is only counted if it happens
        // during the following frames. For "run" this gives one start plus the requested one, 2 in
        // all.
        skeleton.Started.Add(_ => startCount++);
        _world.Step(5);
        player.StartsNextFrame = true;
        _world.Step(5);
        Assert.Equal(animation == "run" ? 2 : 0, startCount);
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>Enemies that come out of a fire skip their entrance, in which many of them climb out of the ground.</summary>
    [Fact]
    public void EnemyWithoutEntranceIsFirstSeenStanding()
    {
        var walker = EnemyController.Spawn(EnemyIdEnum.Walker.Template(), Vector3.Zero, level: 1, isElite: false);
        walker.SkipEntrance();
        var head = walker.SkeletonAnimation.Part("head")!;
        // Read before the first step, to capture the pose in which the enemy is first seen. A
        // climb out of the ground would move the head away from here.
        var firstPosition = head.Position;
        _world.Step(10);
        Assert.InRange(Vector2.Distance(firstPosition, head.Position), 0, 0.1f);
    }

    /// <summary>The player gets control when the spawn animation ends, so a missing animation must not delay this.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("none_of_his")]
    public void HeroWithoutSpawnAnimationBecomesControllable(string animation)
    {
        var hero = HeroBattle.Start("####").Hero;
        _world.StepUntil(() => hero.State.IsControlled);
        hero.Animator.Names.AnimAppear = animation;
        // The hero already had control after his regular entrance. Taking it away makes the second
        // wait depend on EnterBattle alone.
        hero.State.IsControlled = false;
        hero.EnterBattle();
        _world.StepUntil(() => hero.State.IsControlled);
        Assert.False(hero.PlayerState.IsAppearing);
    }

    /// <summary>A hero may spawn while the scene doesn't let any unit act yet.</summary>
    [Fact]
    public void StunnedHeroIdlesAfterSpawnAnimation()
    {
        var hero = HeroBattle.Start("####").Hero;
        hero.Statuses.Request("test", UnitStatus.Stunned);
        var animator = hero.Animator;
        _world.StepUntil(() => hero.State.IsControlled);
        _world.Step();
        // Idle first plays on the appear track while the main track is empty. The checks below
        // cover the handover: when the appear track has run empty, idle must still be playing.
        Assert.Equal((animator.Names.IdleAnim, ""),
            (animator.GetCurrentAnimation(UnitAnimator.AppearTrack), animator.GetCurrentAnimation(UnitAnimator.MainTrack)));
        _world.StepUntil(() => animator.GetCurrentAnimation(UnitAnimator.AppearTrack) == "");
        Assert.True(animator.IsIdlePlaying);
    }

    /// <summary>Loading another costume or hero must not register the listeners again.</summary>
    [Fact]
    public void SpawnAnimationIsReportedOnceAfterReloadingHero()
    {
        var (hero, _) = CreateIdleHero();
        var completedCount = 0;
        // Registered after the hero's first entrance, so that only the one requested below counts.
        BattleSignals.HeroEntranceEnded.Listen(hero, () => completedCount++);
        // Covers a costume, another hero, the way back, and loading the same hero twice in a row.
        // A listener added by one of these loads would raise the count above 1.
        foreach (var (id, costume) in ((int, int)[])[(0, 100), (1, 0), (0, 0), (0, 0)]) hero.LoadHero(new PlayerHero(id) { CostumeId = costume });
        hero.EnterBattle();
        _world.StepUntil(() => hero.State.IsControlled);
        _world.Step(120);
        Assert.Equal(1, completedCount);
    }

    [Fact]
    public void HitPauseDoesNotEndPlayersPause()
    {
        var pause = new SceneObject("pause").Add<HitPause>();
        pause.Freeze(3);
        _world.Step();
        // The player's pause begins one frame after the freeze. The end of the freeze must not set
        // the time scale back to 1 during the next ten frames.
        GameApp.PauseGame(pause.Object);
        _world.Step(10);
        Assert.Equal(0, World.Time.Scale.Value);
        GameApp.UnPauseGame(pause.Object);
        Assert.Equal(1, World.Time.Scale.Value);
    }

    [Fact]
    public void KnockedAwayHeroFallsAndGetsUp()
    {
        var (hero, animator) = CreateIdleHero();
        // Without a preceding knock-back, the call must leave the idle animation alone.
        animator.FallAfterKnockBack();
        Assert.True(animator.IsIdlePlaying);
        animator.StartKnockBack();
        Assert.Equal((animator.Names.AnimSoftKnockBack, true), (animator.GetCurrentAnimation(0), hero.Movement.IsKnockedBack));
        animator.FallAfterKnockBack();
        Assert.Equal((animator.Names.AnimHardKnockBack, false), (animator.GetCurrentAnimation(0), hero.Movement.IsKnockedBack));
        // Waits for the length of the fall plus one second, at 60 frames per second, and two
        // frames of reserve. A fall of 0.5 seconds would give 60 * 1.5 + 2 = 92 frames.
        _world.Step((int)(60 * (animator.GetAnimationDuration(animator.Names.AnimHardKnockBack) + 1)) + 2);
        Assert.Equal(animator.Names.AnimStandUpFromFace, animator.GetCurrentAnimation(0));
    }

    [Fact]
    public void KnockedDownHeroIsThrownUpFirst()
    {
        var (hero, animator) = CreateIdleHero();
        // Has to be read before the knock-down, since the hero must still be above this height
        // when the state becomes IsKnockedDown.
        var groundY = hero.Position2D.Y;
        hero.Links.KnockDownLift = 0.1f;
        animator.KnockDown();
        _world.StepUntil(() => hero.State.IsKnockedDown);
        Assert.True(hero.Position2D.Y > groundY + 0.5f);
        Assert.True(animator.IsKnockDownPlaying);
    }

    /// <summary>The hero flies backwards in a curve, or straight up.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void KnockedUpHeroFlies(bool isCurve)
    {
        var (hero, animator) = CreateIdleHero();
        var startPosition = hero.Position2D;
        animator.KnockUp(isCurve);
        _world.Step(15);
        Assert.Equal(animator.Names.AnimKnockUp, animator.GetCurrentAnimation(0));
        Assert.True(hero.Position2D.Y > startPosition.Y + 1);
        // The hero faces right, so backwards means a smaller X. Straight up, X must not decrease.
        Assert.Equal(isCurve, hero.Position2D.X < startPosition.X);
    }

    /// <summary>Attack animations show hidden parts again only on request.</summary>
    [Fact]
    public void NewAnimationsShowHiddenSkeletonParts()
    {
        var hero = HeroBattle.Start("####").Hero;
        var (animator, head) = (hero.Animator, hero.SkeletonAnimation.Part("head")!);
        // These have to show hidden parts by themselves, except PlaySkill, which needs resetParts.
        // The last check calls it without this argument and expects the head to stay hidden.
        Action[] animationStarts =
        [
            animator.PlayRun, animator.PlayWalk, animator.PlayDeath, animator.PlayRevival, animator.PlayAppear, animator.PlayStandUp,
            () => animator.PlaySkill("attack_a", resetParts: true),
        ];
        foreach (var startAnimation in animationStarts)
        {
            head.Visible = false;
            startAnimation();
            Assert.True(head.Visible);
        }
        head.Visible = false;
        animator.PlaySkill("attack_a");
        Assert.False(head.Visible);
    }

    private (PlayerController Hero, PlayerAnimator Animator) CreateIdleHero()
    {
        // Column 5 of 10 leaves floor on both sides for knock-backs.
        var hero = HeroBattle.Start("##########", column: 5).Hero;
        _world.StepUntil(() => hero.Animator.IsIdlePlaying);
        // The hero is stunned, so that neither input nor AI moves him.
        hero.Statuses.Request("test", UnitStatus.Stunned);
        return (hero, hero.Animator);
    }
}
