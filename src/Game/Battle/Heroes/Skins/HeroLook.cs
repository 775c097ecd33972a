namespace Eightfold;

/// <summary>What a hero looks like, in battle and in menus.</summary>
public static class HeroLook
{
    /// <summary>Puts on what his record says: costume and weapon.</summary>
    public static void Dress(this Skeleton skeleton, PlayerHero hero)
    {
        var costume = hero.IsCostumeDefault() ? null : Loaders.HeroCostumeElementData.Get<HeroCostumeElementData>(hero.Skin);
        var weapon = hero.GetCurrentEquipment((int)EquipmentType.Weapon);
        skeleton.Data = World.Assets.Get<SkeletonData>(costume?.CostumeAsset ?? HeroBannerInfo.Of(hero.HeroId).HeroName);
        skeleton.Glow = costume?.MainColor;
        skeleton.Wear([.. Named(costume?.CostumeSkinName), .. Named(weapon is null ? null : WeaponSkins.Of(hero.HeroId, weapon.Rarity))]);
    }

    private static string[] Named(string? skin) => string.IsNullOrEmpty(skin) ? [] : [skin];
}
