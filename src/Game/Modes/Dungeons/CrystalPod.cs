using System.Numerics;

namespace Eightfold;

/// <summary>Crystal from which an enemy hatches. Destroying it in time prevents this.</summary>
public sealed class CrystalPod : SceneComponent
{
    private int _left;

    public int Hits { get; set; } = 3;

    /// <summary>Effect of each hit.</summary>
    [FromTemplate] private Template Splinters { get; set; } = null!;

    /// <summary>Effect of the last hit.</summary>
    [FromTemplate] private Template Burst { get; set; } = null!;

    [FromTemplate] private Transform Heart { get; set; } = null!;

    protected override void OnCreated() => _left = Hits;

    protected override void OnContactBegin(Collider other)
    {
        if (_left <= 0 || other.Object.Get<DamageController>() is not { } blow || blow.CharacterController.OrNull() is not PlayerController { IsPlayers: true })
            return;
        _left--;
        SmartPool.Instance.Spawn(_left > 0 ? Splinters : Burst, Heart.Position, Quaternion.Identity);
        if (_left == 0) Object.ActiveSelf = false;
    }
}
