/*
 * Dresses the Skeleton on the same object from a hero's record, then renews the pooled effects
 * around it. UpdateInfoSkin can run again for another hero, because ShowAuras first despawns what
 * the last call spawned.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Gives a hero's skeleton the look that his record says: costume, weapon, and the glow of good gear.</summary>
public sealed class NewSkinPlayer : SceneComponent
{
    private readonly List<SceneObject> _auras = [];

    public void UpdateInfoSkin(PlayerHero playerHero)
    {
        var skeleton = Object.Get<Skeleton>()!;
        var costume = playerHero.IsCostumeDefault() ? null : Loaders.HeroCostumeElementData.Get<HeroCostumeElementData>(playerHero.Skin);
        skeleton.Data = World.Assets.Get<SkeletonData>(costume?.CostumeAsset ?? HeroBannerInfo.Of(playerHero.HeroId).HeroName);
        skeleton.Glow = costume?.MainColor;
        var weapon = playerHero.GetCurrentEquipment((int)EquipmentType.Weapon);
        // Costume skin first, then weapon skin; a null or empty name adds no entry, so with
        // neither the list is empty.
        skeleton.Wear([.. Named(costume?.CostumeSkinName), .. Named(weapon is null ? null : WeaponSkins.Of(playerHero.HeroId, weapon.Rarity))]);
        ShowAuras(playerHero);
    }

    private static string[] Named(string? skin) => string.IsNullOrEmpty(skin) ? [] : [skin];

    private void ShowAuras(PlayerHero hero)
    {
        foreach (var aura in _auras) SmartPool.Instance.Despawn(aura);
        // Without this, the next call would despawn the same objects again.
        _auras.Clear();
        Show(hero.CalculateSetEquipmentVfx(isUI: false));
        // Unlike the set effect, this one is also handed the skeleton, if it has a SkinEffect.
        if (Show(hero.CalculateWeaponVfx(hero.Skin, isUI: false)) is { } glow) glow.Get<SkinEffect>().OrNull()?.Hold(Object.Get<Skeleton>()!);
    }

    [return: AliveOrNull]
    private SceneObject? Show(Template? effect)
    {
        var aura = SmartPool.Instance.Spawn(effect, Vector3.Zero, Quaternion.Identity, Transform, worldPositionStays: false);
        if (aura != null) _auras.Add(aura!);
        return aura;
    }
}
