/*
 * Performs the same attack to the right and to the left, and compares the results after mirroring.
 * HeroAttacks combines the playable heroes with five keys. One hero object serves both runs, so
 * Perform first restores random numbers, hero, position and direction, and lets the world run on
 * afterwards.
 */
namespace Eightfold.Tests;

/// <summary>Attacks to the left have to mirror those to the right.</summary>
public sealed class AttackSymmetryTests : IDisposable
{
    private readonly GameWorld _world = new();

    public static TheoryData<int, Key> HeroAttacks
    {
        get
        {
            var attacks = new TheoryData<int, Key>();
            for (var hero = 0; hero < PlayerHeroes.PlayableCount; hero++)
                foreach (var key in (ReadOnlySpan<Key>)[Key.Z, Key.Q, Key.W, Key.E, Key.R])
                    attacks.Add(hero, key);
            return attacks;
        }
    }

    public void Dispose() => _world.Dispose();

    /// <summary>Compares how far the hero moves, and how far the hitboxes reach in front and behind.</summary>
    [Theory, MemberData(nameof(HeroAttacks))]
    public void AttacksAreSymmetrical(int id, Key key)
    {
        // Tolerance, because an event may come one step later.
        const float Tolerance = 0.7f;
        const int MiddleColumn = 60;
        World.Assets.Template("effects/battle")!.Create();
        // The map has 121 columns and the hero stands at index 60, with the same room on both
        // sides.
        var hero = HeroBattle.Start(new string('#', 2 * MiddleColumn + 1), column: MiddleColumn).Hero;
        var start = hero.Transform.Position;
        var (right, left) = (Perform(facesLeft: false), Perform(facesLeft: true));
        Assert.Equal(right.Distance, left.Distance, Tolerance);
        Assert.Equal(right.Behind, left.Behind, Tolerance);
        Assert.Equal(right.Ahead, left.Ahead, Tolerance);
        // Behind is at most 0 and Ahead at least 0, so this fails only if both are 0, as when no
        // hitbox appeared at all.
        Assert.True(right.Ahead > right.Behind);

        (float Distance, float Behind, float Ahead) Perform(bool facesLeft)
        {
            // The same seed for both directions, so that random choices don't cause a difference.
            RandNumber.ResetRandom(1);
            hero.LoadHero(new PlayerHero(id) { Level = 30, LevelsBySkill = new() { [1] = 1, [4] = 1, [7] = 1, [10] = 1 } });
            hero.RecalculateStats();
            hero.EnterBattle();
            _world.StepUntil(() => hero.State.IsControlled);
            hero.Transform.Position = start;
            hero.SetFacingLeft(facesLeft);
            var (behind, ahead) = (0f, 0f);
            _world.Input.Hold(key);
            for (var frame = 0; frame < 180; frame++)
            {
                // Z is held for 120 frames, the other keys for 2.
                if (frame == (key == Key.Z ? 120 : 2)) _world.Input.Release(key);
                _world.Step();
                var damageObjects = new List<DamageController>();
                World.Scenes.FindAll(damageObjects);
                // Measures the centers of enabled hitboxes, not their edges.
                foreach (var damageObject in damageObjects)
                    if (damageObject.Object.Get<Collider>() is { Enabled: true } hitbox)
                        (behind, ahead) = (Math.Min(behind, GetOffset(hitbox.Bounds.Center.X)), Math.Max(ahead, GetOffset(hitbox.Bounds.Center.X)));
            }
            var distance = GetOffset(hero.Transform.Position.X);
            // Lets remaining effects end before the next run. The distance was measured before.
            _world.Step(400);
            return (distance, behind, ahead);

            // Positive means in front of the hero. If he starts at 10 and faces left, x = 7 gives
            // 3.
            float GetOffset(float x) => (x - start.X) * (facesLeft ? -1 : 1);
        }
    }
}
