using System.Numerics;

namespace Eightfold;

/// <summary>A hero as menus show one: at ease, in the costume and with the weapon of the account.</summary>
public sealed class SkinGraphicUIPlayer : SceneComponent
{
    /// <summary>Of the element, for which the glows of gear are made.</summary>
    private const float UsualHeight = 250;

    private readonly List<SceneObject> _auras = [];

    /// <summary>How he stands: "proud" has a foot on a stone.</summary>
    public string Stance { get; set; } = "home";

    /// <summary>Good gear glows, as it does in battle.</summary>
    public bool HasAuras { get; set; }

    [FromTemplate] private Skeleton Skeleton { get; set; } = null!;

    /// <param name="isHaveAppear">The hero drops in, instead of standing there.</param>
    /// <param name="previewHero">Shown in place of the account's own: a costume or a weapon that it doesn't have, for example.</param>
    public void Show(int heroId, bool isHaveAppear = false, PlayerHero? previewHero = null)
    {
        var hero = previewHero ?? DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) ?? new PlayerHero(heroId);
        Skeleton.Dress(hero);
        if (HasAuras) ShowAuras(hero);
        if (!isHaveAppear)
        {
            if (Skeleton.Playing(0) != Stance) Skeleton.Set(0, Stance, loop: true);
            return;
        }
        Skeleton.Set(0, "appear");
        Skeleton.Queue(0, Stance, loop: true);
    }

    private void ShowAuras(PlayerHero hero)
    {
        foreach (var aura in _auras) aura.Destroy();
        _auras.Clear();
        Show(hero.CalculateSetEquipmentVfx(isUI: true));
        Show(hero.CalculateWeaponVfx(hero.IsCostumeDefault() ? hero.HeroId : hero.Skin, isUI: true));
    }

    private void Show(Template? effect)
    {
        if (effect is null) return;
        var aura = effect.Create(Transform);
        aura.Transform.LocalScale = new Vector3(Rect.Size.Y / UsualHeight);
        aura.GetInChildren<SkinEffect>().OrNull()?.Hold(Skeleton);
        _auras.Add(aura);
    }
}
