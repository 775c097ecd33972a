/*
 * Turns a kind of resource and an id into a sprite: heroes bring the icon from their banner info,
 * and the other supported kinds share one lookup by atlas.
 */
namespace Eightfold;

/// <summary>The pictures of what can be won, owned and paid.</summary>
public static class IconHelper
{
    /// <summary>Null for what has no picture.</summary>
    public static Sprite? GetSpriteResource(TypeResources type, int id) => type switch
    {
        TypeResources.Hero => HeroBannerInfo.Of(id).IconSquare,
        TypeResources.Money => Numbered("item_2", id),
        TypeResources.HeroExp => Numbered("hero_exp", id),
        TypeResources.Avatar => GetAccountIconSprite(id),
        _ => null,
    };

    public static Sprite? GetSpriteResource(ICellViewInventoryData entry) => GetSpriteResource(entry.GetTypeResource(), entry.GetId());

    public static Sprite? GetAccountIconSprite(int avatarId) => Numbered("main_menu", avatarId);

    /// <summary>
    /// The sprite is named by the bare number: money with id 3 is sprite "3" in atlas "item_2".
    /// </summary>
    private static Sprite? Numbered(string atlas, int id) =>
        LoadResourcesController.Instance.LoadSpriteFromAtlas(atlas, id.ToString());
}
