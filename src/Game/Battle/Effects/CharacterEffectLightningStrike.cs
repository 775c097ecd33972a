using System.Numerics;

namespace Eightfold;

/// <summary>
/// Chain lightning: strikes a unit, then jumps to others of the same side. It prefers units that it hasn't struck yet,
/// then the nearest one.
/// </summary>
public sealed class CharacterEffectLightningStrike() : CharacterEffect(EffectId.LightningStrike)
{
    /// <summary>Offset from the first target to the origin of the lightning.</summary>
    private static readonly Vector2 Sky = new(1, 7);

    private readonly HashSet<BaseCharacterController> _struck = [];
    private readonly List<BaseCharacterController> _near = [];
    private int _left;
    private BaseCharacterController? _last;

    public override void OnEveryFrame(float delta)
    {
        ElapseTime += delta;
        if (ElapseTime <= EffectData.TickTime) return;
        ElapseTime = 0;
        StrikeNext();
    }

    protected override void Apply(bool isFirst)
    {
        _struck.Clear();
        if (isFirst) _last = null;
        _left = Math.Max(1, EffectData.GetParamInt(OptParamType.Step));
        Strike(Bearer);
        if (IsRunning) StrikeNext();
    }

    /// <summary>If the unit dies, the effect ends. All remaining jumps happen at once then.</summary>
    protected override void UnApplyEffect()
    {
        while (Bearer.State.IsDead && _left > 0 && FindNext().OrNull() is { } next) Strike(next);
    }

    private void StrikeNext()
    {
        if (_left > 0 && FindNext().OrNull() is { } next) Strike(next);
        else BaseHide();
    }

    private void Strike(BaseCharacterController unit)
    {
        var from = _last.OrNull()?.Middle ?? unit.Middle + Sky;
        BattleFx.Instance.Play("effectgfx/lightning", from).GetInChildren<Lightning>()!.TargetOffset = unit.Middle - from;
        _left--;
        _struck.Add(unit);
        _last = unit;
        DealDamage(unit);
    }

    private BaseCharacterController? FindNext()
    {
        if (_last.OrNull() is not { } last) return null;
        EffectHelper.GetAlliesNear(last, EffectData.GetParamInt(OptParamType.Range), _near);
        BaseCharacterController? next = null;
        var least = (true, float.MaxValue);
        foreach (var unit in _near)
        {
            var order = (_struck.Contains(unit), Vector2.DistanceSquared(unit.Position2D, last.Position2D));
            if (unit != last && unit != Source && order.CompareTo(least) < 0) (next, least) = (unit, order);
        }
        return next;
    }
}
