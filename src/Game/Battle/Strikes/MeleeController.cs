using System.Numerics;

namespace Eightfold;

/// <summary>Melee hitbox of a unit. Each melee hit sets its size and activates it for a while.</summary>
public sealed class MeleeController : DamageController
{
    private BoxCollider _reach = null!;
    private Blow _blow = null!;
    private bool _hasHit;
    private bool _isPastStop;

    /// <summary>Whether the hitbox was active for a fixed step, so that collisions were detected.</summary>
    private bool _isFelt;
    private bool _isOver;
    private Lent _track;

    /// <summary>Activates the hitbox.</summary>
    public void Begin(Blow blow, StrikePlayer strike)
    {
        strike.Arm(this, blow.Part);
        var unit = strike.Unit;
        (_blow, Weight, _hasHit, _isPastStop, _isFelt, _isOver) = (blow, blow.Weight, false, false, false, false);
        (_reach.Offset, _reach.Size) = (blow.Center, blow.Size);
        Follow();
        _reach.Enabled = false;
        _reach.Enabled = true;
        if (blow.Effect == "") return;
        var track = BattleFx.Instance.Slash(blow.Effect, unit.Transform, unit.State.FlipChar, Color, unit.SkeletonAnimation.Part("weapon"));
        track.Transform.LocalScale *= unit.Transform.LocalScale.X;
        _track = new Lent(track);
    }

    /// <summary>Pauses the game briefly if the attack has hit (hit stop). Later hits get a pause of their own.</summary>
    public void Stop()
    {
        _isPastStop = true;
        if (_hasHit) BattleFx.Instance.Stop(Weight);
        _hasHit = false;
    }

    /// <summary>Deactivates the hitbox, but only after a fixed step. A fast attack may begin and end between two steps.</summary>
    public void End()
    {
        _isOver = true;
        if (_isFelt) _reach.Enabled = false;
    }

    /// <summary>Removes the slash effect of an interrupted attack.</summary>
    public void HideTrack() => _track.GiveBack();

    public override Vector3 GetMoveDirection() => new(CharacterController!.Movement.DirX, 0, 0);

    public override void OnAttackSucceed(BaseCharacterController unit)
    {
        _hasHit = true;
        if (_isPastStop) Stop();
    }

    /// <summary>Creates a second hitbox beside this one.</summary>
    internal MeleeController MakeTwin()
    {
        var twin = new SceneObject(Name) { Layer = Object.Layer, Tag = Object.Tag };
        twin.Transform.SetParent(Transform.Parent, keepWorldPose: false);
        twin.Add<BoxCollider>(box => box.IsTrigger = true);
        return twin.Add<MeleeController>(blade => blade.IsChangeIdleWhenTargetDead = IsChangeIdleWhenTargetDead);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _reach = Object.Get<BoxCollider>()!;
        _reach.Enabled = false;
    }

    protected override void OnFixedStep()
    {
        if (!_reach.Enabled) return;
        if (_isFelt && _isOver) _reach.Enabled = false;
        else Follow();
        _isFelt = true;
    }

    /// <summary>An interrupted attack no longer deals damage.</summary>
    protected override void OnDeactivated() => _reach.Enabled = false;

    /// <summary>Moves the hitbox to the skeleton part that it follows.</summary>
    private void Follow()
    {
        if (_blow.From == "" || CharacterController!.SkeletonAnimation.Part(_blow.From) is not { } part) return;
        _reach.Offset = Transform.InverseTransformPoint(new Vector3(part.Tip, 0)).AsVector2() + _blow.Center;
    }
}
