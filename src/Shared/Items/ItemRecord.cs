namespace Eightfold;

/// <summary>Static data of an inventory item. All kinds of items share this class; each kind uses only some of the properties.</summary>
public sealed class ItemRecord(SheetRow row)
{
    public int Id { get; } = row.Int(row.HasColumn("id") ? "id" : "res_id");

    public RarityType Rarity { get; } = (RarityType)row.Int("rarity");

    /// <summary>A text key.</summary>
    public string NameKey { get; } = row.String("name");

    public string Name => NameKey.Localize();

    /// <summary>A text key; empty without a description.</summary>
    public string DescriptionKey { get; } = row.String("description");

    public string Description => DescriptionKey.Localize();

    /// <summary>Name of the icon, in the sprite sheet of the item's kind.</summary>
    public string IconName { get; } = row.String("icon");

    /// <summary>Equipment slot that the item is for.</summary>
    public EquipmentType Slot { get; } = (EquipmentType)row.Int("item_type");

    /// <summary>Id of the only hero who can wear the item; −1 for all heroes.</summary>
    public int RequiredHeroId { get; } = row.Int("hero_limit", fallback: -1);

    /// <summary>Id of the equipment set that the item belongs to; −1 for none.</summary>
    public int SetId { get; } = row.Int("set_id", fallback: -1);

    /// <summary>Id of the special bonus that only this item has; −1 for none.</summary>
    public int SpecialBonusId { get; } = row.Int("special_opt", fallback: -1);

    /// <summary>Whether a hero can wear the item in a slot.</summary>
    public bool CanBeWornBy(int heroId, EquipmentType slot) => Slot == slot && (RequiredHeroId < 0 || RequiredHeroId == heroId);

    /// <summary>Id of the loot table that a random item is drawn from, see <see cref="LootTables"/>.</summary>
    public int LootTableId { get; } = row.Int("pack");

    /// <summary>Prefix of the text keys shown when a chest opens. They end with "_title", "_subtitle" and "_description".</summary>
    public string OpenTextPrefix { get; } = row.String("chest_open_prefix");

    /// <summary>Number of rewards that the player can choose from the item.</summary>
    public int MaxChoices { get; } = row.Int("max_item");

    /// <summary>Level from which a pet has its adult look.</summary>
    public int AdultLevel { get; } = row.Int("level_awaken");

    /// <summary>Whether the gallery shows the item to players who don't own it.</summary>
    public bool IsShownInGallery { get; } = row.Bool("show_in_gallery");

    /// <summary>Experience that the item gives when fed to equipment or a pet.</summary>
    public int Exp { get; } = row.Int("exp");

    /// <summary>Whether the item is an avatar that all players own.</summary>
    public bool IsDefault { get; } = row.Bool("is_default");

    /// <summary>Resources for selling the item, or the rewards that can be chosen from it.</summary>
    public List<Resource> Rewards { get; } = row.Rewards();
}
