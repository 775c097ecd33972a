using System.Numerics;

namespace Eightfold;

/// <summary>The reach of whoever strikes by hand: each blow gives it another shape, and it hurts only as long as the blow does.</summary>
public sealed class MeleeController : DamageController
{
    private BoxCollider _reach = null!;
    private bool _hasHit;
    private bool _isPastStop;
    private SceneObject? _track;
    private int _generation;

    /// <summary>From now on the blade hurts.</summary>
    public void Begin(Blow blow, BaseCharacterController owner, IDamage damage, int index)
    {
        (CharacterController, IndexAttack, Weight) = (owner, index, blow.Weight);
        SetDamage(damage);
        (_hasHit, _isPastStop) = (false, false);
        (_reach.Offset, _reach.Size) = (blow.Center, blow.Size);
        _reach.Enabled = false;
        _reach.Enabled = true;
        if (blow.Effect == "") return;
        _track = BattleFx.Instance.Slash(blow.Effect, owner.Transform, owner.State.FlipChar, Color, owner.SkeletonAnimation.Part("weapon"));
        _generation = _track.Generation;
    }

    /// <summary>The moment in which a hit is felt; whoever is met later gets one of their own.</summary>
    public void Stop()
    {
        _isPastStop = true;
        if (_hasHit) BattleFx.Instance.Stop(Weight);
        _hasHit = false;
    }

    public void End() => _reach.Enabled = false;

    /// <summary>Whoever is interrupted leaves no track in the air.</summary>
    public void HideTrack()
    {
        if (_track != null && _track!.Generation == _generation) SmartPool.Instance.Despawn(_track!);
        _track = null;
    }

    public override Vector3 GetMoveDirection() => new(CharacterController!.Movement.DirX, 0, 0);

    public override void OnAttackSucceed(BaseCharacterController unit)
    {
        _hasHit = true;
        if (_isPastStop) Stop();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _reach = Object.Get<BoxCollider>()!;
        _reach.Enabled = false;
    }

    /// <summary>Whoever is interrupted hurts nobody any more.</summary>
    protected override void OnDeactivated() => End();
}
