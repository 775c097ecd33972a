using System.Numerics;

namespace Eightfold;

/// <summary>Hero figure in menus, with an idle animation and the costume and weapon of the player's account.</summary>
public sealed class UiHeroFigure : SceneComponent
{
    /// <summary>Height of the element for which the gear effects were designed.</summary>
    private const float ReferenceHeight = 250;

    /// <summary>Height of the costume's effect, which is at the hero's heart, as a fraction of the element's height.</summary>
    private const float CostumeEffectY = 0.58f;

    private const string EntranceAnimation = "appear", WeaponAnimation = "show_weapon";

    private readonly List<SceneObject> _gearEffects = [];

    /// <summary>Effects behind the hero. They are siblings of this object, because children are drawn in front of it.</summary>
    private readonly List<SceneObject> _effectsBehind = [];

    private readonly List<ParticleEmitter> _emitters = [];
    private SceneObject? _animationEffect;
    private (int Hero, int Costume, int Weapon) _shown = (-1, 0, 0);

    /// <summary>Name of the idle animation. With "proud", the hero has a foot on a stone.</summary>
    public string IdleAnimation { get; set; } = "home";

    /// <summary>Whether powerful gear has a glow, as in battle.</summary>
    public bool ShowsGearEffects { get; set; }

    /// <summary>Whether the hero presents a new costume or weapon with an animation.</summary>
    public bool PresentsNewGear { get; set; }

    [FromTemplate] private Skeleton Skeleton { get; set; } = null!;

    private Vector2 Feet => new(Rect.Area.Center.X, Rect.Area.Min.Y);

    /// <param name="playsEntrance">Whether to play the entrance animation.</param>
    /// <param name="previewHero">Shown instead of the account's hero, for example with a costume or weapon that the player doesn't own.</param>
    public void Show(int heroId, bool playsEntrance = false, PlayerHero? previewHero = null)
    {
        var hero = previewHero ?? DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) ?? new PlayerHero(heroId);
        var (previous, costumeId) = (_shown, hero.GetVisibleCostumeId());
        _shown = (heroId, costumeId, hero.GetCurrentEquipment((int)EquipmentType.Weapon)?.Id ?? 0);
        Skeleton.ApplyAppearance(hero);
        if (ShowsGearEffects) ShowGearEffects(hero, costumeId);
        var isSame = previous.Hero == heroId;
        var canPresentGear = PresentsNewGear && isSame && Object.IsActive;
        if (playsEntrance || canPresentGear && previous.Costume != costumeId) Play(EntranceAnimation, "Appear", costumeId);
        // A costume replaces the weapon, so a new weapon wouldn't be visible.
        else if (canPresentGear && hero.HasDefaultCostume() && _shown.Weapon != 0 && previous.Weapon != _shown.Weapon)
            Play(WeaponAnimation, "ShowingWeapon", costumeId);
        else if (Skeleton.CurrentAnimation(0) is var playing && playing != IdleAnimation && !(isSame && playing is EntranceAnimation or WeaponAnimation))
            Skeleton.Play(0, IdleAnimation, loop: true);
    }

    protected override void OnActivated() => SetEffectsBehindActive(isShown: true);

    protected override void OnDeactivated()
    {
        _animationEffect.OrNull()?.Destroy();
        SetEffectsBehindActive(isShown: false);
    }

    protected override void OnTeardown() => Clear(_effectsBehind);

    private void SetEffectsBehindActive(bool isShown)
    {
        foreach (var effect in _effectsBehind)
            if (effect != null)
                effect.ActiveSelf = isShown;
    }

    private void Play(string animation, string effect, int costumeId)
    {
        Skeleton.Play(0, animation);
        Skeleton.Queue(0, IdleAnimation, loop: true);
        _animationEffect.OrNull()?.Destroy();
        _animationEffect = Create(PlayerHero.FindCostumeEffect(costumeId, effect)!);
        _animationEffect.GetInChildren<VisualEffect>(includeInactive: true)!.Tint(Skeleton.EffectiveGlow);
    }

    private void ShowGearEffects(PlayerHero hero, int costumeId)
    {
        Clear(_gearEffects);
        Clear(_effectsBehind);
        if (hero.GetArmourEffect(isUI: true) is { } setEffect)
        {
            // The effect is created twice: its particles are drawn in front of the hero, and its glow behind.
            Show(setEffect);
            _gearEffects[^1].Child("effect/glow")!.ActiveSelf = false;
            AddBehind(setEffect, Feet).Child("effect/motes")!.ActiveSelf = false;
        }
        Show(hero.GetWeaponEffect(costumeId, isUI: true));
        if (GameAssetPaths.CostumeEffects.Get<Template>(costumeId, "Legend_ui") is { } effect)
            AddBehind(effect, Feet + new Vector2(0, CostumeEffectY * Rect.Area.Height));
    }

    private static void Clear(List<SceneObject> effects)
    {
        foreach (var effect in effects) effect.OrNull()?.Destroy();
        effects.Clear();
    }

    private void Show(Template? effect)
    {
        if (effect is not null) _gearEffects.Add(Create(effect));
    }

    private SceneObject Create(Template effect)
    {
        var instance = Create(effect, Transform);
        instance.GetInChildren<WeaponEffect>().OrNull()?.AttachToWeapon(Skeleton);
        return instance;
    }

    private SceneObject AddBehind(Template effect, Vector2 position)
    {
        var instance = Create(effect, Transform.Parent!);
        instance.Transform.SiblingIndex = Transform.SiblingIndex;
        instance.Transform.LocalPosition = new Vector3(position, 0);
        instance.Add<TransformFollower>(follower => follower.Target = Transform);
        _effectsBehind.Add(instance);
        return instance;
    }

    /// <summary>Scales an effect to the size of the hero. It runs in real time if the hero's animation does.</summary>
    private SceneObject Create(Template effect, Transform parent)
    {
        var instance = effect.Create(parent);
        instance.Transform.LocalScale = new Vector3(Rect.Size.Y / ReferenceHeight);
        _emitters.Clear();
        instance.GetAllInChildren(_emitters, includeInactive: true);
        foreach (var emitter in _emitters) emitter.UsesRealTime |= Skeleton.UsesRealTime;
        return instance;
    }
}
