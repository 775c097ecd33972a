namespace Eightfold;

/// <summary>Icons and descriptions of status effects, as shown to the player.</summary>
public sealed class MultiGeneralInfoEffects : SheetAsset<MultiGeneralInfoEffects>
{
    public List<GeneralInfoEffects> Effects { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            Effects.Add(new GeneralInfoEffects(row.Enum<EffectId>("type_effect"), World.Assets.Sprite(row.String("icon")), row.String("description")));
    }
}

public sealed record GeneralInfoEffects(EffectId EffectType, Sprite? Icon, string Description);
