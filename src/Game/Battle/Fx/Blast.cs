namespace Eightfold;

/// <summary>First the place is marked, then it hurts there.</summary>
public sealed class Blast : SceneComponent
{
    private Collider _reach = null!;
    private float _past;

    /// <summary>How long one sees it coming.</summary>
    public float Delay { get; set; }

    /// <summary>For how long it hurts.</summary>
    public float Seconds { get; set; } = 0.2f;

    protected override void OnCreated() => _reach = Object.Get<Collider>()!;

    protected override void OnActivated() => (_past, _reach.Enabled) = (0, false);

    protected override void OnFixedStep()
    {
        _past += World.Time.Delta;
        _reach.Enabled = _past >= Delay && _past < Delay + Seconds;
    }
}
