using System.Numerics;

namespace Eightfold;

/// <summary>
/// Summons minions, one after the other. The enemy's skill table defines their kind, number and level. They don't count
/// for victory.
/// </summary>
public sealed class Summon : Cue
{
    /// <summary>Half the width of the largest minions.</summary>
    private const float Body = 1.1f;

    /// <summary>Seconds between two minions.</summary>
    private const float Apart = 0.08f;

    private readonly List<(EnemyController Unit, Guid SpawnGuid)> _called = [];
    private readonly List<Vector2> _free = [];
    private readonly List<(EnemyIdEnum Kind, int Level, Vector2 Position)> _awaited = [];

    /// <summary>Time at which the projectiles that announce the minions arrive; 0 while there are none.</summary>
    private double _comesAt;
    private Routine? _coming;

    /// <summary>Limit for bosses: the number of minions in the latest summoning. A boss can only replace those that have died.</summary>
    private int _mostOfBoss = int.MaxValue;

    public Summon() => On = "summon";

    /// <summary>Maximum number of living minions, over all summonings.</summary>
    public int Most { get; set; } = 4;

    /// <summary>Minimum level of the minions, as a fraction of the summoner's.</summary>
    public float Grown { get; set; } = 0.5f;

    /// <summary>Kinds of minions to choose from at random. If empty, the table defines the kind.</summary>
    public List<EnemyIdEnum> Kinds { get; } = [];

    /// <summary>
    /// Template of a projectile that flies from a part of the summoner's skeleton to each spawn position. The minions
    /// appear when it arrives.
    /// </summary>
    public string Herald { get; set; } = "";

    /// <inheritdoc cref="Herald"/>
    public string From { get; set; } = "handFront";

    /// <summary>
    /// Spawn positions relative to the summoner, in its facing direction. Each is used once per summoning, and none
    /// behind a wall or over a hole.
    /// </summary>
    public List<Vector2> Places { get; } = [];

    /// <summary>Additional spawn position at this distance behind the target, or in front of it if a wall is there; 0 for none.</summary>
    public float Behind { get; set; }

    protected internal override bool IsInVain
    {
        get
        {
            Forget();
            return _called.Count >= Math.Min(Most, _mostOfBoss);
        }
    }

    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Unit.OrNull() is EnemyController caller && caller.GetSkillInfo(Part < 0 ? strike.Index : Part) is { SummonMinionNumber: > 0 } row)
            Call(caller, (EnemyIdEnum)row.SummonMinionId, Math.Max(row.SummonMinionLevel, (int)(caller.Level * Grown)), row.SummonMinionNumber);
    }

    protected internal override void Stay(StrikePlayer strike)
    {
        if (_comesAt > 0 && World.Time.Now >= _comesAt && strike.Unit.OrNull() is EnemyController caller) Bring(caller);
    }

    /// <summary>If the summoning is interrupted, no minions appear after the projectiles.</summary>
    protected internal override void End(StrikePlayer strike)
    {
        if (_comesAt > 0) _awaited.Clear();
        _comesAt = 0;
    }

    /// <summary>Removes dead minions from the list, and those that the pool has reused.</summary>
    private void Forget() => _called.RemoveAll(static other => other.Unit == null || other.Unit.State.IsDead || other.Unit.UnitGuid != other.SpawnGuid);

    internal void Call(EnemyController caller, EnemyIdEnum kind, int level, int number)
    {
        Forget();
        FindPlaces(caller);
        // Minions of the previous summoning that haven't appeared are replaced.
        _coming?.Stop();
        _awaited.Clear();
        if (caller.IsBoss) _mostOfBoss = number;
        for (var i = 0; i < number && _called.Count + _awaited.Count < Math.Min(Most, _mostOfBoss) && _free.Count > 0; i++)
        {
            var place = _free[RandNumber.Random(0, _free.Count)];
            _free.Remove(place);
            _awaited.Add((Kinds.Count > 0 ? Kinds[RandNumber.Random(0, Kinds.Count)] : kind, level, place));
        }
        if (Herald == "") Bring(caller);
        else
            foreach (var (_, _, place) in _awaited)
                _comesAt = World.Time.Now + Send(caller, place);
    }

    private void Bring(EnemyController caller)
    {
        _comesAt = 0;
        _coming = caller.Start(Come(caller));
    }

    /// <summary>Spawns the pending minions, as long as the summoner lives.</summary>
    private IEnumerator<Wait> Come(EnemyController caller)
    {
        for (; _awaited.Count > 0 && !caller.State.IsDead; _awaited.RemoveAt(0))
        {
            var (kind, level, place) = _awaited[0];
            var minion = caller.Bring(kind, level, place, counts: false);
            if (caller.Target.OrNull() is { } foe) minion.SetPlayerFlip(foe.Position2D.X < place.X);
            // Until they see a target, the minions patrol the area of the spawn positions.
            if (Places.Count > 0) minion.UpdateGuardPosition(caller.Position2D.X + Places.Min(SideOf), caller.Position2D.X + Places.Max(SideOf));
            _called.Add((minion, minion.UnitGuid));
            yield return Wait.Seconds(Apart);
        }

        float SideOf(Vector2 offset) => offset.X * caller.Movement.DirX;
    }

    /// <returns>Flight time in seconds.</returns>
    private float Send(EnemyController caller, Vector2 place)
    {
        var from = caller.SkeletonAnimation.Part(From)?.Tip ?? caller.Middle;
        var herald = BattleFx.Instance.Play(Herald, from, place.X < from.X).Get<Bullet>()!;
        herald.Fly(place + Vector2.UnitY);
        return herald.AirTime;
    }

    private void FindPlaces(EnemyController caller)
    {
        _free.Clear();
        if (Behind > 0 && caller.Target.OrNull() is { } foe)
        {
            var (left, right) = Terrain.Walls(caller);
            _free.Add(caller.Position2D with { X = Terrain.Behind(foe, Behind, left + Body, right - Body) });
        }
        foreach (var offset in Places)
        {
            var way = offset * new Vector2(caller.Movement.DirX, 1);
            if (World.Collisions.Raycast(caller.Middle, way, way.Length() + Body, out _, GameManager.LayerGroundMask, triggers: false)) continue;
            if (Terrain.FindGround(caller.Middle + way, out var ground)) _free.Add(ground.Point + new Vector2(0, UnitMovement.Gap));
        }
    }
}
