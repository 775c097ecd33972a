using System.Numerics;

namespace Eightfold;

/// <summary>
/// Shows how many marks somebody has, and how many it takes: a row of lights that are lit one by one, and fly apart when
/// the last one is.
/// </summary>
public sealed class MarkCount : SceneComponent
{
    private const float Gap = 0.3f;
    private const float BurstSeconds = 0.6f;

    private readonly List<SpriteRenderer> _lights = [];

    /// <summary>What goes when the burst is over.</summary>
    private SceneObject? _bursting;
    private float _burstTime;

    public Template Light { get; set; } = null!;

    public void Show(int marks, int needed)
    {
        _bursting = null;
        Transform.LocalScale = Vector3.One;
        while (_lights.Count < needed) _lights.Add(Light.Create(Transform).Get<SpriteRenderer>()!);
        for (var i = 0; i < _lights.Count; i++)
        {
            _lights[i].Object.ActiveSelf = i < needed;
            _lights[i].Transform.LocalPosition = new Vector3((i - (needed - 1) / 2f) * Gap, 0, 0);
            _lights[i].Color = _lights[i].Color with { A = i < marks ? 1 : 0.25f };
        }
    }

    public void Burst(SceneObject look) => (_bursting, _burstTime) = (look, 0);

    protected override void OnEveryFrame()
    {
        if (_bursting == null) return;
        _burstTime += World.Time.Delta;
        var done = Math.Min(1, _burstTime / BurstSeconds);
        Transform.LocalScale = new Vector3(1 + 1.5f * done);
        foreach (var light in _lights) light.Color = light.Color with { A = 1 - done };
        if (done < 1) return;
        _bursting!.ActiveSelf = false;
        _bursting = null;
    }
}
