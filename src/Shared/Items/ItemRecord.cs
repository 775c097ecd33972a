namespace Eightfold;

/// <summary>What all things of the bag have in common, whatever they are good for.</summary>
public sealed class ItemRecord(SheetRow row)
{
    public int Id { get; } = row.Int(row.Has("id") ? "id" : "res_id");

    public RarityType Rarity { get; } = (RarityType)row.Int("rarity");

    /// <summary>A text key.</summary>
    public string NameKey { get; } = row.String("name");

    public string Name => NameKey.Localize();

    /// <summary>A text key; empty without a description.</summary>
    public string DescriptionKey { get; } = row.String("description");

    public string Description => DescriptionKey.Localize();

    /// <summary>A sprite of the sheet that its kind has.</summary>
    public string Icon { get; } = row.String("icon");

    /// <summary>The place on a hero that it is for.</summary>
    public EquipmentType ItemType { get; } = (EquipmentType)row.Int("item_type");

    /// <summary>The only hero who can wear it; -1 for anybody.</summary>
    public int HeroLimit { get; } = row.Int("hero_limit", missing: -1);

    /// <summary>The set that it belongs to, or -1.</summary>
    public int SetId { get; } = row.Int("set_id", missing: -1);

    /// <summary>What only this piece does, by the table of special options; -1 for nothing.</summary>
    public int SpecialOpt { get; } = row.Int("special_opt", missing: -1);

    /// <summary>Whether this hero can wear it in that place.</summary>
    public bool Fits(int heroId, EquipmentType slot) => ItemType == slot && (HeroLimit < 0 || HeroLimit == heroId);

    /// <summary>What it can turn out to be, see <see cref="ItemRatePacks"/>.</summary>
    public int Pack { get; } = row.Int("pack");

    /// <summary>With "_title", "_subtitle" and "_description" it is read as the thing is opened.</summary>
    public string OpenPrefix { get; } = row.String("chest_open_prefix");

    /// <summary>How many of the rewards in it can be chosen.</summary>
    public int MaxItemSelect { get; } = row.Int("max_item");

    /// <summary>From which level on a pet looks grown up.</summary>
    public int LevelAwaken { get; } = row.Int("level_awaken");

    /// <summary>Players can read about it before they have one.</summary>
    public bool ShowInGallery { get; } = row.Bool("show_in_gallery");

    /// <summary>What it adds to gear or a pet that it is fed to.</summary>
    public int Exp { get; } = row.Int("exp");

    /// <summary>A portrait that everybody has.</summary>
    public bool IsDefault { get; } = row.Bool("is_default");

    /// <summary>What it can be sold for, or what is in it to choose from.</summary>
    public List<Resource> Rewards { get; } = row.Rewards();
}
