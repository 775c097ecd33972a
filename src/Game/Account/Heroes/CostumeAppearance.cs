namespace Eightfold;

/// <summary>Appearance of a hero in a costume.</summary>
public sealed class CostumeAppearance : SheetAsset<CostumeAppearance>
{
    /// <summary>Skeleton asset of the costume.</summary>
    public string SkeletonName { get; private set; } = "";

    /// <summary>Skin of the skeleton that replaces some of its sprites; empty for the default skin.</summary>
    public string SkinName { get; private set; } = "";

    public int RequiredHeroId { get; private set; }

    /// <summary>Colour of glowing and tinted parts of the costume, and of trails and effects.</summary>
    public Color MainColor { get; private set; } = Color.White;

    /// <summary>Whether the costume has its own effects for the hero's animations.</summary>
    public bool HasOwnEffects { get; private set; }

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        (SkeletonName, SkinName) = (row.String("costume_asset_name"), row.String("costume_skin_name"));
        HasOwnEffects = row.Bool("is_new_vfx");
        RequiredHeroId = row.Int("hero_limit_id");
        if (Color.TryParse(row.String("main_color"), out var color)) MainColor = color;
    }
}
