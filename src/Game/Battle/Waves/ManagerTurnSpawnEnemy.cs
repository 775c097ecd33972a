using System.Numerics;

namespace Eightfold;

/// <summary>Arena of a map. It spawns its waves of enemies, one after the other, once the player's hero has entered.</summary>
public sealed class ManagerTurnSpawnEnemy : SceneComponent
{
    /// <summary>Distance from the edge of the arena at which the hero counts as inside, so that the barriers rise behind the hero.</summary>
    private const float Threshold = 2;

    private const float Height = 60, Sky = 45;

    /// <summary>Distance below the lid of a shaft at which the hero counts as inside.</summary>
    private const float HeadRoom = 3.4f;

    /// <summary>Maximum distance from a spawn position down to the ground.</summary>
    private const float Deep = 20;

    /// <summary>Seconds from the start of the fire or cocoon effect until the enemy appears.</summary>
    private const float SecondsOfFire = 0.5f, SecondsOfCocoon = 1;

    private readonly Dictionary<DataEnemyInfo, EnemyController> _asleep = [];
    private readonly Dictionary<DataEnemyInfo, ClipPlayer> _cocoons = [];
    private readonly HashSet<EnemyController> _alive = [];
    private int _onTheirWay;

    public int IndexSpawn { get; private set; }

    public MapArena Arena { get; private set; } = null!;

    /// <summary>Spawn positions: see <see cref="SpawnPlaces"/>.</summary>
    public IReadOnlyList<Vector2> Places { get; private set; } = [];

    /// <summary>The arena's waves; null if the stage has none for it.</summary>
    public SpawnPointEnemy? ListTurnEnemy { get; set; }

    /// <summary>Returns further waves after the planned ones, by index. Null ends the fight.</summary>
    public Func<int, List<DataEnemyInfo>?> MoreTurns { get; set; } = _ => null;

    /// <summary>Called with the index of each wave before its first enemy appears.</summary>
    public Action<int>? TurnBegins { get; set; }

    /// <summary>Seconds after which the next wave begins, even if enemies of the last one are alive.</summary>
    public float Patience { get; set; } = float.PositiveInfinity;

    /// <summary>Whether the arena's enemies neither block the way nor count for victory.</summary>
    public bool NoCountDie { get; set; }

    public bool IsStarted { get; private set; }

    /// <summary>Whether all waves are defeated.</summary>
    public bool IsFinish { get; private set; }

    /// <summary>Hero that at least one of the arena's enemies sees; null for none.</summary>
    public PlayerController? AlertedCharacter { get; private set; }

    [FromTemplate] private Template Fire { get; set; } = null!;

    [FromTemplate] private Template Cocoon { get; set; } = null!;

    public void SetUp(int index, MapArena arena, MapPlan plan)
    {
        (IndexSpawn, Arena, Places) = (index, arena, SpawnPlaces.Of(arena, plan));
        var trigger = Object.Get<BoxCollider>()!;
        var top = arena.Lid is { } lid ? lid - HeadRoom - Transform.Position.Y : Sky;
        (trigger.Size, trigger.Offset) = (new Vector2(arena.Right - arena.Left - 2 * Threshold, Height), new Vector2(0, top - Height / 2));
    }

    /// <summary>Makes all enemies of the arena attack a hero, even without seeing the hero.</summary>
    public void AlertSpawnPoint(PlayerController target)
    {
        foreach (var enemy in _alive)
        {
            enemy.Target = target;
            enemy.Sight.Notice();
        }
    }

    protected override void OnFirstFrame()
    {
        BattleSignals.SpawnEnemy.Listen(this, Join);
        BattleSignals.KillEnemy.Listen(this, enemy => _alive.Remove(enemy));
        BattleSignals.LeaveEnemy.Listen(this, enemy => _alive.Remove(enemy));
        foreach (var info in ListTurnEnemy?.Waves.SelectMany(turn => turn) ?? [])
            if (info.SpawnType == SpawnType.Cocoon)
                _cocoons[info] = Hang(info);
            else if (info.SpawnType == SpawnType.PrePose && Create(info) is { } enemy)
            {
                _asleep[info] = enemy;
                _alive.Remove(enemy);
                enemy.FallAsleep();
            }
    }

    protected override void OnContactBegin(Collider other)
    {
        if (IsStarted || ListTurnEnemy is null || other.Unit() is not PlayerController { IsPlayers: true }) return;
        IsStarted = true;
        Start(SendTurns(ListTurnEnemy.Waves));
    }

    /// <summary>An enemy that sees a hero alerts all others.</summary>
    protected override void OnEveryFrame()
    {
        AlertedCharacter = null;
        foreach (var enemy in _alive)
            if (enemy.Sight.IsEnemyInSight && AlertedCharacter == null)
                AlertedCharacter = enemy.Target;
        if (AlertedCharacter.OrNull() is { } alerted) AlertSpawnPoint(alerted);
    }

