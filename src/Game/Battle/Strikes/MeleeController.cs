using System.Numerics;

namespace Eightfold;

/// <summary>The reach of whoever strikes by hand: each blow gives it another shape, and it hurts only as long as the blow does.</summary>
public sealed class MeleeController : DamageController
{
    private BoxCollider _reach = null!;
    private Blow _blow = null!;
    private bool _hasHit;
    private bool _isPastStop;

    /// <summary>Whoever is in its reach has felt it.</summary>
    private bool _isFelt;
    private bool _isOver;
    private Lent _track;

    /// <summary>From now on the blade hurts.</summary>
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

    /// <summary>The moment in which a hit is felt; whoever is met later gets one of their own.</summary>
    public void Stop()
    {
        _isPastStop = true;
        if (_hasHit) BattleFx.Instance.Stop(Weight);
        _hasHit = false;
    }

    /// <summary>However quick a blow is, it is felt once: it may begin and end between two fixed steps.</summary>
    public void End()
    {
        _isOver = true;
        if (_isFelt) _reach.Enabled = false;
    }

    /// <summary>Whoever is interrupted leaves no track in the air.</summary>
    public void HideTrack() => _track.GiveBack();

    public override Vector3 GetMoveDirection() => new(CharacterController!.Movement.DirX, 0, 0);

    public override void OnAttackSucceed(BaseCharacterController unit)
    {
        _hasHit = true;
        if (_isPastStop) Stop();
    }

    /// <summary>Another one in the same hand.</summary>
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

    /// <summary>Whoever is interrupted hurts nobody any more.</summary>
    protected override void OnDeactivated() => _reach.Enabled = false;

    /// <summary>Goes with the part that strikes.</summary>
    private void Follow()
    {
        if (_blow.From == "" || CharacterController!.SkeletonAnimation.Part(_blow.From) is not { } part) return;
        _reach.Offset = Transform.InverseTransformPoint(new Vector3(part.Tip, 0)).AsVector2() + _blow.Center;
    }
}
