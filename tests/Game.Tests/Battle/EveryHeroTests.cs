/*
 * Runs basic play checks for each playable hero in a simulated world that advances only when a
 * test steps it. The tests share one order of setup: start a map drawn as text, load the hero,
 * recalculate his stats, enter battle, then step until he is controlled. Only after that do they
 * press keys and look at animations, position and state. xUnit creates a new instance for each
 * theory case, so a hero never inherits the world of the previous one.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Basic movement and attacks of every hero.</summary>
public sealed class EveryHeroTests : IDisposable
{
    private readonly GameWorld _world = new();

    /// <summary>
    /// Hero ids run from 0 to PlayableCount - 1. EverySkillTests reads this member too, through
    /// MemberType.
    /// </summary>
    public static TheoryData<int> Ids => [.. Enumerable.Range(0, PlayerHeroes.PlayableCount)];

    public void Dispose() => _world.Dispose();

    [Theory, MemberData(nameof(Ids))]
    public void EveryHeroCanRunJumpDashAndAttack(int id)
    {
        var hero = HeroBattle.Start("####################").Hero;
        hero.LoadHero(new PlayerHero(id));
        hero.RecalculateStats();
        hero.EnterBattle();
        _world.StepUntil(() => hero.State.IsControlled);

        // Collection starts after the hero is controlled, so "idle" gets into the set only if an
        // idle animation starts again after some action.
        var playedAnimations = new HashSet<string>();
        // The combo is chosen at random. Animations of the second one end in _2.
        hero.SkeletonAnimation.Started.Add(entry => playedAnimations.Add(entry.Name.Replace("_2", "")));
        // Key, frames to hold it, frames to wait.
        foreach (var (key, holdFrames, waitFrames) in new[] { (Key.D, 20, 4), (Key.Space, 12, 8), (Key.Space, 12, 70), (Key.X, 2, 70), (Key.Z, 90, 60),
            (Key.Space, 12, 0),
            (Key.Z, 2, 90) }) _world.Press(key, holdFrames, framesAfterRelease: waitFrames);
        // The first argument is the required subset, so extra animations are allowed. The second
        // Space comes 20 frames after the first, while he is still in the air, which gives the
        // double jump. The third has no wait, so the Z after it becomes an air attack. Holding Z
        // for 90 frames carries the combo from attack_a on to attack_b.
        Assert.Superset(new HashSet<string>(["run", "jump_start", "double_jump", "dash", "attack_a", "attack_b", "air_attack_a", "idle"]), playedAnimations);
        Assert.Equal("idle", hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack));
        Assert.True(hero.State is { IsGrounded: true, IsAttacking: false, IsAirAttacking: false });
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>Without an animation, the hero would fall in a frozen pose.</summary>
    [Theory, MemberData(nameof(Ids))]
    public void HeldAttackAlwaysPlaysAnimationInAir(int id)
    {
        var hero = HeroBattle.Start("####################").Hero;
        hero.LoadHero(new PlayerHero(id));
        hero.RecalculateStats();
        hero.EnterBattle();
        _world.StepUntil(() => hero.State.IsControlled);
        hero.SetPosition(hero.Transform.Position + new Vector3(0, 8, 0));
        // Lets him leave the ground state first. If IsGrounded were still true, the loop below
        // would end without checking a single frame.
        _world.Step(2);
        _world.Input.Hold(Key.Z);
        while (!hero.State.IsGrounded)
        {
            _world.Step();
            // One of the two tracks is enough, since an attack may play on either. The step in
            // which he lands is checked as well, because IsGrounded is read before the step.
            Assert.Contains([UnitAnimator.MainTrack, UnitAnimator.AttackTrack], track => hero.SkeletonAnimation.CurrentAnimation(track) != "");
        }
    }

    /// <summary>Some heroes shoot at chest height.</summary>
    [Theory, MemberData(nameof(Ids))]
    public void FirstAttackHitsLowObjects(int id)
    {
        World.Assets.Template("effects/battle")!.Create();
        var hero = HeroBattle.Start("####################").Hero;
        hero.LoadHero(new PlayerHero(id));
        hero.RecalculateStats();
        hero.EnterBattle();
        _world.StepUntil(() => hero.State.IsControlled);
        // Both objects stand at the same spot to his right, so a single attack has to reach both.
        var objects = new[] { "hidden_box", "cannon" }.Select(name =>
            World.Assets.Template("campaign/props/" + name)!.Create(hero.Transform.Position + new Vector3(1.5f, 0, 0), Quaternion.Identity)).ToList();
        // With a durability of 1, the one short attack below is enough for the box.
        objects[0].Get<HiddenBox>()!.Durability = 1;
        _world.Press(Key.Z, frames: 2, framesAfterRelease: 40);
        Assert.DoesNotContain(objects, static target => target.ActiveSelf);
    }

    /// <summary>Regular hits interrupt some of the hero's actions.</summary>
    [Theory, MemberData(nameof(Ids))]
    public void RandomInputNeverLeavesHeroStuck(int id)
    {
        const int Width = 40;
        // The walls are too high to jump over.
        var walls = string.Concat(Enumerable.Repeat("#" + new string('.', Width) + "#\n", 10));
        // The map is Width + 2 columns wide: a wall on each side and a solid floor as the last
        // row. He starts in the middle.
        var hero = HeroBattle.Start(walls + new string('#', Width + 2), column: Width / 2).Hero;
        var playerHero = new PlayerHero(id) { Level = 60 };
        playerHero.LearnUnlockedSkills(SkillConfig.Instance);
        hero.LoadHero(playerHero);
        hero.RecalculateStats();
        hero.EnterBattle();
        _world.StepUntil(() => hero.State.IsControlled);

        Key[] keys = [Key.A, Key.D, Key.Space, Key.X, Key.Z, Key.S, Key.D1, Key.D2, Key.D3, Key.D4];
        // Seeded with the hero's id, so a failure repeats with the same input.
        var random = new Random(id);
        for (var round = 0; round < 8; round++)
        {
            for (var frame = 0; frame < 300; frame++)
            {
                var key = keys[random.Next(keys.Length)];
                // One key changes per frame and is held with a chance of one in three, so about
                // three of the ten keys are down at a time.
                if (random.Next(3) == 0) _world.Input.Hold(key);
                else _world.Input.Release(key);
                _world.Step();
                // Flinches at frames 0, 90, 180 and 270 of each round.
                if (frame % 90 == 0) hero.HitReaction.Flinch(HitWeight.Normal, pushesLeft: random.Next(2) == 0);
            }
            // A key that stayed down would keep him acting during the pause and distort the walk
            // that follows.
            foreach (var key in keys) _world.Input.Release(key);
            _world.Step(400);
            var start = hero.Transform.Position.X;
            // He walks towards the middle of the room, so that a nearby wall isn't mistaken for
            // being stuck.
            var directionKey = start < Width / 2 * HeroBattle.CellSize ? Key.D : Key.A;
            _world.Press(directionKey, 30);
            Assert.True(MathF.Abs(hero.Transform.Position.X - start) > 3,
                $"round {round}: he is stuck in "
                    + $"{hero.SkeletonAnimation.CurrentAnimation(0)}{hero.SkeletonAnimation.CurrentAnimation(1)}{hero.SkeletonAnimation.CurrentAnimation(2)}");
            // Actions may change gravity and animation speed. Both must be back to normal even if
            // a hit cut the action short.
            Assert.Equal((UnitMovement.DefaultGravityFactor, 1f), (hero.Movement.GravityFactor, hero.SkeletonAnimation.TimeScale));
        }
    }
}
