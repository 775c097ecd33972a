/*
 * Picks the name of a glow from the worn equipment and loads its template. Each piece is reduced
 * to a Grade, then Best walks an ordered table and takes the first row that holds for all pieces,
 * so the weakest piece decides. Armour counts only as a full set, while the weapon is judged alone
 * by its own table. An empty name means no glow, and the template methods then return null without
 * loading anything.
 */
namespace Eightfold;

/// <summary>The glow of good gear: one for a whole set of armour, one for the weapon.</summary>
public sealed partial class PlayerHero
{
    private const int FullSet = 6;
    /// <summary>
    /// Inclusive: level 20 qualifies, 19 doesn't.
    /// </summary>
    private const int HighLevel = 20;

    /// <summary>Its weapon glows for all costumes that have no glow of their own.</summary>
    private const int PlainCostume = 0;

    /// <summary>The best comes first; the first that all pieces reach counts.</summary>
    private static readonly (string Name, Predicate<Grade> IsReached)[] SetAuras =
    [
        ("FX_Equipment_lv9", piece => piece is { Rarity: RarityType.Ultimate, IsMaxLevel: true, IsMaxStar: true }),
        ("FX_Equipment_lv8", piece => piece is { Rarity: RarityType.Legendary, IsMaxLevel: true, IsMaxStar: true }),
        ("FX_Equipment_lv7", piece => piece.IsMaxStar),
        ("FX_Equipment_lv6", piece => piece is { Rarity: RarityType.Ultimate, Star: > 0 }),
        ("FX_Equipment_lv5", piece => piece is { Rarity: RarityType.Legendary, Star: > 0 }),
        ("FX_Equipment_lv4", piece => piece.Star > 0),
        ("FX_Equipment_lv3", piece => piece is { Rarity: RarityType.Ultimate, Level: >= HighLevel }),
        ("FX_Equipment_lv2", piece => piece is { Rarity: RarityType.Legendary, Level: >= HighLevel }),
        ("FX_Equipment_lv1", piece => piece.Level >= HighLevel),
    ];

    /// <summary>
    /// Stars short of the maximum count for Ultimate only: a Legendary weapon with one star at
    /// level 15 gets no glow, whereas a set of such pieces reaches lv5.
    /// </summary>
    private static readonly (string Name, Predicate<Grade> IsReached)[] WeaponAuras =
    [
        ("FX_Weapon_lv6", piece => piece is { Rarity: RarityType.Ultimate, IsMaxLevel: true, IsMaxStar: true }),
        ("FX_Weapon_lv5", piece => piece is { Rarity: RarityType.Ultimate, Star: > 0 }),
        ("FX_Weapon_lv4", piece => piece is { Rarity: RarityType.Ultimate, Level: >= HighLevel }),
        ("FX_Weapon_lv3", piece => piece is { Rarity: RarityType.Legendary, IsMaxLevel: true, IsMaxStar: true }),
        ("FX_Weapon_lv2", piece => piece is { Rarity: RarityType.Legendary, Level: >= HighLevel }),
        ("FX_Weapon_lv1", piece => piece.Level >= HighLevel),
    ];

    /// <summary>Empty without a whole set, or for one that doesn't glow yet.</summary>
    public string CalculateVfxSetEquipmentName(bool isUI)
    {
        // Entries under the weapon's key or key 0 are dropped before counting, so they can neither
        // complete a set nor hold it back.
        var armour = Equipment.Where(worn => worn.Key is not ((int)EquipmentType.Weapon or 0)).Select(worn => Grade.Of(worn.Value)).ToList();
        return armour.Count == FullSet ? Best(SetAuras, armour, isUI) : "";
    }

    /// <summary>The same for the weapon.</summary>
    public string CalculateVfxWeaponName(bool isUI) =>
        GetCurrentEquipment((int)EquipmentType.Weapon) is { } weapon ? Best(WeaponAuras, [Grade.Of(weapon)], isUI) : "";

    /// <summary>The glow itself, or null.</summary>
    public Template? CalculateSetEquipmentVfx(bool isUI) =>
        CalculateVfxSetEquipmentName(isUI) is { Length: > 0 } name ? Loaders.SetEquipmentsVfx.Get<Template>(name) : null;

    /// <summary>The same for the weapon, as it is with a costume.</summary>
    public Template? CalculateWeaponVfx(int costumeId, bool isUI) => CalculateVfxWeaponName(isUI) is { Length: > 0 } name
        ? Loaders.HeroCostumeVfx.Get<Template>(costumeId, name) ?? Loaders.HeroCostumeVfx.Get<Template>(PlainCostume, name)
        : null;

    /// <summary>
    /// Rows ask for an exact rarity, so mixed sets can fall far: Ultimate and Legendary pieces
    /// together, all at level 20 without stars, fail lv3 and lv2 and get lv1.
    /// </summary>
    private static string Best((string Name, Predicate<Grade> IsReached)[] auras, List<Grade> pieces, bool isUI)
    {
        // Without a match, Find returns a default tuple whose Name is null. TrueForAll also holds
        // for an empty list, which would earn the best glow, so callers must pass at least one
        // piece.
        var name = Array.Find(auras, aura => pieces.TrueForAll(aura.IsReached)).Name;
        return name is null ? "" : isUI ? name + "_ui" : name;
    }

    /// <summary>
    /// Looks up rarity and limits once per piece, rather than again for each row tested.
    /// </summary>
    private sealed record Grade(RarityType Rarity, int Level, int Star, bool IsMaxLevel, bool IsMaxStar)
    {
        public static Grade Of(PlayerEquipment piece)
        {
            var rarity = ItemHelper.GetRarityByResource(TypeResources.Equipment, piece.Id);
            var awaken = Loaders.AwakenData.Get()!;
            // Both maxima depend on rarity and are compared for equality. The check for more than
            // 0 stars keeps a rarity whose maximum is 0 from counting as fully starred, which
            // would give lv7 to a plain set.
            return new Grade(
                rarity, piece.Level, piece.AwakenStar, piece.Level == awaken.CalculateMaxLevelEnhanceAfterAwaken(rarity),
                piece.AwakenStar > 0 && piece.AwakenStar == awaken.GetMaxStar(rarity));
        }
    }
}
