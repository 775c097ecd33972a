using System.Numerics;

namespace Eightfold;

/// <summary>Spawns an effect where a part of an enemy touches a hero or the ground.</summary>
public sealed class EffectContactObjectCreator : SceneComponent
{
    private BaseCharacterController? _enemy;
    private bool _isContactPlayer;

    public ContactType ContactType { get; set; }

    public Template? ContactEffect { get; set; }

    /// <summary>Whether the effect spawns at the hero's feet instead of the position of damage numbers.</summary>
    public bool IsRootPosition { get; set; }

    public Transform? ContactGroundPosition { get; set; }

    protected override void OnCreated() => _enemy = Object.GetInParents<BaseCharacterController>();

    protected override void OnContactBegin(Collider other)
    {
        if (_enemy == null) return;
        if (ContactType == ContactType.Ground)
        {
            // Only attacks raise dust, not parts that drag along the ground.
            if (other.HasTag(Tags.ground) && (_enemy.State.IsAttack || _enemy.State.IsSkill))
                SpawnEffect((ContactGroundPosition.OrNull() ?? Transform).Position, Quaternion.Identity);
            return;
        }
        if (_isContactPlayer || !other.IsTrigger || other.Unit() is not PlayerController hero || !CharacterTrigger.CanBeGrabbed(hero)) return;
        _isContactPlayer = true;
        SpawnEffect((IsRootPosition ? hero.Transform : hero.LinksHelper.PosShowLostHp.OrNull() ?? hero.Transform).Position, _enemy.Transform.Rotation);
    }

    protected override void OnContactEnd(Collider other)
    {
        if (other.IsTrigger && other.Unit() is PlayerController) _isContactPlayer = false;
    }

    private void SpawnEffect(Vector3 position, Quaternion rotation) =>
        SmartPool.Instance.Spawn(ContactEffect, position, rotation, new Vector3(_enemy!.Transform.LocalScale.X));
}

public enum ContactType
{
    Player,
    Ground,
}
