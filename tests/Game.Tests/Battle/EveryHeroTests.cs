namespace Eightfold.Tests;

/// <summary>Each hero has all that he needs to be played.</summary>
public sealed class EveryHeroTests : IDisposable
{
    private readonly GameWorld _world = new();

    public static TheoryData<int> Ids => [.. Enumerable.Range(0, 8)];

    public void Dispose() => _world.Dispose();

    [Theory, MemberData(nameof(Ids))]
    public void AHeroRunsJumpsDashesAndStrikes(int id)
    {
        var hero = HeroBattle.Begin("####################").Hero;
        hero.LoadDataHero(new PlayerHero(id));
        hero.UpdateInfo();
        hero.GamePlayStart();
        _world.StepUntil(() => hero.State.IsControl);

        var played = new HashSet<string>();
        hero.SkeletonAnimation.Started.Add(entry => played.Add(entry.Name));
        // Held or pressed, one after the other.
        foreach (var (key, held, pause) in new[] { (Key.D, 20, 4), (Key.Space, 12, 8), (Key.Space, 12, 70), (Key.X, 2, 70), (Key.Z, 90, 60), (Key.Space, 12, 0), (Key.Z, 2, 90) })
        {
            _world.Input.Hold(key);
            _world.Step(held);
            _world.Input.Release(key);
            _world.Step(pause);
        }
        Assert.Superset(new HashSet<string>(["run", "jump_start", "double_jump", "dash", "attack_a", "attack_b", "air_attack_a", "idle"]), played);
        Assert.Equal("idle", hero.SkeletonAnimation.Playing(SpineController.MainTrack));
        Assert.True(hero.State is { IsGrounded: true, IsAttack: false, IsJumpAttack: false });
        Assert.Empty(_world.Complaints);
    }
}
