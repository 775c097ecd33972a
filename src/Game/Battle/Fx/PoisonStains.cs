using System.Numerics;

namespace Eightfold;

/// <summary>Adds poison stains to the ground below a pool of poison.</summary>
public sealed class PoisonStains : SceneComponent
{
    private bool _isShown;

    /// <summary>Horizontal offsets of the stains from the object's position.</summary>
    public float[] Places { get; set; } = [0];

    public float Seconds { get; set; } = 5;

    protected override void OnActivated() => _isShown = false;

    protected override void OnEveryFrame()
    {
        if (_isShown) return;
        _isShown = true;
        foreach (var x in Places)
            BattleFx.Instance.ShowStain("effects/common/stain_poison", new Vector2(Transform.Position.X + x, Transform.Position.Y))?.SetFadeTime(Seconds);
    }
}
