/*
 * Holds one hero's stat limits, which LoadData copies from the sheet into properties that only
 * this class can set. Until it has run, every limit is 0.
 */
namespace Eightfold;

/// <summary>How far the stats of a hero can be driven.</summary>
public sealed class HeroConfig : SheetAsset<HeroConfig>
{
    public float AttackSpeedLimit { get; private set; }

    public float CritChanceLimit { get; private set; }

    public float CritDamageLimit { get; private set; }

    public float LifeStealLimit { get; private set; }

    public float MoveSpeedLimit { get; private set; }

    public float CdReductionLimit { get; private set; }

    protected override void LoadData(List<SheetRow> rows)
    {
        // Only the first row counts and later ones are ignored; a sheet without rows throws here,
        // before any limit is set.
        var row = rows[0];
        AttackSpeedLimit = row.Float("attack_speed");
        CritChanceLimit = row.Float("crit_chance");
        CritDamageLimit = row.Float("crit_damage");
        LifeStealLimit = row.Float("life_steal");
        MoveSpeedLimit = row.Float("move_speed");
        CdReductionLimit = row.Float("cd_reduction");
    }
}
