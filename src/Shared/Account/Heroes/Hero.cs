namespace Eightfold;

/// <summary>A hero: how his basic actions look on their buttons, and how far he can grow.</summary>
public sealed class Hero : SheetAsset<Hero>
{
    public int HeroId { get; private set; }

    public string IconAttack { get; private set; } = "";

    public string IconDash { get; private set; } = "";

    public string IconJump { get; private set; } = "";

    /// <summary>While he wears a legendary costume.</summary>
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
