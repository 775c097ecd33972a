namespace Eightfold;

/// <summary>Where the effects of a hero lie: those of his costume come first, then his own, then those that all heroes share.</summary>
public static class HeroEffects
{
    private const string Shared = "effects/common/";

    /// <param name="name">Without a folder; one with a folder is what it is.</param>
    public static string PathOfEffect(this PlayerHero hero, string name)
    {
        if (name == "" || name.Contains('/')) return name;
        var costume = hero.GetCostume();
        return Own(costume) ?? Own(hero.HeroId) ?? Shared + name;

        string? Own(int id) => GameLoaders.HeroCostumeVfx.Get<Template>(id, name) is null ? null : GameLoaders.HeroCostumeVfx.PathOf(id, name: name);
    }

    /// <summary>The same for whoever may be no hero.</summary>
    public static string PathOfEffect(this BaseCharacterController? unit, string name) =>
        unit.OrNull() is PlayerController hero ? hero.PlayerHero.PathOfEffect(name) : name == "" || name.Contains('/') ? name : Shared + name;
}
