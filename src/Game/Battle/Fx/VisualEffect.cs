namespace Eightfold;

/// <summary>Root of every short visual effect: lasts for a fixed time, then returns the object to its pool.</summary>
public sealed class VisualEffect : SceneComponent
{
    /// <summary>Factor applied to the scene's light, as dust and smoke are slightly darker.</summary>
    private static readonly Color DustTint = new(0.93f, 0.95f, 0.97f);

    private Collider? _hitbox;
    private float _age;

    /// <summary>Duration of the effect. It can still be changed after the effect has begun.</summary>
    public float Seconds { get; set; } = 1;

    /// <summary>Seconds until the hitbox becomes active. Ignored if <see cref="HitboxSeconds"/> is 0.</summary>
    public float HitboxDelay { get; set; }

    /// <summary>Seconds for which the hitbox is active; 0 for the whole duration of the effect.</summary>
    public float HitboxSeconds { get; set; }

    /// <summary>Objects that take the colour of the unit that causes the effect.</summary>
    public List<SceneObject> UnitColoredObjects { get; } = [];

    /// <summary>Objects that are tinted by the scene's light, such as dust and smoke.</summary>
    public List<SceneObject> SceneLitObjects { get; } = [];

    public void Tint(Color color) => Tint(UnitColoredObjects, color);

    protected override void OnCreated() => _hitbox = HitboxSeconds > 0 ? Object.Get<Collider>() : null;

    protected override void OnActivated()
    {
        _age = 0;
        _hitbox.OrNull()?.Enabled = HitboxDelay == 0;
        Tint(SceneLitObjects, World.Skeletons.LightColor * DustTint);
    }

    protected override void OnLateFrame()
    {
        var previousAge = _age;
        _age += World.Time.Delta;
        if (_age >= Seconds) SmartPool.Instance.Despawn(Object);
        else if (ReachesAge(HitboxDelay)) _hitbox.OrNull()?.Enabled = true;
        else if (ReachesAge(HitboxDelay + HitboxSeconds)) _hitbox.OrNull()?.Enabled = false;

        // Whether the effect reaches this age in the current frame.
        bool ReachesAge(float moment) => previousAge <= moment && _age > moment;
    }

    /// <summary>Returns the effect to its pool when its unit is deactivated. Otherwise, it would start again together with the unit.</summary>
    protected override void OnDeactivated() => Object.Pool?.Return(Object);

    private static void Tint(List<SceneObject> objects, Color color)
    {
        foreach (var tinted in objects)
            if (tinted.Get<ITinted>() is { } part)
                part.Color = color with { A = part.Color.A };
    }
}
