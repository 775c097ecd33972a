using System.Numerics;

namespace Eightfold;

/// <summary>Adds poison stains to the ground below a pool of poison.</summary>
public sealed class PoisonStains : SceneComponent
{
    private bool _hasSpawned;

    /// <summary>Horizontal offsets of the stains from the object's position.</summary>
    public float[] OffsetsX { get; set; } = [0];

    public float StainSeconds { get; set; } = 5;

    protected override void OnActivated() => _hasSpawned = false;

    protected override void OnEveryFrame()
    {
        if (_hasSpawned) return;
        _hasSpawned = true;
        foreach (var x in OffsetsX)
            BattleFx.Instance.ShowStain("effects/common/stain_poison", new Vector2(Transform.Position.X + x, Transform.Position.Y))?.SetDuration(StainSeconds);
    }
}
