using System.Numerics;

namespace Eightfold;

/// <summary>A part of a map that sends its enemies once the player's hero walks in: turn after turn, until none is left.</summary>
public sealed class ManagerTurnSpawnEnemy : SceneComponent
{
    /// <summary>Nobody looks further down for ground.</summary>
    private const float Deep = 20;

    private readonly HashSet<EnemyController> _alive = [];

    /// <summary>Which part of the stage's enemies is its own.</summary>
    public int IndexSpawn { get; set; }

    /// <summary>Null while the stage has nobody for it.</summary>
    public SpawnPointEnemy? ListTurnEnemy { get; set; }

    /// <summary>Where its enemies come from.</summary>
    [FromTemplate] private List<Transform> SpawnPoints { get; set; } = [];

    public bool IsStarted { get; private set; }

    /// <summary>The last of its enemies is dead.</summary>
    public bool IsFinish { get; private set; }

    protected override void OnContactBegin(Collider other)
    {
        if (!IsStarted && ListTurnEnemy is { } waves && other.Unit() is PlayerController { IsHeroAI: false }) Begin(waves.TurnEnemy);
    }

    private void Begin(List<List<DataEnemyInfo>> turns)
    {
        IsStarted = true;
        BattleSignals.KillEnemy.Listen(this, enemy => _alive.Remove(enemy));
        BattleSignals.SpawnEnemy.Listen(this, Join);
        Start(SendTurns(turns));
    }

    private IEnumerator<Wait> SendTurns(List<List<DataEnemyInfo>> turns)
    {
        foreach (var turn in turns)
        {
            if (turn.Count > 0 && turn[0].WaitClear) yield return Wait.For(() => _alive.Count == 0);
            foreach (var enemy in turn)
            {
                yield return Wait.Seconds(enemy.DelayStartTime);
                Send(enemy);
            }
        }
        yield return Wait.For(() => _alive.Count == 0);
        IsFinish = true;
    }

    private void Send(DataEnemyInfo info)
    {
        if (info.IdHellGate >= SpawnPoints.Count)
        {
            Log.Error($"zone {IndexSpawn} has no place {info.IdHellGate} for enemy {info.Id}");
            return;
        }
        var gate = SpawnPoints[info.IdHellGate].Position;
        var place = new Vector2(gate.X, gate.Y + 0.5f);
        if (World.Collisions.Ray(place, -Vector2.UnitY, Deep, out var ground, GameManager.LayerCheckGroundAndPlatform, triggers: false))
            place = ground.Point + new Vector2(0, UnitMovement.Gap);
        var enemy = SmartPool.Instance.Spawn<EnemyController>(((EnemyIdEnum)info.Id).Template(), new Vector3(place, 0), Quaternion.Identity);
        enemy.InitStatLevel(info.Level, info.IsSpec, info.Rate);
        enemy.SpawnID = IndexSpawn;
        enemy.OnSpawn();
        enemy.SetPlayerFlip(info.IsMoveLeftFirst);
        BattleSignals.SpawnEnemy.Post(enemy);
    }

    /// <summary>Its own may also come out of one another.</summary>
    private void Join(EnemyController enemy)
    {
        if (enemy.SpawnID == IndexSpawn) _alive.Add(enemy);
    }
}
