using System.Numerics;

namespace Eightfold;

/// <summary>Spawns an effect where a part of an enemy touches a hero or the ground.</summary>
public sealed class ContactEffectSpawner : SceneComponent
{
    private BaseCharacterController? _enemy;
    private bool _isTouchingHero;

    public ContactType ContactType { get; set; }

    public Template? ContactEffect { get; set; }

    /// <summary>Whether the effect spawns at the hero's feet instead of the position of damage numbers.</summary>
    public bool SpawnsAtFeet { get; set; }

    public Transform? ContactGroundPosition { get; set; }

    protected override void OnCreated() => _enemy = Object.GetInParents<BaseCharacterController>();

    protected override void OnActivated() => _isTouchingHero = false;

    protected override void OnContactBegin(Collider other)
    {
        if (_enemy == null) return;
        if (ContactType == ContactType.Ground)
        {
            // Only attacks raise dust, not parts that drag along the ground.
            if (other.HasTag(Tags.ground) && (_enemy.State.IsAttacking || _enemy.State.IsUsingSkill))
                SpawnEffect((ContactGroundPosition.OrNull() ?? Transform).Position, Quaternion.Identity);
            return;
        }
        if (_isTouchingHero || !other.IsTrigger || other.Unit() is not PlayerController hero || !GrabDetector.CanBeGrabbed(hero)) return;
        _isTouchingHero = true;
        SpawnEffect((SpawnsAtFeet ? hero.Transform : hero.Links.DamageNumberPosition.OrNull() ?? hero.Transform).Position, _enemy.Transform.Rotation);
    }

    protected override void OnContactEnd(Collider other)
    {
        if (other.IsTrigger && other.Unit() is PlayerController) _isTouchingHero = false;
    }

    private void SpawnEffect(Vector3 position, Quaternion rotation) =>
        SmartPool.Instance.Spawn(ContactEffect, position, rotation, new Vector3(_enemy!.Transform.LocalScale.X));
}

public enum ContactType
{
    Player,
    Ground,
}
