using System.Numerics;

namespace Eightfold;

/// <summary>Skill that gives the hero a buff. An effect around the hero shows how long the buff lasts.</summary>
public sealed class PetBuffSkill : PetSkill
{
    private SceneObject? _buffVisual;
    private double _buffEndTime;

    /// <summary>Animation event at which the hero gets the buff.</summary>
    public string BuffEvent { get; set; } = "impact_hard";

    /// <summary>Effect played on the pet and the hero when the buff begins.</summary>
    public string BuffStartVisual { get; set; } = "";

    /// <summary>Effect around the hero while the buff lasts.</summary>
    public Template? BuffVisual { get; set; }

    public override void CastSkill()
    {
        Pet.TurnTo(Pet.Hero.Position2D);
        base.CastSkill();
    }

    /// <summary>The effect around the hero stays as long as the buff, which also outlasts a fall into a hole.</summary>
    public override void EndLastingSkill()
    {
        if (Pet.Hero.EffectManager.Effects.All(effect => effect.SourceId != Body.UnitGuid)) HideBuff();
    }

    protected override void OnEveryFrame()
    {
        if (_buffVisual != null && (World.Time.Now >= _buffEndTime || Pet.Hero.State.IsDead)) HideBuff();
    }

    protected override void HandleSkillEvent(string name)
    {
        if (name != BuffEvent || Pet.IsLeaving) return;
        BuffHero(0);
        BattleFx.Instance.Play(BuffStartVisual, Body.Position2D, Body.State.IsFacingLeft, Pet.Color);
        BattleFx.Instance.Play(BuffStartVisual, Pet.Hero.Position2D, Pet.Hero.State.IsFacingLeft, Pet.Color);
        HideBuff();
        _buffVisual = SmartPool.Instance.Spawn(BuffVisual, Vector3.Zero, Quaternion.Identity, Pet.Hero.Transform, keepsWorldPosition: false);
        _buffVisual.OrNull()?.Get<VisualEffect>()!.Tint(Pet.Color);
        _buffEndTime = World.Time.Now + Info.DurationSeconds;
    }

    private void HideBuff()
    {
        SmartPool.Instance.Despawn(_buffVisual);
        _buffVisual = null;
    }
}
