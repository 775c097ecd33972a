namespace Eightfold;

/// <summary>Appearance of a hero, in battle and in menus.</summary>
public static class HeroAppearance
{
    /// <summary>
    /// Skeleton parts that glow in the colour of the weapon's rarity: the weapons, or the hands of a hero without a
    /// visible weapon.
    /// </summary>
    private static readonly string[] WeaponParts = ["weapon", "weaponBack"], HandParts = ["handFront", "handBack"];

    /// <summary>Applies the hero's costume and weapon. The weapon glows in the colour of its rarity.</summary>
    public static void ApplyAppearance(this Skeleton skeleton, PlayerHero hero)
    {
        var costume = GetCostumeData(hero);
        skeleton.Data = World.Assets.Get<SkeletonData>(costume?.SkeletonName ?? HeroProfile.Of(hero.HeroId).NameKey);
        skeleton.Glow = costume?.MainColor;
        skeleton.ApplySkins(GetSkinName(hero) is { Length: > 0 } skin ? [skin] : []);
        var weapon = costume is null ? hero.GetCurrentEquipment((int)EquipmentType.Weapon) : null;
        foreach (var name in skeleton.Part(WeaponParts[0]) is null ? HandParts : WeaponParts)
            if (skeleton.Part(name) is { } part) part.Glow = weapon is null ? null : ItemHelper.GetRarityColor(weapon.Rarity);
    }

    /// <summary>Returns the part that is the hero's weapon, or the front hand of a hero without a visible weapon.</summary>
    public static SkeletonPart? GetWeaponPart(this Skeleton skeleton) => skeleton.Part(WeaponParts[0]) ?? skeleton.Part(HandParts[0]);

    /// <summary>Returns the name of the skin for the costume, or else for the equipped weapon. Null or empty means the hero's default skin.</summary>
    public static string? GetSkinName(PlayerHero hero)
    {
        if (GetCostumeData(hero) is { } costume) return costume.SkinName;
        return hero.GetCurrentEquipment((int)EquipmentType.Weapon) is { } weapon ? WeaponSkins.Of(hero.HeroId, weapon.Rarity) : null;
    }

    private static CostumeAppearance? GetCostumeData(PlayerHero hero) =>
        hero.HasDefaultCostume() ? null : GameAssetPaths.CostumeAppearance.Get<CostumeAppearance>(hero.CostumeId);
}
