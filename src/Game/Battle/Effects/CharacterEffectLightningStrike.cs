using System.Numerics;

namespace Eightfold;

/// <summary>
/// Chain lightning: strikes a unit, then jumps to nearby units of the same side that can be hit. Units that haven't been
/// struck yet come first, and among them the nearest one.
/// </summary>
public sealed class CharacterEffectLightningStrike() : CharacterEffect(EffectId.LightningStrike)
{
    /// <summary>Offset from the first target to the point where the lightning starts.</summary>
    private static readonly Vector2 OriginOffset = new(1, 7);

    private readonly HashSet<BaseCharacterController> _struckUnits = [];
    private readonly List<BaseCharacterController> _nearbyUnits = [];
    private int _remainingStrikes;
    private BaseCharacterController? _lastTarget;

    public override void OnEveryFrame(float delta)
    {
        ElapsedSeconds += delta;
        if (ElapsedSeconds <= EffectData.TickInterval) return;
        ElapsedSeconds = 0;
        StrikeNext();
    }

    protected override void ApplyChanges(bool isFirst)
    {
        _struckUnits.Clear();
        if (isFirst) _lastTarget = null;
        _remainingStrikes = Math.Max(1, EffectData.GetParamInt(ModifierParam.Step));
        Strike(Unit);
        if (IsRunning) StrikeNext();
    }

    /// <summary>If the unit has died, all remaining jumps happen at once.</summary>
    protected override void RevertChanges()
    {
        while (Unit.State.IsDead && _remainingStrikes > 0 && FindNext().OrNull() is { } next) Strike(next);
    }

    private void StrikeNext()
    {
        if (_remainingStrikes > 0 && FindNext().OrNull() is { } next) Strike(next);
        else End();
    }

    private void Strike(BaseCharacterController unit)
    {
        var from = _lastTarget.OrNull()?.Middle ?? unit.Middle + OriginOffset;
        BattleFx.Instance.Play("effectgfx/lightning", from).GetInChildren<Lightning>()!.TargetOffset = unit.Middle - from;
        _remainingStrikes--;
        _struckUnits.Add(unit);
        _lastTarget = unit;
        DealDamage(unit);
    }

    private BaseCharacterController? FindNext()
    {
        if (_lastTarget.OrNull() is not { } lastTarget) return null;
        EffectHelper.GetAlliesNear(lastTarget, EffectData.GetParamInt(ModifierParam.Range), _nearbyUnits);
        BaseCharacterController? next = null;
        var bestPriority = (true, float.MaxValue);
        foreach (var unit in _nearbyUnits)
        {
            var priority = (_struckUnits.Contains(unit), Vector2.DistanceSquared(unit.Position2D, lastTarget.Position2D));
            if (unit != lastTarget && unit != Source && unit.CanTakeHits && priority.CompareTo(bestPriority) < 0) (next, bestPriority) = (unit, priority);
        }
        return next;
    }
}