    private IEnumerator<Wait> SendTurns(List<List<DataEnemyInfo>> turns)
    {
        for (var number = 0; (number < turns.Count ? turns[number] : MoreTurns(number)) is { } turn; number++)
        {
            // The delay of the first enemy also delays the whole arena.
            if (number == 0 && turn.Count > 0) yield return Wait.Seconds(turn[0].DelayStartTime);
            var isDueLater = number > 0 && turn is [{ WaitClear: false }, ..];
            if (turn.Count > 0 && (isDueLater || turn[0].WaitClear))
            {
                // If the arena is cleared earlier, the next wave begins at once.
                var due = World.Time.Now + (isDueLater ? turn[0].DelayStartTime : Patience);
                yield return Wait.For(() => IsClear() || World.Time.Now >= due);
            }
            TurnBegins?.Invoke(number);
            foreach (var enemy in turn)
            {
                if (!isDueLater || enemy != turn[0]) yield return Wait.Seconds(enemy.DelayStartTime);
                Start(Send(enemy));
            }
        }
        yield return Wait.For(IsClear);
        IsFinish = true;
    }

    private IEnumerator<Wait> Send(DataEnemyInfo info)
    {
        if (_asleep.Remove(info, out var sleeper))
        {
            // A sleeping enemy can have died, for example in a hole.
            if (sleeper.State.IsDead) yield break;
            _alive.Add(sleeper);
            sleeper.Wake();
            if (sleeper.IsBoss) BattleSignals.BossComes.Post(sleeper);
            yield break;
        }
        _onTheirWay++;
        if (_cocoons.Remove(info, out var cocoon))
        {
            cocoon.Play("appear");
            yield return Wait.Seconds(SecondsOfCocoon);
            // Some cocoons can be destroyed before the enemy emerges.
            if (!cocoon.Object.IsActive)
            {
                _onTheirWay--;
                yield break;
            }
        }
        else if (info.SpawnType != SpawnType.Appear)
        {
            SmartPool.Instance.Spawn(Fire, new Vector3(PlaceOf(info), 0), Quaternion.Identity, new Vector3(info.SpawnEffectScale, 1));
            yield return Wait.Seconds(SecondsOfFire);
        }
        _onTheirWay--;
        if (Create(info) is not { } enemy) yield break;
        if (info.SpawnType != SpawnType.Appear) enemy.Stand();
        else if (enemy.IsBoss) BattleSignals.BossComes.Post(enemy);
    }

    /// <summary>Returns null if the kind or the spawn position doesn't exist. The fight continues without the enemy.</summary>
    [return: AliveOrNull]
    private EnemyController? Create(DataEnemyInfo info)
    {
        if (((EnemyIdEnum)info.Id).FindTemplate() is not { } kind || info.SpawnPointIndex >= Places.Count)
        {
            Log.Error($"zone {IndexSpawn} has no place {info.SpawnPointIndex} or no enemy {(EnemyIdEnum)info.Id}");
            return null;
        }
        var enemy = EnemyController.Spawn(kind, new Vector3(PlaceOf(info), 0), info.Level, info.IsElite, IndexSpawn, info.StatGrowth);
        enemy.DontCountDie |= NoCountDie;
        enemy.UpdateGuardPosition(Arena.Left, Arena.Right);
        if (info.StationaryRange > 0) enemy.Post(info.StationaryRange);
        if (info.SkinName != "") enemy.SkeletonAnimation.Wear(info.SkinName);
        enemy.SetPlayerFlip(info.IsMoveLeftFirst);
        BattleSignals.SpawnEnemy.Post(enemy);
        return enemy;
    }

    private ClipPlayer Hang(DataEnemyInfo info)
    {
        var cocoon = Cocoon.Create(new Vector3(PlaceOf(info), 0), Quaternion.Identity, Transform);
        cocoon.Transform.LocalScale = new Vector3(info.SpawnEffectScale, 1);
        return cocoon.Get<ClipPlayer>()!;
    }

    /// <summary>Returns the point on the ground or ledge below a spawn position.</summary>
    private Vector2 PlaceOf(DataEnemyInfo info)
    {
        var place = Places[Math.Min(info.SpawnPointIndex, Places.Count - 1)];
        return Terrain.FindGround(place + new Vector2(0, 0.5f), out var ground, Deep) ? ground.Point + new Vector2(0, UnitMovement.Gap) : place;
    }

    /// <summary>Also counts enemies that emerge from others. Sleeping ones don't count yet.</summary>
    private void Join(EnemyController enemy)
    {
        if (enemy.SpawnID == IndexSpawn && (!enemy.DontCountDie || enemy.HasMoreToCome)) _alive.Add(enemy);
    }

    private bool IsClear() => _onTheirWay == 0 && _alive.Count == 0;
}
