using System.Numerics;

namespace Eightfold;

/// <summary>Melee hitbox of a unit. Each <see cref="MeleeHit"/> sets its size and activates it for a while.</summary>
public sealed class MeleeController : DamageController
{
    private BoxCollider _hitbox = null!;
    private MeleeHit _meleeHit = null!;
    private bool _hasHit;
    private bool _isPastHitPause;

    /// <summary>Whether the hitbox was active for a fixed step, so that collisions were detected.</summary>
    private bool _hadFixedStep;
    private bool _hasEnded;
    private PoolHandle _slashEffect;

    /// <summary>Activates the hitbox.</summary>
    public void Begin(MeleeHit meleeHit, AttackRunner attack)
    {
        attack.SetDamageOwner(this, meleeHit.DamageIndex);
        var unit = attack.Unit;
        (_meleeHit, Weight, _hasHit, _isPastHitPause, _hadFixedStep, _hasEnded) = (meleeHit, meleeHit.Weight, false, false, false, false);
        (_hitbox.Offset, _hitbox.Size) = (meleeHit.Center, meleeHit.Size);
        FollowSkeletonPart();
        _hitbox.Enabled = false;
        _hitbox.Enabled = true;
        if (meleeHit.SlashEffect == "") return;
        var slash = BattleFx.Instance.ShowSlashTrail(meleeHit.SlashEffect, unit.Transform, unit.State.IsFacingLeft, Color,
            unit.SkeletonAnimation.Part("weapon"));
        slash.Transform.LocalScale *= unit.Transform.LocalScale.X;
        _slashEffect = new PoolHandle(slash);
    }

    /// <summary>Pauses the game briefly if the attack has hit. From then on, each further hit causes a pause as soon as it lands.</summary>
    public void PauseIfHit()
    {
        _isPastHitPause = true;
        if (_hasHit) BattleFx.Instance.PauseAndShake(Weight);
        _hasHit = false;
    }

    /// <summary>Deactivates the hitbox, but only after a fixed step. A fast attack may begin and end between two steps.</summary>
    public void End()
    {
        _hasEnded = true;
        if (_hadFixedStep) _hitbox.Enabled = false;
    }

    /// <summary>Removes the slash effect of an interrupted attack.</summary>
    public void HideSlashEffect() => _slashEffect.Return();

    public override Vector3 GetMoveDirection() => new(Owner!.Movement.FacingDirection, 0, 0);

    public override void OnHitLanded(BaseCharacterController unit)
    {
        _hasHit = true;
        if (_isPastHitPause) PauseIfHit();
    }

    /// <summary>Creates a second hitbox beside this one.</summary>
    internal MeleeController CreateSecondHitbox()
    {
        var second = new SceneObject(Name) { Layer = Object.Layer, Tag = Object.Tag };
        second.Transform.SetParent(Transform.Parent, keepWorldPose: false);
        second.Add<BoxCollider>(box => box.IsTrigger = true);
        return second.Add<MeleeController>(controller => controller.StopsAfterHeroKill = StopsAfterHeroKill);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _hitbox = Object.Get<BoxCollider>()!;
        _hitbox.Enabled = false;
    }

    protected override void OnFixedStep()
    {
        if (!_hitbox.Enabled) return;
        if (_hadFixedStep && _hasEnded) _hitbox.Enabled = false;
        else FollowSkeletonPart();
        _hadFixedStep = true;
    }

    /// <summary>An interrupted attack no longer deals damage.</summary>
    protected override void OnDeactivated() => _hitbox.Enabled = false;

    /// <summary>Moves the hitbox to the skeleton part that it follows.</summary>
    private void FollowSkeletonPart()
    {
        if (_meleeHit.SkeletonPart == "" || Owner!.SkeletonAnimation.Part(_meleeHit.SkeletonPart) is not { } part) return;
        _hitbox.Offset = Transform.InverseTransformPoint(new Vector3(part.Tip, 0)).AsVector2() + _meleeHit.Center;
    }
}
