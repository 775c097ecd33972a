using System.Numerics;

namespace Eightfold;

/// <summary>
/// Summons minions, one after the other. The enemy's skill table defines their kind, number and level. They don't count
/// for victory.
/// </summary>
public sealed class SummonMinions : AttackAction
{
    /// <summary>Half the width of the largest minions.</summary>
    private const float MaxHalfWidth = 1.1f;

    /// <summary>Seconds between two minions.</summary>
    private const float SpawnInterval = 0.08f;

    private readonly List<(EnemyController Unit, Guid SpawnGuid)> _minions = [];
    private readonly List<Vector2> _freePositions = [];
    private readonly List<(EnemyIdEnum Kind, int Level, Vector2 Position)> _pending = [];

    /// <summary>Time at which the projectiles that announce the minions arrive; 0 while there are none.</summary>
    private double _arrivalTime;
    private Routine? _spawning;

    /// <summary>Limit for bosses: the number of minions in the latest summoning. A boss can only replace those that have died.</summary>
    private int _bossLimit = int.MaxValue;

    public SummonMinions() => StartEvent = "summon";

    /// <summary>Maximum number of living minions, over all summonings.</summary>
    public int MaxMinions { get; set; } = 4;

    /// <summary>Minimum level of the minions, as a fraction of the summoner's.</summary>
    public float MinLevelFraction { get; set; } = 0.5f;

    /// <summary>Kinds of minions to choose from at random. If empty, the table defines the kind.</summary>
    public List<EnemyIdEnum> Kinds { get; } = [];

    /// <summary>
    /// Template of a projectile that flies from the summoner to each spawn position. The minions appear when it
    /// arrives. If empty, they appear immediately.
    /// </summary>
    public string SummonProjectile { get; set; } = "";

    /// <summary>Part of the summoner's skeleton from which the projectiles fly.</summary>
    public string SkeletonPart { get; set; } = "handFront";

    /// <summary>
    /// Spawn positions relative to the summoner, in its facing direction. Each is used once per summoning, and none
    /// behind a wall or over a hole.
    /// </summary>
    public List<Vector2> SpawnOffsets { get; } = [];

    /// <summary>Additional spawn position at this distance behind the target, or in front of it if a wall is there; 0 for none.</summary>
    public float DistanceBehindTarget { get; set; }

    protected internal override bool IsRedundant
    {
        get
        {
            RemoveDead();
            return _minions.Count >= Math.Min(MaxMinions, _bossLimit);
        }
    }

    /// <summary>Minions from the summoner's previous life no longer count.</summary>
    protected internal override void Reset()
    {
        _minions.Clear();
        _bossLimit = int.MaxValue;
    }

    protected internal override void Execute(AttackRunner attack)
    {
        if (attack.Unit.OrNull() is EnemyController summoner
            && summoner.GetSkillInfo(DamageIndex < 0 ? attack.DamageIndex : DamageIndex) is { MinionCount: > 0 } info)
            SpawnMinions(summoner, (EnemyIdEnum)info.MinionId, Math.Max(info.MinionLevel, (int)(summoner.Level * MinLevelFraction)),
                info.MinionCount);
    }

    protected internal override void OnEveryFrame(AttackRunner attack)
    {
        if (_arrivalTime > 0 && World.Time.Now >= _arrivalTime && attack.Unit.OrNull() is EnemyController summoner) StartSpawning(summoner);
    }

    /// <summary>Ends the summoning. Minions whose projectiles haven't arrived yet don't appear.</summary>
    protected internal override void End(AttackRunner attack)
    {
        if (_arrivalTime > 0) _pending.Clear();
        _arrivalTime = 0;
    }

    /// <summary>Removes dead minions from the list, and those that the pool has reused.</summary>
    private void RemoveDead() => _minions.RemoveAll(static other => other.Unit == null || other.Unit.State.IsDead || other.Unit.UnitGuid != other.SpawnGuid);

    internal void SpawnMinions(EnemyController summoner, EnemyIdEnum kind, int level, int count)
    {
        RemoveDead();
        FindPositions(summoner);
        // Minions of the previous summoning that haven't appeared are replaced.
        _spawning?.Stop();
        _pending.Clear();
        if (summoner.IsBoss) _bossLimit = count;
        for (var i = 0; i < count && _minions.Count + _pending.Count < Math.Min(MaxMinions, _bossLimit) && _freePositions.Count > 0; i++)
        {
            var position = _freePositions[RandNumber.Random(0, _freePositions.Count)];
            _freePositions.Remove(position);
            _pending.Add((Kinds.Count > 0 ? Kinds[RandNumber.Random(0, Kinds.Count)] : kind, level, position));
        }
        if (SummonProjectile == "") StartSpawning(summoner);
        else
            foreach (var (_, _, position) in _pending)
                _arrivalTime = World.Time.Now + LaunchSummonProjectile(summoner, position);
    }

    private void StartSpawning(EnemyController summoner)
    {
        _arrivalTime = 0;
        _spawning = summoner.Start(SpawnPending(summoner));
    }

    /// <summary>Spawns the pending minions, as long as the summoner lives.</summary>
    private IEnumerator<Wait> SpawnPending(EnemyController summoner)
    {
        for (; _pending.Count > 0 && !summoner.State.IsDead; _pending.RemoveAt(0))
        {
            var (kind, level, position) = _pending[0];
            var minion = summoner.SpawnAlly(kind, level, position, countsForVictory: false);
            if (summoner.Target.OrNull() is { } target) minion.SetFacingLeft(target.Position2D.X < position.X);
            // Until they see a target, the minions patrol the area of the spawn positions.
            if (SpawnOffsets.Count > 0)
                minion.SetPatrolArea(summoner.Position2D.X + SpawnOffsets.Min(SideOf), summoner.Position2D.X + SpawnOffsets.Max(SideOf));
            _minions.Add((minion, minion.UnitGuid));
            yield return Wait.Seconds(SpawnInterval);
        }

        float SideOf(Vector2 offset) => offset.X * summoner.Movement.FacingDirection;
    }

    /// <returns>Flight time in seconds.</returns>
    private float LaunchSummonProjectile(EnemyController summoner, Vector2 position)
    {
        var from = summoner.SkeletonAnimation.Part(SkeletonPart)?.Tip ?? summoner.Middle;
        var projectile = BattleFx.Instance.Play(SummonProjectile, from, position.X < from.X).Get<Bullet>()!;
        projectile.Fly(position + Vector2.UnitY);
        return projectile.ThrowSeconds;
    }

    private void FindPositions(EnemyController summoner)
    {
        _freePositions.Clear();
        if (DistanceBehindTarget > 0 && summoner.Target.OrNull() is { } target)
        {
            var (left, right) = Terrain.FindWalls(summoner);
            _freePositions.Add(summoner.Position2D with { X = Terrain.PositionBehind(target, DistanceBehindTarget, left + MaxHalfWidth,
                right - MaxHalfWidth) });
        }
        foreach (var offset in SpawnOffsets)
        {
            var direction = offset * new Vector2(summoner.Movement.FacingDirection, 1);
            if (World.Collisions.Raycast(summoner.Middle, direction, direction.Length() + MaxHalfWidth, out _, GameManager.LayerGroundMask,
                includeTriggers: false))
                continue;
            if (Terrain.FindGround(summoner.Middle + direction, out var ground)) _freePositions.Add(ground.Point + new Vector2(0, UnitMovement.SkinWidth));
        }
    }
}
