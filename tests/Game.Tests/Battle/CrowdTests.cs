using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Groups of enemies that attack a hero from the same side.</summary>
public sealed class CrowdTests
{
    private const int Fights = 12, Frames = 1500;

    /// <summary>Maximum fraction of frames in which enemies overlap. Above 0, because they pass each other.</summary>
    private const float Most = 0.05f;

    /// <summary>The enemies must keep attacking and take turns, but rarely cover each other.</summary>
    [Theory]
    [InlineData("walker walker walker walker", false)]
    [InlineData("walker sword walker sword walker", false)]
    [InlineData("walker walker walker walker", true)]
    [InlineData("walker sword walker sword walker", true)]
    [InlineData("runner walker helldog sword exploder", false)]
    public void ACrowdDoesntHideItself(string kinds, bool isElite)
    {
        var (hidden, struck, strikes, hits) = (0, 0, 0, 0);
        for (var seed = 1; seed <= Fights; seed++)
        {
            using var world = new GameWorld();
            RandNumber.ResetRandom(seed);
            var hero = HeroBattle.Begin(new string('#', 60), column: 14).Hero;
            world.StepUntil(() => hero.State.IsControlled);
            hero.Statuses.Request("test", UnitStatus.CCImmune);
            EnemyController[] crowd =
                [.. kinds.Split(' ').Select((kind, i) => HeroBattle.Bring(hero, kind, hero.Transform.Position + new Vector3(5 + 2 * i, 0, 0), isElite))];
            var fighters = new HashSet<EnemyController>();
            for (var frame = 0; frame < Frames; frame++)
            {
                if (hero.Stat.Health.Percent < 1) hits++;
                hero.RecoveryFullHP();
                var before = crowd.Count(enemy => enemy.CurrentSkill is not null);
                world.Step();
                var now = crowd.Where(enemy => enemy.CurrentSkill is not null).ToList();
                fighters.UnionWith(now);
                strikes += Math.Max(0, now.Count - before);
                if (HideEachOther(crowd)) hidden++;
            }
            struck += fighters.Count;
        }
        var share = hidden / (float)(Fights * Frames);
        var told = $"{share:0.000} hidden, {struck} of {Fights * kinds.Split(' ').Length} have struck, {strikes} blows, {hits} hits";
        Assert.True(share < Most && struck > Fights * 2 && strikes > Frames / 60 * Fights / 3, told);
    }

    [Fact]
    public void NobodyIsCrowdedIntoAHole()
    {
        using var world = new GameWorld();
        var hero = HeroBattle.Begin(new string('#', 21), column: 14).Hero;
        world.StepUntil(() => hero.State.IsControlled);
        hero.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Immortal);
        EnemyController[] crowd = [.. Enumerable.Range(2, 5).Select(x => HeroBattle.Bring(hero, "walker", hero.Transform.Position + new Vector3(x, 0, 0)))];
        world.Step(Frames);
        Assert.All(crowd, enemy => Assert.True(enemy.Position2D.Y > 0));
    }

    /// <summary>Whether any two enemies overlap by more than a third of their width.</summary>
    private static bool HideEachOther(EnemyController[] crowd)
    {
        for (var i = 0; i < crowd.Length; i++)
            for (var k = 0; k < i; k++)
            {
                var (one, other) = (crowd[i].LinksHelper.AnimationCollider!.Bounds, crowd[k].LinksHelper.AnimationCollider!.Bounds);
                var overlap = (one.Width + other.Width) / 2 - Math.Abs(one.Center.X - other.Center.X);
                if (overlap > Math.Min(one.Width, other.Width) / 3) return true;
            }
        return false;
    }
}
