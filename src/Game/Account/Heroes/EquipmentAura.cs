namespace Eightfold;

/// <summary>Selects the visual effects of a hero's highly upgraded gear: one for a full armour set, one for the weapon.</summary>
public static class EquipmentAura
{
    private const int PiecesPerArmourSet = 6;

    /// <summary>Id of the default costume, whose effects are the fallback for other costumes.</summary>
    private const int DefaultCostumeId = 0;

    /// <summary>Ordered from best to worst. The first aura whose condition all pieces meet is used.</summary>
    private static readonly (string Name, Predicate<EquipmentPiece> IsReached)[] ArmourSetAuras =
    [
        ("FX_Equipment_lv9", piece => piece is { Rarity: RarityType.Ultimate, IsAtMaxLevel: true, IsFullyAwakened: true }),
        ("FX_Equipment_lv8", piece => piece is { Rarity: RarityType.Legendary, IsAtMaxLevel: true, IsFullyAwakened: true }),
        ("FX_Equipment_lv7", piece => piece.IsFullyAwakened),
        ("FX_Equipment_lv6", piece => piece is { Rarity: RarityType.Ultimate, IsAwakened: true }),
        ("FX_Equipment_lv5", piece => piece is { Rarity: RarityType.Legendary, IsAwakened: true }),
        ("FX_Equipment_lv4", piece => piece.IsAwakened),
        ("FX_Equipment_lv3", piece => piece is { Rarity: RarityType.Ultimate, HasReachedBaseMaxLevel: true }),
        ("FX_Equipment_lv2", piece => piece is { Rarity: RarityType.Legendary, HasReachedBaseMaxLevel: true }),
        ("FX_Equipment_lv1", piece => piece.HasReachedBaseMaxLevel),
    ];

    private static readonly (string Name, Predicate<EquipmentPiece> IsReached)[] WeaponAuras =
    [
        ("FX_Weapon_lv6", piece => piece is { Rarity: RarityType.Ultimate, IsAtMaxLevel: true, IsFullyAwakened: true }),
        ("FX_Weapon_lv5", piece => piece is { Rarity: RarityType.Ultimate, IsAwakened: true }),
        ("FX_Weapon_lv4", piece => piece is { Rarity: RarityType.Ultimate, HasReachedBaseMaxLevel: true }),
        ("FX_Weapon_lv3", piece => piece is { Rarity: RarityType.Legendary, IsAtMaxLevel: true, IsFullyAwakened: true }),
        ("FX_Weapon_lv2", piece => piece is { Rarity: RarityType.Legendary, HasReachedBaseMaxLevel: true }),
        ("FX_Weapon_lv1", piece => piece.HasReachedBaseMaxLevel),
    ];

    extension(PlayerHero)
    {
        /// <summary>Returns a costume's effect by name, or that of the default costume as a fallback.</summary>
        public static Template? FindCostumeEffect(int costumeId, string name) =>
            GameAssetPaths.CostumeEffects.Get<Template>(costumeId, name) ?? GameAssetPaths.CostumeEffects.Get<Template>(DefaultCostumeId, name);
    }

    extension(PlayerHero hero)
    {
        /// <summary>Name of the effect for the armour set. Empty if the set is incomplete or too weak for an effect.</summary>
        public string GetArmourEffectName(bool isUI)
        {
            var armour = hero.Equipment.Where(worn => worn.Key is not ((int)EquipmentType.Weapon or 0)).Select(worn => worn.Value).ToList();
            return armour.Count == PiecesPerArmourSet ? GetBestAuraName(ArmourSetAuras, armour, isUI) : "";
        }

        /// <summary>Name of the effect for the weapon. Empty without a weapon, or if it is too weak for an effect.</summary>
        public string GetWeaponEffectName(bool isUI) =>
            hero.GetCurrentEquipment((int)EquipmentType.Weapon) is { } weapon ? GetBestAuraName(WeaponAuras, [weapon], isUI) : "";

        /// <summary>Effect for the armour set; null if there is none.</summary>
        public Template? GetArmourEffect(bool isUI) =>
            hero.GetArmourEffectName(isUI) is { Length: > 0 } name ? GameAssetPaths.ArmourSetEffects.Get<Template>(name) : null;

        /// <summary>Effect for the weapon, which may depend on the costume; null if there is none.</summary>
        public Template? GetWeaponEffect(int costumeId, bool isUI) =>
            hero.GetWeaponEffectName(isUI) is { Length: > 0 } name ? PlayerHero.FindCostumeEffect(costumeId, name) : null;
    }

    private static string GetBestAuraName((string Name, Predicate<EquipmentPiece> IsReached)[] auras, List<EquipmentPiece> pieces, bool isUI)
    {
        var name = Array.Find(auras, aura => pieces.TrueForAll(aura.IsReached)).Name;
        return name is null ? "" : isUI ? name + "_ui" : name;
    }
}
