namespace Eightfold;

/// <summary>Gives its hero what its sheet says.</summary>
public sealed class PetBlessing : PetSkill
{
    /// <summary>Of the animation: then the hero has it.</summary>
    public string BuffEvent { get; set; } = "impact_hard";

    public string EffectBuff { get; set; } = "";

    public override void CastSkill()
    {
        Pet.FaceTarget(Pet.Hero.Position2D);
        base.CastSkill();
    }

    protected override void Happen(string name)
    {
        if (name != BuffEvent || Pet.IsLeaving) return;
        Bless(0);
        BattleFx.Instance.Play(EffectBuff, Body.Position2D, Body.State.FlipChar, Pet.Color);
        BattleFx.Instance.Play(EffectBuff, Pet.Hero.Position2D, Pet.Hero.State.FlipChar, Pet.Color);
    }
}
