namespace Eightfold;

/// <summary>Damage area that can hit units repeatedly while they stay inside: at an interval, or on request.</summary>
public sealed class DamageControllerTriggerOverTime : DamageController
{
    private readonly List<BaseCharacterController> _waiting = [];
    private Collider _collider = null!;
    private float _sinceHit;
    private bool _isOff;

    /// <summary>Seconds between hits. 0 for a single hit.</summary>
    public float TickTime { get; set; }

    /// <summary>Requests another hit on a unit as soon as the unit can be hurt again.</summary>
    public override void TurnOnOverTimeCheck(BaseCharacterController unit) => _waiting.Add(unit);

    protected override void OnCreated()
    {
        base.OnCreated();
        _collider = Object.Get<Collider>()!;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _sinceHit = 0;
        _waiting.Clear();
        if (_isOff) TurnOn();
    }

    /// <summary>Disables the collider for one step, so that all contacts begin again.</summary>
    protected override void OnFixedStep()
    {
        _sinceHit += World.Time.Delta;
        if (_isOff) TurnOn();
        else if (_collider.Enabled && (TickTime > 0 && _sinceHit >= TickTime || IsSomebodyReady()))
            (_sinceHit, _isOff, _collider.Enabled) = (0, true, false);
    }

    private void TurnOn() => (_isOff, _collider.Enabled) = (false, true);

    private bool IsSomebodyReady()
    {
        for (var i = 0; i < _waiting.Count; i++)
        {
            var unit = _waiting[i];
            if (unit != null && !unit.TakesHits) continue;
            _waiting.RemoveAt(i);
            return unit != null;
        }
        return false;
    }
}
