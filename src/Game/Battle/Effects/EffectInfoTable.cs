namespace Eightfold;

/// <summary>Icons and descriptions of status effects, as shown to the player.</summary>
public sealed class EffectInfoTable : SheetAsset<EffectInfoTable>
{
    public List<EffectInfo> Effects { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            Effects.Add(new EffectInfo(row.Enum<EffectId>("type_effect"), World.Assets.Sprite(row.String("icon")), row.String("description")));
    }
}

public sealed record EffectInfo(EffectId Id, Sprite? Icon, string Description);
