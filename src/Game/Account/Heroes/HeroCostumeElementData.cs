namespace Eightfold;

/// <summary>Appearance of a hero in a costume.</summary>
public sealed class HeroCostumeElementData : SheetAsset<HeroCostumeElementData>
{
    /// <summary>Skeleton asset of the costume.</summary>
    public string CostumeAsset { get; private set; } = "";

    /// <summary>Skin of the skeleton that replaces some of its sprites; empty for the default skin.</summary>
    public string CostumeSkinName { get; private set; } = "";

    public int HeroLimitId { get; private set; }

    /// <summary>Colour of glowing and tinted parts of the costume, and of trails and effects.</summary>
    public Color MainColor { get; private set; } = Color.White;

    /// <summary>Whether the costume has its own effects for the hero's animations.</summary>
    public bool IsNewVfx { get; private set; }

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        (CostumeAsset, CostumeSkinName) = (row.String("costume_asset_name"), row.String("costume_skin_name"));
        IsNewVfx = row.Bool("is_new_vfx");
        HeroLimitId = row.Int("hero_limit_id");
        if (Color.TryParse(row.String("main_color"), out var color)) MainColor = color;
    }
}
