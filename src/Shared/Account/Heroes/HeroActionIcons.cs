namespace Eightfold;

/// <summary>Icons for the buttons of a hero's basic actions.</summary>
public sealed class HeroActionIcons : SheetAsset<HeroActionIcons>
{
    public int HeroId { get; private set; }

    public string IconAttack { get; private set; } = "";

    public string IconDash { get; private set; } = "";

    public string IconJump { get; private set; } = "";

    /// <summary>Shown while the hero wears a legendary costume.</summary>
    public string IconAttackLegend { get; private set; } = "";

    /// <inheritdoc cref="IconAttackLegend"/>
    public string IconDashLegend { get; private set; } = "";

    /// <inheritdoc cref="IconAttackLegend"/>
    public string IconJumpLegend { get; private set; } = "";

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        HeroId = row.Int("id");
        (IconAttack, IconDash, IconJump) = (row.String("icon_attack"), row.String("icon_dash"), row.String("icon_jump"));
        (IconAttackLegend, IconDashLegend, IconJumpLegend) = (row.String("icon_attack_legend"), row.String("icon_dash_legend"), row.String("icon_jump_legend"));
    }
}
