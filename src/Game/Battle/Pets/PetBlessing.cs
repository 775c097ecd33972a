using System.Numerics;

namespace Eightfold;

/// <summary>Gives the hero a buff, with an effect around the hero while the buff lasts.</summary>
public sealed class PetBlessing : PetSkill
{
    private SceneObject? _grace;
    private double _endsAt;

    /// <summary>Animation event at which the hero gets the buff.</summary>
    public string BuffEvent { get; set; } = "impact_hard";

    public string EffectBuff { get; set; } = "";

    /// <summary>Effect around the hero while the buff lasts.</summary>
    public Template? Grace { get; set; }

    public override void CastSkill()
    {
        Pet.FaceTarget(Pet.Hero.Position2D);
        base.CastSkill();
    }

    public override void ForceStopSkill() => Fade();

    protected override void OnEveryFrame()
    {
        if (_grace != null && (World.Time.Now >= _endsAt || Pet.Hero.State.IsDead)) Fade();
    }

    protected override void Happen(string name)
    {
        if (name != BuffEvent || Pet.IsLeaving) return;
        Bless(0);
        BattleFx.Instance.Play(EffectBuff, Body.Position2D, Body.State.FlipChar, Pet.Color);
        BattleFx.Instance.Play(EffectBuff, Pet.Hero.Position2D, Pet.Hero.State.FlipChar, Pet.Color);
        Fade();
        _grace = SmartPool.Instance.Spawn(Grace, Vector3.Zero, Quaternion.Identity, Pet.Hero.Transform, worldPositionStays: false);
        _grace.OrNull()?.Get<Effect>()!.Paint(Pet.Color);
        _endsAt = World.Time.Now + InfoSkill.Duration;
    }

    private void Fade()
    {
        SmartPool.Instance.Despawn(_grace);
        _grace = null;
    }
}
