using System.Numerics;

namespace Eightfold;

/// <summary>Crystal from which an enemy hatches. Destroying it in time prevents this.</summary>
public sealed class CrystalPod : SceneComponent
{
    private int _hitsLeft;

    public int HitsToDestroy { get; set; } = 3;

    /// <summary>Effect of each hit.</summary>
    [FromTemplate] private Template HitEffect { get; set; } = null!;

    /// <summary>Effect of the last hit.</summary>
    [FromTemplate] private Template DestructionEffect { get; set; } = null!;

    [FromTemplate] private Transform EffectPosition { get; set; } = null!;

    /// <summary>Called when the crystal bursts because its enemy hatches. Nothing is left to hit.</summary>
    public void Hatch() => _hitsLeft = 0;

    protected override void OnCreated() => _hitsLeft = HitsToDestroy;

    protected override void OnContactBegin(Collider other)
    {
        if (_hitsLeft <= 0 || other.Object.Get<DamageController>() is not { } hitbox
            || hitbox.Owner.OrNull() is not PlayerController { IsActivePlayerHero: true })
            return;
        _hitsLeft--;
        SmartPool.Instance.Spawn(_hitsLeft > 0 ? HitEffect : DestructionEffect, EffectPosition.Position, Quaternion.Identity);
        if (_hitsLeft == 0) Object.ActiveSelf = false;
    }
}
