using System.Numerics;

namespace Eightfold;

/// <summary>A part of a map that sends its enemies once the player's hero walks in: turn after turn, until none is left.</summary>
public sealed class ManagerTurnSpawnEnemy : SceneComponent
{
    /// <summary>Its barriers rise behind who has come in so far.</summary>
    private const float Threshold = 2;

    private const float Height = 60, Sky = 45;

    /// <summary>A shaft closes over who is so far below its lid.</summary>
    private const float HeadRoom = 3.4f;

    /// <summary>Nobody looks further down for ground.</summary>
    private const float Deep = 20;

    /// <summary>Seconds until whoever comes out of it stands there.</summary>
    private const float SecondsOfFire = 0.5f, SecondsOfCocoon = 1;

    private readonly Dictionary<DataEnemyInfo, EnemyController> _asleep = [];
    private readonly Dictionary<DataEnemyInfo, ClipPlayer> _cocoons = [];
    private readonly HashSet<EnemyController> _alive = [];
    private int _onTheirWay;

    public int IndexSpawn { get; private set; }

    public MapArena Arena { get; private set; } = null!;

    /// <summary>Where its enemies come from: see <see cref="SpawnPlaces"/>.</summary>
    public IReadOnlyList<Vector2> Places { get; private set; } = [];

    /// <summary>Null while the stage has nobody for it.</summary>
    public SpawnPointEnemy? ListTurnEnemy { get; set; }

    /// <summary>Who comes after all of those, by the number of the turn; null when it is over.</summary>
    public Func<int, List<DataEnemyInfo>?> MoreTurns { get; set; } = _ => null;

    /// <summary>Told the number of each turn when the first of it is about to come.</summary>
    public Action<int>? TurnBegins { get; set; }

    /// <summary>Seconds after which the next turn comes, whoever is left of the last one.</summary>
    public float Patience { get; set; } = float.PositiveInfinity;

    /// <summary>Its enemies hold up neither the way nor the victory.</summary>
    public bool NoCountDie { get; set; }

    public bool IsStarted { get; private set; }

    /// <summary>The last of its enemies is dead.</summary>
    public bool IsFinish { get; private set; }

    /// <summary>Whom one of its enemies sees; null while none sees anybody.</summary>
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

    /// <summary>Its enemies turn on him, whether they see him or not.</summary>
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

    /// <summary>What one of them sees, all know.</summary>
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
            // A zone takes as long to open as its first enemy takes to come.
            if (number == 0 && turn.Count > 0) yield return Wait.Seconds(turn[0].DelayStartTime);
            var isDueLater = number > 0 && turn is [{ WaitClear: false }, ..];
            if (turn.Count > 0 && (isDueLater || turn[0].WaitClear))
            {
                // Nobody is left without a fight until they are due.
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
            // Who fell into a hole meanwhile comes no more.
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
            // Some can be broken until then.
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

    /// <summary>Null for a kind or a place that isn't there: the fight goes on without it.</summary>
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

    /// <summary>On the ground or the ledge below its place.</summary>
    private Vector2 PlaceOf(DataEnemyInfo info)
    {
        var place = Places[Math.Min(info.SpawnPointIndex, Places.Count - 1)];
        return Terrain.FindGround(place + new Vector2(0, 0.5f), out var ground, Deep) ? ground.Point + new Vector2(0, UnitMovement.Gap) : place;
    }

    /// <summary>Its own may also come out of one another. Who sleeps doesn't count yet.</summary>
    private void Join(EnemyController enemy)
    {
        if (enemy.SpawnID == IndexSpawn && (!enemy.DontCountDie || enemy.HasMoreToCome)) _alive.Add(enemy);
    }

    private bool IsClear() => _onTheirWay == 0 && _alive.Count == 0;
}
