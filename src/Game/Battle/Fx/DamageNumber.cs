using System.Numerics;

namespace Eightfold;

/// <summary>A number that jumps out of a hit, hangs in the air and fades.</summary>
public sealed class DamageNumber : SceneComponent
{
    private const float Jump = 0.1f;
    private const float Hang = 0.55f;
    private const float Gone = 0.85f;

    /// <summary>How far one number lies from the one before: so a row of hits can be read.</summary>
    private const float Turn = 0.618f;

    private static float _place;

    private readonly List<ITinted> _parts = [];
    private WorldText? _text;
    private Vector3 _start;
    private Vector3 _way;
    private float _age;

    /// <summary>World units that it rises.</summary>
    public float Rise { get; set; } = 0.9f;

    /// <param name="side">Where the blow went: 1 is right.</param>
    public void Show(int amount, float side)
    {
        _text!.Write($"{amount}");
        Begin(side);
    }

    public void Show(string text, float side)
    {
        _text!.Content = text;
        Begin(side);
    }

    private void Begin(float side)
    {
        _start = Transform.Position;
        _place = (_place + Turn) % 1;
        // From low and far to high above the hit.
        _way = new Vector3(side * (1.35f - 1.5f * _place), Rise * (0.45f + 1.1f * _place), 0);
        Transform.LocalEuler = new Vector3(0, 0, Random.Shared.NextSingle() * 14 - 5);
        Place();
    }

    protected override void OnCreated()
    {
        _text = Object.GetInChildren<WorldText>(includeInactive: true);
        Object.GetAllInChildren(_parts, includeInactive: true);
    }

    protected override void OnActivated() => _age = 0;

    protected override void OnLateFrame()
    {
        _age += (float)Clock.FrameLength;
        if (_age < Gone) Place();
        else SmartPool.Instance.Despawn(Object);
    }

    private void Place()
    {
        var jump = Math.Min(1, _age / Jump);
        var fall = Math.Max(0, _age - Jump) / (Gone - Jump);
        Transform.Place(_start + _way * (1 - (1 - jump) * (1 - jump)) + new Vector3(0, 0.25f * fall, 0));
        Transform.LocalScale = new Vector3(_age < Jump ? 0.5f + 0.9f * jump : 1 + 0.4f * MathF.Exp((Jump - _age) * 18));
        var alpha = Math.Clamp((Gone - _age) / (Gone - Hang), 0, 1);
        foreach (var part in _parts) part.Color = part.Color with { A = alpha };
    }
}
