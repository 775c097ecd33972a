using System.Numerics;

namespace Eightfold;

/// <summary>Shows an effect where a part of an enemy touches a hero, or the ground.</summary>
public sealed class EffectContactObjectCreator : SceneComponent
{
    private BaseCharacterController? _enemy;
    private bool _isContactPlayer;

    public ContactType ContactType { get; set; }

    public Template? ContactEffect { get; set; }

    /// <summary>At the hero's feet, not where numbers rise from him.</summary>
    public bool IsRootPosition { get; set; }

    public Transform? ContactGroundPosition { get; set; }

    protected override void OnCreated() => _enemy = Object.GetInParents<BaseCharacterController>();

    protected override void OnContactBegin(Collider other)
    {
        if (_enemy == null) return;
        if (ContactType == ContactType.Ground)
        {
            // What only drags along the ground raises nothing.
            if (other.Is(Tags.ground) && (_enemy.State.IsAttack || _enemy.State.IsSkill))
                Show((ContactGroundPosition.OrNull() ?? Transform).Position, Quaternion.Identity);
            return;
        }
        if (_isContactPlayer || !other.IsTrigger || other.Unit() is not PlayerController hero || !CharacterTrigger.CanBeCaught(hero)) return;
        _isContactPlayer = true;
        Show((IsRootPosition ? hero.Transform : hero.LinksHelper.PosShowLostHp.OrNull() ?? hero.Transform).Position, _enemy.Transform.Rotation);
    }

    protected override void OnContactEnd(Collider other)
    {
        if (other.IsTrigger && other.Unit() is PlayerController) _isContactPlayer = false;
    }

    private void Show(Vector3 place, Quaternion rotation) =>
        SmartPool.Instance.Spawn(ContactEffect, place, rotation, new Vector3(_enemy!.Transform.LocalScale.X));
}

public enum ContactType
{
    Player,
    Ground,
}
