namespace Eightfold;

/// <summary>Hitbox that becomes active after a delay, in which the effect warns of it.</summary>
public sealed class Blast : SceneComponent
{
    private Collider _reach = null!;
    private float _past;

    /// <summary>Seconds until the hitbox becomes active.</summary>
    public float Delay { get; set; }

    /// <summary>Seconds for which the hitbox is active.</summary>
    public float Seconds { get; set; } = 0.2f;

    protected override void OnCreated() => _reach = Object.Get<Collider>()!;

    protected override void OnActivated() => (_past, _reach.Enabled) = (0, false);

    protected override void OnFixedStep()
    {
        _past += World.Time.Delta;
        _reach.Enabled = _past >= Delay && _past < Delay + Seconds;
    }
}
