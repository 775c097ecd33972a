using System.Numerics;

namespace Eightfold;

/// <summary>What lies on the ground runs into it, and dries when it does.</summary>
public sealed class PoisonStains : SceneComponent
{
    private bool _isShown;

    /// <summary>Where, from its middle.</summary>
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
