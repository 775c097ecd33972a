namespace Eightfold;

/// <summary>Cooldown for switching between the two heroes of a team.</summary>
public sealed class SwitchHeroData : SheetAsset<SwitchHeroData>
{
    public float CooldownSeconds { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => CooldownSeconds = rows[0].Float("cooldown");
}
