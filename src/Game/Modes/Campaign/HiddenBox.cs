using System.Numerics;

namespace Eightfold;

/// <summary>Hidden box that releases its contents when the hero destroys it. Its reward can be found only once.</summary>
public sealed class HiddenBox : SceneComponent
{
    private readonly Hit[] _hits = new Hit[32];
    private Collider _collider = null!;

    public enum DurabilityType { Hp, Hit }

    /// <summary>Remaining health, or remaining hits.</summary>
    public float Durability { get; set; } = 3;

    /// <summary>Whether <see cref="Durability"/> is reduced by the damage or by 1 for each hit.</summary>
    public DurabilityType Type { get; set; } = DurabilityType.Hit;

    /// <summary>Contents of the box, which fly to the hero.</summary>
    [FromTemplate] private Template Contents { get; set; } = null!;

    [FromTemplate] private Transform ContentsPosition { get; set; } = null!;

    /// <summary>Effect of each hit.</summary>
    [FromTemplate] private Template HitEffect { get; set; } = null!;

    public void TakeDamage(float damage)
    {
        if (!Object.IsActive) return;
        Durability -= Type == DurabilityType.Hit ? 1 : damage;
        if (Durability > 0) return;
        SmartPool.Instance.Spawn(Contents, ContentsPosition.Position, Quaternion.Identity);
        Object.ActiveSelf = false;
        if (ManagerModeBase.Instance is ManagerPVEMode && ManagerPVEMode.IsHiddenRewardAvailable) BattleSignals.HiddenBoxDestroyed.Post();
    }

    protected override void OnCreated() => _collider = Object.Get<Collider>()!;

    protected override void OnContactBegin(Collider other)
    {
        if (Durability <= 0 || other.Object.Get<DamageController>() is not { } hitbox || hitbox.Owner.OrNull() is not PlayerController { IsBot: false } hero)
            return;
        if (!(hitbox.IsBullet && hitbox.IsIndependent) && IsShielded(hero.Links)) return;
        SmartPool.Instance.Spawn(HitEffect, ContentsPosition.Position, Quaternion.Identity);
        TakeDamage(hitbox.GetDamage()?.GetStat(StatType.PhysicalDamage) ?? 0);
    }

    /// <summary>
    /// Whether walls or platforms separate the attacker from the box: either between their centres, or both at head
    /// height and at foot height.
    /// </summary>
    private bool IsShielded(UnitLinks attacker)
    {
        var (box, distance) = (_collider.Bounds, Vector2.Distance(attacker.CenterPoint.Position.AsVector2(), _collider.Bounds.Center));
        return IsGroundBetween(attacker.CenterPoint, box.Center)
            || IsGroundBetween(attacker.EyeCastPoint, box.Center with { Y = box.Max.Y })
            && IsGroundBetween(attacker.FeetPoint, box.Center with { Y = box.Min.Y });

        bool IsGroundBetween(Transform? from, Vector2 to)
        {
            if (from == null) return false;
            foreach (var hit in _hits.AsSpan(
                0, World.Collisions.Raycast(from.Position.AsVector2(), to - from.Position.AsVector2(), distance, _hits,
                    GameManager.LayerGroundPlatformMask)))
                if (hit.Collider.HasTag(Tags.ground)) return true;
            return false;
        }
    }
}
