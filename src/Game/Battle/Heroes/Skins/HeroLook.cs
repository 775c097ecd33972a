namespace Eightfold;

/// <summary>What a hero looks like, in battle and in menus.</summary>
public static class HeroLook
{
    /// <summary>What a hero holds; who holds nothing strikes with these.</summary>
    private static readonly string[] Held = ["weapon", "weaponBack"], Hands = ["handFront", "handBack"];

    /// <summary>Puts on what his record says: costume and weapon. That shines as its rarity does.</summary>
    public static void Dress(this Skeleton skeleton, PlayerHero hero)
    {
        var costume = CostumeOf(hero);
        skeleton.Data = World.Assets.Get<SkeletonData>(costume?.CostumeAsset ?? HeroBannerInfo.Of(hero.HeroId).HeroName);
        skeleton.Glow = costume?.MainColor;
        skeleton.Wear(SkinOf(hero) is { Length: > 0 } skin ? [skin] : []);
        var weapon = costume is null ? hero.GetCurrentEquipment((int)EquipmentType.Weapon) : null;
        foreach (var name in skeleton.Part(Held[0]) is null ? Hands : Held)
            if (skeleton.Part(name) is { } part) part.Glow = weapon is null ? null : ItemHelper.GetRarityColor(weapon.Rarity);
    }

    /// <summary>A costume has a weapon of its own; without one the hero shows that in his hand. Null or empty for what he is drawn with.</summary>
    public static string? SkinOf(PlayerHero hero)
    {
        if (CostumeOf(hero) is { } costume) return costume.CostumeSkinName;
        return hero.GetCurrentEquipment((int)EquipmentType.Weapon) is { } weapon ? WeaponSkins.Of(hero.HeroId, weapon.Rarity) : null;
    }

    private static HeroCostumeElementData? CostumeOf(PlayerHero hero) =>
        hero.IsCostumeDefault() ? null : GameLoaders.HeroCostumeElementData.Get<HeroCostumeElementData>(hero.Skin);
}
