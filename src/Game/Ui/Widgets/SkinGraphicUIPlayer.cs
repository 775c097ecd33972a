using System.Numerics;

namespace Eightfold;

/// <summary>Hero figure in menus, with an idle animation and the costume and weapon of the player's account.</summary>
public sealed class SkinGraphicUIPlayer : SceneComponent
{
    /// <summary>Height of the element for which the gear effects were designed.</summary>
    private const float UsualHeight = 250;

    /// <summary>Height of the hero's heart, as a fraction of the element's height.</summary>
    private const float Heart = 0.58f;

    private const string Entrance = "appear", Presentation = "show_weapon";

    private readonly List<SceneObject> _auras = [];

    /// <summary>Effects behind the hero. They are siblings of this object, because children are drawn in front of it.</summary>
    private readonly List<SceneObject> _behind = [];

    private readonly List<ParticleEmitter> _emitters = [];
    private SceneObject? _moment;
    private (int Hero, int Costume, int Weapon) _shown = (-1, 0, 0);

    /// <summary>Name of the idle animation. With "proud", the hero has a foot on a stone.</summary>
    public string Stance { get; set; } = "home";

    /// <summary>Whether powerful gear has a glow, as in battle.</summary>
    public bool HasAuras { get; set; }

    /// <summary>Whether the hero presents a new costume or weapon with an animation.</summary>
    public bool ShowsOff { get; set; }

    [FromTemplate] private Skeleton Skeleton { get; set; } = null!;

    private Vector2 Feet => new(Rect.Area.Center.X, Rect.Area.Min.Y);

    /// <param name="isHaveAppear">Whether to play the entrance animation.</param>
    /// <param name="previewHero">Shown instead of the account's hero, for example with a costume or weapon that the player doesn't own.</param>
    public void Show(int heroId, bool isHaveAppear = false, PlayerHero? previewHero = null)
    {
        var hero = previewHero ?? DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) ?? new PlayerHero(heroId);
        var (before, costume) = (_shown, hero.GetCostume());
        _shown = (heroId, costume, hero.GetCurrentEquipment((int)EquipmentType.Weapon)?.Id ?? 0);
        Skeleton.Dress(hero);
        if (HasAuras) ShowAuras(hero, costume);
        var isSame = before.Hero == heroId;
        var showsOff = ShowsOff && isSame && Object.IsActive;
        if (isHaveAppear || showsOff && before.Costume != costume) Play(Entrance, "Appear", costume);
        // A costume replaces the weapon, so a new weapon wouldn't be visible.
        else if (showsOff && hero.IsCostumeDefault() && _shown.Weapon != 0 && before.Weapon != _shown.Weapon) Play(Presentation, "ShowingWeapon", costume);
        else if (Skeleton.Playing(0) is var playing && playing != Stance && !(isSame && playing is Entrance or Presentation))
            Skeleton.Set(0, Stance, loop: true);
    }

    protected override void OnActivated() => SetBehind(isShown: true);

    protected override void OnDeactivated()
    {
        _moment.OrNull()?.Destroy();
        SetBehind(isShown: false);
    }

    protected override void OnTeardown() => Clear(_behind);

    private void SetBehind(bool isShown)
    {
        foreach (var effect in _behind)
            if (effect != null)
                effect.ActiveSelf = isShown;
    }

    private void Play(string animation, string effect, int costume)
    {
        Skeleton.Set(0, animation);
        Skeleton.Queue(0, Stance, loop: true);
        _moment.OrNull()?.Destroy();
        _moment = Create(PlayerHero.FindCostumeVfx(costume, effect)!);
        _moment.GetInChildren<Effect>(includeInactive: true)!.Paint(Skeleton.EffectiveGlow);
    }

    private void ShowAuras(PlayerHero hero, int costume)
    {
        Clear(_auras);
        Clear(_behind);
        if (hero.CalculateSetEquipmentVfx(isUI: true) is { } armour)
        {
            // The effect is created twice: its particles are drawn in front of the hero, and its glow behind.
            Show(armour);
            _auras[^1].Child("effect/glow")!.ActiveSelf = false;
            LayBehind(armour, Feet).Child("effect/motes")!.ActiveSelf = false;
        }
        Show(hero.CalculateWeaponVfx(costume, isUI: true));
        if (GameLoaders.HeroCostumeVfx.Get<Template>(costume, "Legend_ui") is { } legend) LayBehind(legend, Feet + new Vector2(0, Heart * Rect.Area.Height));
    }

    private static void Clear(List<SceneObject> effects)
    {
        foreach (var effect in effects) effect.OrNull()?.Destroy();
        effects.Clear();
    }

    private void Show(Template? aura)
    {
        if (aura is not null) _auras.Add(Create(aura));
    }

    private SceneObject Create(Template effect)
    {
        var copy = Create(effect, Transform);
        copy.GetInChildren<SkinEffect>().OrNull()?.Hold(Skeleton);
        return copy;
    }

    private SceneObject LayBehind(Template effect, Vector2 place)
    {
        var copy = Create(effect, Transform.Parent!);
        copy.Transform.SiblingIndex = Transform.SiblingIndex;
        copy.Transform.LocalPosition = new Vector3(place, 0);
        copy.Add<FollowingParent>(follower => follower.Parent = Transform);
        _behind.Add(copy);
        return copy;
    }

    /// <summary>Scales an effect to the size of the hero. It runs in real time if the hero's animation does.</summary>
    private SceneObject Create(Template effect, Transform parent)
    {
        var copy = effect.Create(parent);
        copy.Transform.LocalScale = new Vector3(Rect.Size.Y / UsualHeight);
        _emitters.Clear();
        copy.GetAllInChildren(_emitters, includeInactive: true);
        foreach (var emitter in _emitters) emitter.RealTime |= Skeleton.RealTime;
        return copy;
    }
}
