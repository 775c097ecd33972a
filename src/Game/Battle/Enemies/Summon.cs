using System.Numerics;

namespace Eightfold;

/// <summary>
/// Calls others to an enemy's side, who come one after the other; the row says whom, how many and of which level. They are
/// no step to the victory.
/// </summary>
public sealed class Summon : Cue
{
    /// <summary>The half width of the widest who are called.</summary>
    private const float Body = 1.1f;

    /// <summary>Seconds from one to the next.</summary>
    private const float Apart = 0.08f;

    private readonly List<(EnemyController Unit, Guid Life)> _called = [];
    private readonly List<Vector2> _free = [];
    private readonly List<(EnemyIdEnum Kind, int Level, Vector2 Place)> _awaited = [];

    /// <summary>When the heralds arrive; 0 while none is in the air.</summary>
    private double _comesAt;
    private Routine? _coming;

    /// <summary>A boss replaces only whom he has lost.</summary>
    private int _mostOfBoss = int.MaxValue;

    public Summon() => On = "summon";

    /// <summary>So many of them live at once, however often they are called.</summary>
    public int Most { get; set; } = 4;

    /// <summary>The least that their level is, as a share of the caller's.</summary>
    public float Grown { get; set; } = 0.5f;

    /// <summary>One of these each time, where not all are of the row's kind.</summary>
    public List<EnemyIdEnum> Kinds { get; } = [];

    /// <summary>Flies to each place from a part of the caller's figure. Who is called stands there when it has arrived.</summary>
    public string Herald { get; set; } = "";

    /// <inheritdoc cref="Herald"/>
    public string From { get; set; } = "handFront";

    /// <summary>Where they come, seen from the caller, the way it looks: each at another place, and none behind a wall or over a hole.</summary>
    public List<Vector2> Places { get; } = [];

    /// <summary>It comes so far behind its foe's back instead, or before him where a wall is there.</summary>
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

    /// <summary>Nobody follows a herald whose call was cut off.</summary>
    protected internal override void End(StrikePlayer strike)
    {
        if (_comesAt > 0) _awaited.Clear();
        _comesAt = 0;
    }

    /// <summary>Those who are dead, or somebody else by now.</summary>
    private void Forget() => _called.RemoveAll(static other => other.Unit == null || other.Unit.State.IsDead || other.Unit.UnitGuid != other.Life);

    internal void Call(EnemyController caller, EnemyIdEnum kind, int level, int number)
    {
        Forget();
        FindPlaces(caller);
        // Whoever hasn't come yet is called anew.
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

    /// <summary>Those who are awaited come, as long as he lives who has called them.</summary>
    private IEnumerator<Wait> Come(EnemyController caller)
    {
        for (; _awaited.Count > 0 && !caller.State.IsDead; _awaited.RemoveAt(0))
        {
            var (kind, level, place) = _awaited[0];
            var minion = caller.Bring(kind, level, place, counts: false);
            if (caller.Target.OrNull() is { } foe) minion.SetPlayerFlip(foe.Position2D.X < place.X);
            // Until they see somebody they keep watch where all of them come.
            if (Places.Count > 0) minion.UpdateGuardPosition(caller.Position2D.X + Places.Min(SideOf), caller.Position2D.X + Places.Max(SideOf));
            _called.Add((minion, minion.UnitGuid));
            yield return Wait.Seconds(Apart);
        }

        float SideOf(Vector2 offset) => offset.X * caller.Movement.DirX;
    }

    /// <returns>Seconds for which it flies.</returns>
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
