/*
 * Runs each skill key of each playable hero twice with the same hero object, once facing right and
 * once facing left, and compares how far the hero and his hitboxes get. Deeds supplies the pairs
 * of hero and key. Perform has to reset what the previous run changed: it reseeds the random
 * numbers, reloads the hero and puts him back at the start.
 */
namespace Eightfold.Tests;

/// <summary>Attacks to the left have to mirror those to the right.</summary>
public sealed class MirrorTests : IDisposable
{
    private readonly GameWorld _world = new();

    public static TheoryData<int, Key> Deeds
    {
        get
        {
            var deeds = new TheoryData<int, Key>();
            for (var hero = 0; hero < PlayerHeroes.PlayableCount; hero++)
                foreach (var key in (ReadOnlySpan<Key>)[Key.Z, Key.Q, Key.W, Key.E, Key.R])
                    deeds.Add(hero, key);
            return deeds;
        }
    }

    public void Dispose() => _world.Dispose();

    /// <summary>Compares the distance that the hero moves, and how far hitboxes reach in front and behind.</summary>
    [Theory, MemberData(nameof(Deeds))]
    public void BothSidesAreAlike(int id, Key key)
    {
        // Tolerance, because an event may come one step later.
        const float Step = 0.7f;
        // The ground is 2 * 60 + 1 = 121 cells long, so column 60 has 60 cells on either side and
        // neither direction meets an edge sooner.
        const int Middle = 60;
        World.Assets.Template("effects/battle")!.Create();
        var hero = HeroBattle.Begin(new string('#', 2 * Middle + 1), column: Middle).Hero;
        var start = hero.Transform.Position;
        var (right, left) = (Perform(isLeft: false), Perform(isLeft: true));
        Assert.Equal(right.Distance, left.Distance, Step);
        Assert.Equal(right.Behind, left.Behind, Step);
        Assert.Equal(right.Ahead, left.Ahead, Step);
        // Behind is at most 0 and Ahead at least 0, so this fails only if both stayed 0. Without
        // it, two runs without any hitbox would pass as alike.
        Assert.True(right.Ahead > right.Behind);

        (float Distance, float Behind, float Ahead) Perform(bool isLeft)
        {
            RandNumber.ResetRandom(1);
            hero.LoadDataHero(new PlayerHero(id) { Level = 30, Skills = new() { [1] = 1, [4] = 1, [7] = 1, [10] = 1 } });
            hero.UpdateInfo();
            hero.GamePlayStart();
            _world.StepUntil(() => hero.State.IsControlled);
            hero.Transform.Position = start;
            hero.SetPlayerFlip(isLeft);
            var (behind, ahead) = (0f, 0f);
            _world.Input.Hold(key);
            for (var frame = 0; frame < 180; frame++)
            {
                // Z stays held for 120 frames, the other keys only for 2.
                if (frame == (key == Key.Z ? 120 : 2)) _world.Input.Release(key);
                _world.Step();
                var found = new List<DamageController>();
                World.Scenes.FindAll(found);
                foreach (var hit in found)
                    if (hit.Object.Get<Collider>() is { Enabled: true } reach)
                        (behind, ahead) = (Math.Min(behind, GetOffset(reach.Bounds.Center.X)), Math.Max(ahead, GetOffset(reach.Bounds.Center.X)));
            }
            var way = GetOffset(hero.Transform.Position.X);
            // Lets the deed run out, so that nothing of it is measured in the next run.
            _world.Step(400);
            return (way, behind, ahead);

            // Distances count in the facing direction: 3 units to the left give +3 when facing
            // left.
            float GetOffset(float x) => (x - start.X) * (isLeft ? -1 : 1);
        }
    }
}
