using System.Numerics;

namespace Eightfold;

/// <summary>Shows how many marks somebody has, and how many it takes: a row of lights that are lit one by one.</summary>
public sealed class MarkCount : SceneComponent
{
    private const float Gap = 0.3f;

    private readonly List<SpriteRenderer> _lights = [];

    public Template Light { get; set; } = null!;

    public void Show(int marks, int needed)
    {
        while (_lights.Count < needed) _lights.Add(Light.Create(Transform).Get<SpriteRenderer>()!);
        for (var i = 0; i < _lights.Count; i++)
        {
            _lights[i].Object.ActiveSelf = i < needed;
            _lights[i].Transform.LocalPosition = new Vector3((i - (needed - 1) / 2f) * Gap, 0, 0);
            _lights[i].Color = _lights[i].Color with { A = i < marks ? 1 : 0.25f };
        }
    }
}
