using System.Numerics;

namespace Eightfold;

/// <summary>Arena of a map. It spawns its waves of enemies, one after the other, once the player's hero has entered.</summary>
public sealed class ArenaController : SceneComponent
{
    /// <summary>Distance from the edge of the arena at which the hero counts as inside, so that the barriers rise behind the hero.</summary>
    private const float EntryDistance = 2;

    private const float TriggerHeight = 60, TriggerTop = 45;

    /// <summary>Distance below the barriers that close a shaft at which the hero counts as inside.</summary>
    private const float ShaftBarrierClearance = 3.4f;

    /// <summary>Maximum distance from a spawn position down to the ground.</summary>
    private const float GroundSearchDepth = 20;

    /// <summary>Seconds from the start of the fire or cocoon effect until the enemy appears.</summary>
    private const float FireSeconds = 0.5f, CocoonSeconds = 1;

    private readonly Dictionary<EnemySpawn, EnemyController> _sleepers = [];
    private readonly Dictionary<EnemySpawn, ClipPlayer> _cocoons = [];
    private readonly HashSet<EnemyController> _livingEnemies = [];
    private int _pendingSpawnCount;

    public int Index { get; private set; }

    /// <summary>The arena's area, barriers and upper positions on the map.</summary>
    public MapArena Arena { get; private set; } = null!;

    /// <summary>Spawn positions: see <see cref="SpawnPositions"/>.</summary>
    public IReadOnlyList<Vector2> SpawnPoints { get; private set; } = [];

    /// <summary>The arena's waves; null if the stage has none for it.</summary>
    public ZoneSpawn? WavePlan { get; set; }

    /// <summary>Returns the wave with a given index, after the planned ones; null if there are no more waves.</summary>
    public Func<int, List<EnemySpawn>?> GetExtraWave { get; set; } = _ => null;

    /// <summary>Called with the index of each wave before its first enemy appears.</summary>
    public Action<int>? WaveStarting { get; set; }

    /// <summary>
    /// Seconds after which the next wave begins, even if enemies of the previous one are alive. Waves with a start time
    /// of their own ignore it.
    /// </summary>
    public float WaveTimeout { get; set; } = float.PositiveInfinity;

    /// <summary>Whether the arena's enemies neither block the way nor count for victory.</summary>
    public bool IsOptional { get; set; }

    public bool IsStarted { get; private set; }

    /// <summary>Whether all waves are defeated.</summary>
    public bool IsCleared { get; private set; }

    /// <summary>Hero seen by at least one of the arena's enemies; null for none.</summary>
    public PlayerController? DetectedHero { get; private set; }

    /// <summary>Template of the fire from which enemies appear.</summary>
    [FromTemplate] private Template Fire { get; set; } = null!;

    /// <summary>Template of the cocoon from which enemies emerge.</summary>
    [FromTemplate] private Template Cocoon { get; set; } = null!;

    public void SetUp(int index, MapArena arena, MapLayout layout)
    {
        (Index, Arena, SpawnPoints) = (index, arena, SpawnPositions.Of(arena, layout));
        var trigger = Object.Get<BoxCollider>()!;
        var top = arena.ShaftBarrierY is { } shaftBarrierY ? shaftBarrierY - ShaftBarrierClearance - Transform.Position.Y : TriggerTop;
        (trigger.Size, trigger.Offset) = (new Vector2(arena.Right - arena.Left - 2 * EntryDistance, TriggerHeight), new Vector2(0, top - TriggerHeight / 2));
    }

    /// <summary>Makes all enemies of the arena attack a hero, even without seeing the hero.</summary>
    public void AlertEnemies(PlayerController target)
    {
        foreach (var enemy in _livingEnemies)
        {
            enemy.Target = target;
            enemy.Sight.Alert();
        }
    }

    protected override void OnFirstFrame()
    {
        BattleSignals.EnemySpawned.Listen(this, OnEnemySpawned);
        BattleSignals.EnemyKilled.Listen(this, enemy => _livingEnemies.Remove(enemy));
        BattleSignals.EnemyLeft.Listen(this, enemy => _livingEnemies.Remove(enemy));
        foreach (var enemySpawn in WavePlan?.Waves.SelectMany(wave => wave) ?? [])
            if (enemySpawn.SpawnType == SpawnType.Cocoon)
                _cocoons[enemySpawn] = CreateCocoon(enemySpawn);
            else if (enemySpawn.SpawnType == SpawnType.PrePose && CreateEnemy(enemySpawn) is { } enemy)
            {
                _sleepers[enemySpawn] = enemy;
                _livingEnemies.Remove(enemy);
                enemy.FallAsleep();
            }
    }

    protected override void OnContactBegin(Collider other)
    {
        if (IsStarted || WavePlan is null || other.Unit() is not PlayerController { IsActivePlayerHero: true }) return;
        IsStarted = true;
        Start(SpawnWaves(WavePlan.Waves));
    }

    /// <summary>Alerts all enemies of the arena as soon as one of them sees a hero.</summary>
    protected override void OnEveryFrame()
    {
        DetectedHero = null;
        foreach (var enemy in _livingEnemies)
            if (enemy.Sight.IsTargetInSight && DetectedHero == null)
                DetectedHero = enemy.Target;
        if (DetectedHero.OrNull() is { } detectedHero) AlertEnemies(detectedHero);
    }

