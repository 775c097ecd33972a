using System.Numerics;

namespace Eightfold;

/// <summary>A hero as menus show one: at ease, in the costume and with the weapon of the account.</summary>
public sealed class SkinGraphicUIPlayer : SceneComponent
{
    /// <summary>Of the element, for which the glows of gear are made.</summary>
    private const float UsualHeight = 250;

    /// <summary>Of its height: there is his heart.</summary>
    private const float Heart = 0.58f;

    private const string Entrance = "appear", Presentation = "show_weapon";

    private readonly List<SceneObject> _auras = [];
    private readonly List<ParticleEmitter> _emitters = [];
    private SceneObject? _moment;
    private SceneObject? _legend;
    private (int Hero, int Costume, int Weapon) _shown = (-1, 0, 0);

    /// <summary>How he stands: "proud" has a foot on a stone.</summary>
    public string Stance { get; set; } = "home";

    /// <summary>Good gear glows, as it does in battle.</summary>
    public bool HasAuras { get; set; }

    /// <summary>He comes in anew with another costume, and lifts another weapon into the light.</summary>
    public bool ShowsOff { get; set; }

    [FromTemplate] private Skeleton Skeleton { get; set; } = null!;

    /// <param name="isHaveAppear">The hero drops in, instead of standing there.</param>
    /// <param name="previewHero">Shown in place of the account's own: a costume or a weapon that it doesn't have, for example.</param>
    public void Show(int heroId, bool isHaveAppear = false, PlayerHero? previewHero = null)
    {
        var hero = previewHero ?? DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) ?? new PlayerHero(heroId);
        var (before, costume) = (_shown, hero.IsCostumeDefault() ? hero.HeroId : hero.Skin);
        _shown = (heroId, costume, hero.GetCurrentEquipment((int)EquipmentType.Weapon)?.Id ?? 0);
        Skeleton.Dress(hero);
        if (HasAuras)
        {
            ShowAuras(hero);
            ShowLegend(costume);
        }
        var isSame = before.Hero == heroId;
        var showsOff = ShowsOff && isSame && Object.IsActive;
        if (isHaveAppear || showsOff && before.Costume != costume) Play(Entrance, "Appear", costume);
        // A costume has a weapon of its own.
        else if (showsOff && hero.IsCostumeDefault() && _shown.Weapon != 0 && before.Weapon != _shown.Weapon) Play(Presentation, "ShowingWeapon", costume);
        else if (Skeleton.Playing(0) is var playing && playing != Stance && !(isSame && playing is Entrance or Presentation)) Skeleton.Set(0, Stance, loop: true);
    }

    protected override void OnActivated()
    {
        if (_legend.OrNull() is { } legend) legend.ActiveSelf = true;
    }

    protected override void OnDeactivated()
    {
        _moment.OrNull()?.Destroy();
        if (_legend.OrNull() is { } legend) legend.ActiveSelf = false;
    }

    protected override void OnTeardown() => _legend.OrNull()?.Destroy();

    private void Play(string animation, string effect, int costume)
    {
        Skeleton.Set(0, animation);
        Skeleton.Queue(0, Stance, loop: true);
        _moment.OrNull()?.Destroy();
        _moment = Create(PlayerHero.FindCostumeVfx(costume, effect)!);
        _moment.GetInChildren<Effect>(includeInactive: true)!.Paint(Skeleton.Shine);
    }

    private void ShowAuras(PlayerHero hero)
    {
        foreach (var aura in _auras) aura.Destroy();
        _auras.Clear();
        Show(hero.CalculateSetEquipmentVfx(isUI: true));
        Show(hero.CalculateWeaponVfx(hero.IsCostumeDefault() ? hero.HeroId : hero.Skin, isUI: true));
    }

    /// <summary>What turns behind him lies beside him in the tree: what is below him is drawn over him.</summary>
    private void ShowLegend(int costume)
    {
        _legend.OrNull()?.Destroy();
        _legend = GameLoaders.HeroCostumeVfx.Get<Template>(costume, "Legend_ui")?.Create(Transform.Parent!);
        if (_legend.OrNull() is not { } legend) return;
        legend.Transform.SiblingIndex = Transform.SiblingIndex;
        legend.Transform.LocalScale = new Vector3(Rect.Size.Y / UsualHeight);
        legend.Transform.LocalPosition = new Vector3(Rect.Area.Center.X, Rect.Area.Min.Y + Heart * Rect.Area.Height, 0);
        legend.Add<FollowingParent>(place => place.Parent = Transform);
    }

    private void Show(Template? aura)
    {
        if (aura is not null) _auras.Add(Create(aura));
    }

    private SceneObject Create(Template effect)
    {
        var copy = effect.Create(Transform);
        copy.Transform.LocalScale = new Vector3(Rect.Size.Y / UsualHeight);
        copy.GetInChildren<SkinEffect>().OrNull()?.Hold(Skeleton);
        _emitters.Clear();
        copy.GetAllInChildren(_emitters, includeInactive: true);
        foreach (var emitter in _emitters) emitter.RealTime |= Skeleton.RealTime;
        return copy;
    }
}
