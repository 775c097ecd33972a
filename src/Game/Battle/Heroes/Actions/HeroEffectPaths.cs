namespace Eightfold;

/// <summary>Finds the templates of a hero's visual effects. The costume's own effects have priority, then the hero's, then the common ones.</summary>
public static class HeroEffectPaths
{
    private const string CommonFolder = "effects/common/";

    /// <param name="name">Name of the effect. A name that contains a folder is already a path, and returned unchanged.</param>
    public static string GetEffectPath(this PlayerHero hero, string name)
    {
        if (name == "" || name.Contains('/')) return name;
        var costume = hero.GetVisibleCostumeId();
        return FindPath(costume) ?? FindPath(hero.HeroId) ?? CommonFolder + name;

        string? FindPath(int id) => GameAssetPaths.CostumeEffects.Get<Template>(id, name) is null ? null : GameAssetPaths.CostumeEffects.PathOf(id, name: name);
    }

    /// <summary>Returns the path of a unit's effect. Units that aren't heroes only have the common effects.</summary>
    public static string GetEffectPath(this BaseCharacterController? unit, string name) =>
        unit.OrNull() is PlayerController hero ? hero.PlayerHero.GetEffectPath(name) : name == "" || name.Contains('/') ? name : CommonFolder + name;
}
