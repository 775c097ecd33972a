using System.Numerics;

namespace Eightfold;

/// <summary>Applies a hero's costume and weapon to the skeleton, and shows the auras of rare equipment.</summary>
public sealed class HeroSkin : SceneComponent
{
    private readonly List<SceneObject> _auras = [];

    public void Apply(PlayerHero playerHero)
    {
        var skeleton = Object.Get<Skeleton>()!;
        skeleton.ApplyAppearance(playerHero);
        // The second hero appears only when the heroes are switched.
        skeleton.Preload();
        ShowAuras(playerHero);
    }

    private void ShowAuras(PlayerHero hero)
    {
        foreach (var aura in _auras) SmartPool.Instance.Despawn(aura);
        _auras.Clear();
        Show(hero.GetArmourEffect(isUI: false));
        var costume = hero.GetVisibleCostumeId();
        if (Show(hero.GetWeaponEffect(costume, isUI: false)) is { } glow) glow.Get<WeaponEffect>().OrNull()?.AttachToWeapon(Object.Get<Skeleton>()!);
    }

    [return: AliveOrNull]
    private SceneObject? Show(Template? effect)
    {
        var aura = SmartPool.Instance.Spawn(effect, Vector3.Zero, Quaternion.Identity, Transform, keepsWorldPosition: false);
        if (aura.OrNull() is { } shown) _auras.Add(shown);
        return aura;
    }
}
