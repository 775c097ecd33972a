namespace Eightfold;

/// <summary>
/// Root of every short effect: lasts for a fixed time, then returns the object to its pool. Listed child objects take
/// the colour of the unit that causes the effect.
/// </summary>
public sealed class Effect : SceneComponent
{
    /// <summary>Factor for the scene's light: dust is slightly darker.</summary>
    private static readonly Color Shade = new(0.93f, 0.95f, 0.97f);

    private Collider? _reach;
    private float _left;

    public float Seconds { get; set; } = 1;

    /// <summary>Seconds until the hitbox becomes active.</summary>
    public float HurtsFrom { get; set; }

    /// <summary>Seconds for which the hitbox is active; 0 for the whole duration of the effect.</summary>
    public float Hurts { get; set; }

    public List<SceneObject> Tinted { get; } = [];

    /// <summary>Objects that are tinted by the scene's light, such as dust and smoke.</summary>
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

    /// <summary>Returns the effect to its pool when its unit is deactivated. Otherwise, it would start again together with the unit.</summary>
    protected override void OnDeactivated() => Object.Pool?.Return(Object);

    private static void Paint(List<SceneObject> objects, Color color)
    {
        foreach (var tinted in objects)
            if (tinted.Get<ITinted>() is { } part)
                part.Color = color with { A = part.Color.A };
    }
}
