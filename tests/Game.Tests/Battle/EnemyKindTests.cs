using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Every kind of enemy with all that it can do, as an elite, which can do most.</summary>
public sealed class EnemyKindTests : IDisposable
{
    /// <summary>Frames in which whoever was thrown is on his feet again.</summary>
    private const int Recovery = 260;

    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;

    public EnemyKindTests()
    {
        World.Assets.Template("effects/battle")!.Create();
        _hero = HeroBattle.Begin(string.Join('\n', [.. Enumerable.Repeat("#..............................................#", 8), new string('#', 48)]), column: 20).Hero;
        _world.Step(130);
    }

    public static TheoryData<EnemyIdEnum> Kinds => [.. Enum.GetValues<EnemyIdEnum>().Where(kind =>
        File.Exists(Path.Combine(TestWorld.ContentFolder, "enemy", $"{kind.ToString().ToLowerInvariant()}.xml")))];

    public void Dispose() => _world.Dispose();

    /// <summary>Whatever it does reaches who stands where it is used. However it ends, the hero is free, upright and on the ground afterwards.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void NothingIsLeftOfWhatItDoes(EnemyIdEnum kind)
    {
        var faults = new List<string>();
        var place = _hero.Transform.Position;
        foreach (var skill in Make(kind, 3).Skills.Select(skill => skill.Slot).Distinct())
            foreach (var end in Enum.GetValues<End>())
            {
                _hero.SetPosition(place);
                _hero.RecoveryFullHP();
                var enemy = Make(kind, Distance(kind, skill));
                if (enemy.GetSkill(skill) is not { Info: { } info }) continue;
                enemy.Cast(enemy.GetSkill(skill)!);
                if (end == End.PlayedOut) _world.StepUntil(() => enemy.Skill is null);
                else
                {
                    _world.Step(50);
                    if (end == End.Killed) enemy.OnDead(default);
                    else enemy.HitReaction.Fly(HitWeight.Heavy, isLeft: false);
                }
                _world.Step(Recovery);
                if (enemy.Skill is not null) faults.Add($"{skill} {end}: it goes on");
                if (end == End.PlayedOut && info.Damages.Count > 0 && _hero.Stat.Health.Percent == 1) faults.Add($"{skill}: hurts nobody");
                if (_hero.IsStunned() || !_hero.State.IsGrounded || !_hero.TakesHits || _hero.State.IsDead) faults.Add($"{skill} {end}: the hero isn't as before");
                if (end != End.Killed && enemy.Holds.Has(Hold.Immortal | Hold.Unhurtable | Hold.Still | Hold.Weightless)) faults.Add($"{skill} {end}: something holds it");
                enemy.DeSpawnSceneObject();
            }
        Assert.Empty(faults);
    }

    private static float Distance(EnemyIdEnum kind, int slot) =>
        Loaders.SkillEnemies.Get()!.GetSkillEnemy((int)kind, slot, DifficultLevel.Normal, isMiniBoss: true) is { } row
            ? Math.Clamp(row.MaxRange * 0.7f, row.MinRange + 0.2f, 6)
            : 2;

    /// <summary>Out of the pool, on its feet, looking at the hero.</summary>
    private EnemyController Make(EnemyIdEnum kind, float distance)
    {
        var enemy = SmartPool.Instance.Spawn<EnemyController>(kind.Template(), _hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity);
        enemy.InitStatLevel(1, isSpecial: true);
        enemy.OnSpawn();
        enemy.SetShowTime(false);
        enemy.SpineController.ClearTracks();
        enemy.Holds.Clear();
        enemy.SetPlayerFlip(true);
        enemy.Target = _hero;
        if (enemy.Object.Get<Driver>() == null) enemy.Object.Add<Driver>(driver => driver.Enemy = enemy);
        _world.StepUntil(() => enemy.State.IsGrounded);
        return enemy;
    }

    private enum End
    {
        PlayedOut,
        Killed,
        Thrown,
    }

    /// <summary>It moves, and has no mind.</summary>
    private sealed class Driver : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();
    }
}
