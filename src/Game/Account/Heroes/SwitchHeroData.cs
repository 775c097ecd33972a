namespace Eightfold;

/// <summary>How long the two heroes of a side have to stay where they are after a change.</summary>
public sealed class SwitchHeroData : SheetAsset<SwitchHeroData>
{
    public float TimeCooldown { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => TimeCooldown = rows[0].Float("cooldown");
}
