namespace Eightfold;

/// <summary>How a hero looks in a costume.</summary>
public sealed class HeroCostumeElementData : SheetAsset<HeroCostumeElementData>
{
    /// <summary>The drawing that he has in it.</summary>
    public string CostumeAsset { get; private set; } = "";

    /// <summary>Other drawings for some of its parts; empty for none.</summary>
    public string CostumeSkinName { get; private set; } = "";

    public int HeroLimitId { get; private set; }

    /// <summary>Of all that shines on him or is dyed, and of what he leaves behind.</summary>
    public Color MainColor { get; private set; } = Color.White;

    /// <summary>Effects of its own go with the hero's animations.</summary>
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
