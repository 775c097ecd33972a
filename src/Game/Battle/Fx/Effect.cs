namespace Eightfold;

/// <summary>
/// Plays once and goes back to where it came from: the root of every short effect. What it names takes the colour of
/// whoever caused it.
/// </summary>
public sealed class Effect : SceneComponent
{
    /// <summary>Dust is a little darker than the light that falls on it.</summary>
    private static readonly Color Shade = new(0.93f, 0.95f, 0.97f);

    private Collider? _reach;
    private float _left;

    public float Seconds { get; set; } = 1;

    /// <summary>Seconds until its collider begins to hurt.</summary>
    public float HurtsFrom { get; set; }

    /// <summary>Seconds for which its collider hurts whoever it meets; 0 for as long as it is there.</summary>
    public float Hurts { get; set; }

    public List<SceneObject> Tinted { get; } = [];

    /// <summary>Takes the light of the scene: dust and smoke.</summary>
    public List<SceneObject> Lit { get; } = [];

    public void Paint(Color color) => Paint(Tinted, color);

    protected override void OnCreated() => _reach = Hurts > 0 ? Object.Get<Collider>() : null;

    protected override void OnActivated()
    {
        _left = Seconds;
        _reach.OrNull()?.Enabled = HurtsFrom == 0;
        Paint(Lit, World.Skeletons.Light * Shade);
    }

    protected override void OnLateFrame()
    {
        var before = Seconds - _left;
        if ((_left -= World.Time.Delta) <= 0) SmartPool.Instance.Despawn(Object);
        else if (Passes(HurtsFrom)) _reach.OrNull()?.Enabled = true;
        else if (Passes(HurtsFrom + Hurts)) _reach.OrNull()?.Enabled = false;

        bool Passes(float moment) => before <= moment && Seconds - _left > moment;
    }

    /// <summary>Whoever it went with has left the field: it would begin anew when he comes back.</summary>
    protected override void OnDeactivated() => Object.Pool?.Return(Object);

    private static void Paint(List<SceneObject> objects, Color color)
    {
        foreach (var tinted in objects)
            if (tinted.Get<ITinted>() is { } part)
                part.Color = color with { A = part.Color.A };
    }
}
