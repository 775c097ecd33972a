namespace Eightfold;

/// <summary>
/// Plays once and goes back to where it came from: the root of every short effect. What it names takes the colour of
/// whoever caused it.
/// </summary>
public sealed class Effect : SceneComponent
{
    private float _left;

    public float Seconds { get; set; } = 1;

    public List<SceneObject> Tinted { get; } = [];

    public void Paint(Color color)
    {
        foreach (var tinted in Tinted)
            if (tinted.Get<ITinted>() is { } part)
                part.Color = color with { A = part.Color.A };
    }

    protected override void OnActivated() => _left = Seconds;

    protected override void OnLateFrame()
    {
        if ((_left -= World.Time.Delta) <= 0) SmartPool.Instance.Despawn(Object);
    }
}