    private IEnumerator<Wait> SpawnWaves(List<List<EnemySpawn>> waves)
    {
        for (var waveIndex = 0; (waveIndex < waves.Count ? waves[waveIndex] : GetExtraWave(waveIndex)) is { } wave; waveIndex++)
        {
            // The delay of the first enemy also delays the whole arena.
            if (waveIndex == 0 && wave.Count > 0) yield return Wait.Seconds(wave[0].DelaySeconds);
            var isTimed = waveIndex > 0 && wave is [{ WaitsForClearedZone: false }, ..];
            if (wave.Count > 0 && (isTimed || wave[0].WaitsForClearedZone))
            {
                // If the arena is cleared earlier, the next wave begins immediately.
                var deadline = World.Time.Now + (isTimed ? wave[0].DelaySeconds : WaveTimeout);
                yield return Wait.For(() => AreEnemiesDead() || World.Time.Now >= deadline);
            }
            WaveStarting?.Invoke(waveIndex);
            foreach (var enemy in wave)
            {
                if (!isTimed || enemy != wave[0]) yield return Wait.Seconds(enemy.DelaySeconds);
                Start(SpawnWithEntrance(enemy));
            }
        }
        yield return Wait.For(AreEnemiesDead);
        IsCleared = true;
    }

    private IEnumerator<Wait> SpawnWithEntrance(EnemySpawn enemySpawn)
    {
        if (_sleepers.Remove(enemySpawn, out var sleeper))
        {
            // A sleeping enemy can have died, for example in a hole.
            if (sleeper.State.IsDead) yield break;
            _livingEnemies.Add(sleeper);
            sleeper.Wake();
            if (sleeper.IsBoss) BattleSignals.BossArrived.Post(sleeper);
            yield break;
        }
        _pendingSpawnCount++;
        if (_cocoons.Remove(enemySpawn, out var cocoon))
        {
            cocoon.Play("appear");
            yield return Wait.Seconds(CocoonSeconds);
            // Some cocoons can be destroyed before the enemy emerges.
            if (!cocoon.Object.IsActive)
            {
                _pendingSpawnCount--;
                yield break;
            }
        }
        else if (enemySpawn.SpawnType != SpawnType.Appear)
        {
            SmartPool.Instance.Spawn(Fire, new Vector3(PositionOf(enemySpawn), 0), Quaternion.Identity, new Vector3(enemySpawn.SpawnEffectScale, 1));
            yield return Wait.Seconds(FireSeconds);
        }
        _pendingSpawnCount--;
        if (CreateEnemy(enemySpawn) is not { } enemy) yield break;
        if (enemySpawn.SpawnType != SpawnType.Appear) enemy.SkipEntrance();
        else if (enemy.IsBoss) BattleSignals.BossArrived.Post(enemy);
    }

    /// <summary>Spawns an enemy. Returns null if its kind or spawn position doesn't exist. The fight then continues without it.</summary>
    [return: AliveOrNull]
    private EnemyController? CreateEnemy(EnemySpawn enemySpawn)
    {
        if (((EnemyIdEnum)enemySpawn.Id).FindTemplate() is not { } enemyTemplate || enemySpawn.SpawnPointIndex >= SpawnPoints.Count)
        {
            Log.Error($"zone {Index} has no spawn point {enemySpawn.SpawnPointIndex}, or there is no enemy {(EnemyIdEnum)enemySpawn.Id}");
            return null;
        }
        var enemy = EnemyController.Spawn(enemyTemplate, new Vector3(PositionOf(enemySpawn), 0), enemySpawn.Level, enemySpawn.IsElite, Index,
            enemySpawn.StatGrowthFactor);
        enemy.IsOptional |= IsOptional;
        enemy.SetPatrolArea(Arena.Left, Arena.Right);
        if (enemySpawn.StationaryRange > 0) enemy.HoldPosition(enemySpawn.StationaryRange);
        if (enemySpawn.SkinName != "") enemy.SkeletonAnimation.ApplySkins(enemySpawn.SkinName);
        enemy.SetFacingLeft(enemySpawn.MovesLeftFirst);
        BattleSignals.EnemySpawned.Post(enemy);
        return enemy;
    }

    private ClipPlayer CreateCocoon(EnemySpawn enemySpawn)
    {
        var cocoon = Cocoon.Create(new Vector3(PositionOf(enemySpawn), 0), Quaternion.Identity, Transform);
        cocoon.Transform.LocalScale = new Vector3(enemySpawn.SpawnEffectScale, 1);
        return cocoon.Get<ClipPlayer>()!;
    }

    /// <summary>Returns the point on the ground or ledge below a spawn position.</summary>
    private Vector2 PositionOf(EnemySpawn enemySpawn)
    {
        var position = SpawnPoints[Math.Min(enemySpawn.SpawnPointIndex, SpawnPoints.Count - 1)];
        return Terrain.FindGround(position + new Vector2(0, 0.5f), out var ground, GroundSearchDepth) ? ground.Point + new Vector2(0, UnitMovement.SkinWidth)
            : position;
    }

    /// <summary>Counts an enemy of this arena as alive, also if it emerged from another enemy.</summary>
    private void OnEnemySpawned(EnemyController enemy)
    {
        if (enemy.ArenaIndex == Index && (!enemy.IsOptional || enemy.HasSuccessor)) _livingEnemies.Add(enemy);
    }

    private bool AreEnemiesDead() => _pendingSpawnCount == 0 && _livingEnemies.Count == 0;
}
