namespace Eightfold;

/// <summary>Vuru's ultimate: all grows dark, and then there is only his blade.</summary>
public sealed class Char0_Skill4 : BaseSkillActive
{
    /// <summary>Breaks out of the ground around him.</summary>
    public string Rock { get; set; } = "";

    public override void Init(PlayerController player)
    {
        base.Init(player);
        Rock = Effect(Rock);
    }

    protected override void Play() => Begin(Steps[0]);

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry) return;
        if (name == "impact_normal") Show("effectgfx/VuruUltimateStartFx");
        else if (name == "eff_rock") Show(Rock);
    }

    private void Show(string effect) => BattleFx.Instance.Play(effect, Player.Position2D, State.FlipChar, ColorMapAsset.Of(Player.Id));
}
