/*
 * Chooses the name and description of a resource by its type, from hero info, the currency table
 * or a fixed text key.
 */
namespace Eightfold;

/// <summary>What things are called that can be won, owned and paid.</summary>
public static partial class UtilityGame
{
    public static string GetLocalizeFromType(TypeResources type, int id) => type switch
    {
        TypeResources.Hero => HeroBannerInfo.Of(id).GetHeroNameLocalized(),
        TypeResources.Money => CurrencyTexts.NameOf(id),
        TypeResources.HeroExp => Keys.EXP_HERO.Localize(),
        _ => Nameless(type),
    };

    public static string GetDescriptionFromType(TypeResources type, int id) => type switch
    {
        TypeResources.Hero => HeroBannerInfo.Of(id).Description.Localize(),
        TypeResources.Money => CurrencyTexts.DescriptionOf(id),
        TypeResources.HeroExp => Keys.HERO_EXP_DESCRIBE.Localize(),
        _ => "",
    };

    /// <summary>
    /// Reached by types without a name of their own: Avatar logs an error and reads "Avatar",
    /// whereas its description is silently empty.
    /// </summary>
    private static string Nameless(TypeResources type)
    {
        Log.Error($"Null resource {type}");
        return type.ToString();
    }
}
