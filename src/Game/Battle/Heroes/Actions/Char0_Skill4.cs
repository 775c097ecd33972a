namespace Eightfold;

/// <summary>Vuru's ultimate: all grows dark, and then there is only his blade.</summary>
public sealed class Char0_Skill4 : SkillStrikes
{
    /// <summary>Breaks out of the ground around him, and hurts whoever stands there.</summary>
    public string Rock { get; set; } = "";

    public override void Init(PlayerController player)
    {
        base.Init(player);
        Rock = PrepareEffect(Rock);
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry) return;
        if (name == "impact_normal") ShowEffect("effectgfx/VuruUltimateStartFx");
        else if (name == "eff_rock") SetControllerAndDamage(ShowEffect(Rock), this);
    }
}
