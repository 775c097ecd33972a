namespace Eightfold;

/// <summary>Hurts whoever stays in it again and again.</summary>
public sealed class DamageControllerTriggerOverTime : DamageController
{
    private Collider _collider = null!;
    private readonly List<BaseCharacterController> _spared = [];
    private float _sinceHit;

    /// <summary>Seconds from one hit to the next.</summary>
    public float TickTime { get; set; } = 0.5f;

    /// <summary>It is hurt as soon as it can be.</summary>
    public override void TurnOnOverTimeCheck(BaseCharacterController unit)
    {
        if (!_spared.Contains(unit)) _spared.Add(unit);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _collider = Object.Get<Collider>()!;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _sinceHit = 0;
        _spared.Clear();
    }

    /// <summary>Off for a moment, it meets everybody anew.</summary>
    protected override void OnFixedStep()
    {
        _sinceHit += World.Time.Delta;
        if (!_collider.Enabled) _collider.Enabled = true;
        else if (_sinceHit >= TickTime || IsSomebodyReady()) (_sinceHit, _collider.Enabled) = (0, false);
    }

    private bool IsSomebodyReady()
    {
        var count = _spared.Count;
        for (var i = count - 1; i >= 0; i--)
            if (_spared[i] == null || _spared[i].TakesHits)
                _spared.RemoveAt(i);
        return _spared.Count < count;
    }
}
