using System.Numerics;

namespace Eightfold;

/// <summary>
/// Calls others to an enemy's side; the row says whom, how many and of which level, half its own at least. They are no step
/// to the victory.
/// </summary>
public sealed class Summon : Cue
{
    /// <summary>How far below a place ground is looked for.</summary>
    private const float Deep = 10;

    private readonly List<(EnemyController Unit, Guid Life)> _called = [];
    private readonly List<Vector2> _free = [];

    public Summon() => On = "summon";

    /// <summary>So many of them live at once, however often they are called.</summary>
    public int Most { get; set; } = 4;

    /// <summary>One of these each time, where not all are of the row's kind.</summary>
    public List<EnemyIdEnum> Kinds { get; } = [];

    /// <summary>Where they come, seen from the caller, the way it looks: each at another place, and none behind a wall.</summary>
    public List<Vector2> Places { get; } = [];

    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Unit.OrNull() is EnemyController caller && caller.GetSkillInfo(Part < 0 ? strike.Index : Part) is { SummonMinionNumber: > 0 } row)
            Call(caller, (EnemyIdEnum)row.SummonMinionId, Math.Max(row.SummonMinionLevel, caller.Level / 2), row.SummonMinionNumber);
    }

    internal void Call(EnemyController caller, EnemyIdEnum kind, int level, int number)
    {
        _called.RemoveAll(static other => other.Unit == null || other.Unit.State.IsDead || other.Unit.UnitGuid != other.Life);
        FindPlaces(caller);
        for (var i = 0; i < number && _called.Count < Most && _free.Count > 0; i++)
        {
            var place = _free[RandNumber.Random(0, _free.Count)];
            _free.Remove(place);
            var minion = caller.Bring(Kinds.Count > 0 ? Kinds[RandNumber.Random(0, Kinds.Count)] : kind, level, place, counts: false);
            _called.Add((minion, minion.UnitGuid));
        }
    }

    private void FindPlaces(EnemyController caller)
    {
        _free.Clear();
        foreach (var offset in Places)
        {
            var way = offset * new Vector2(caller.Movement.DirX, 1);
            if (World.Collisions.Ray(caller.Middle, way, way.Length(), out _, GameManager.LayerGroundMask, triggers: false)) continue;
            var place = caller.Middle + way;
            _free.Add(World.Collisions.Ray(place, -Vector2.UnitY, Deep, out var ground, GameManager.LayerCheckGroundAndPlatform, triggers: false)
                ? ground.Point + new Vector2(0, UnitMovement.Gap)
                : place);
        }
    }
}
