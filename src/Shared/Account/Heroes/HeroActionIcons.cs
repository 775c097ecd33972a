namespace Eightfold;

/// <summary>Icons for the buttons of a hero's basic actions.</summary>
public sealed class HeroActionIcons : SheetAsset<HeroActionIcons>
{
    public int HeroId { get; private set; }

    public string AttackIcon { get; private set; } = "";

    public string DashIcon { get; private set; } = "";

    public string JumpIcon { get; private set; } = "";

    /// <summary>Attack icon while the hero wears a legendary costume.</summary>
    public string LegendaryAttackIcon { get; private set; } = "";

    /// <summary>Icon while the hero wears a legendary costume.</summary>
    public string LegendaryDashIcon { get; private set; } = "";

    /// <summary>Icon while the hero wears a legendary costume.</summary>
    public string LegendaryJumpIcon { get; private set; } = "";

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        HeroId = row.Int("id");
        AttackIcon = row.String("icon_attack");
        DashIcon = row.String("icon_dash");
        JumpIcon = row.String("icon_jump");
        LegendaryAttackIcon = row.String("icon_attack_legend");
        LegendaryDashIcon = row.String("icon_dash_legend");
        LegendaryJumpIcon = row.String("icon_jump_legend");
    }
}
