/*
 * Turns a resource type and id into text for the player, and builds two ready-made messages.
 * GetName and GetDescription answer heroes, money and hero experience from their own sources and
 * look up table-based types with ItemRecords.Find. The record, which may be null, goes on to
 * NameOf or DescriptionOf, where the fallbacks and the fragment wording are chosen.
 */
namespace Eightfold;

/// <summary>Localized names and descriptions of items, currencies and heroes.</summary>
public static class ItemTexts
{
    public static string GetName(ResourceType type, int id) => type switch
    {
        ResourceType.Hero => HeroProfile.Of(id).GetLocalizedName(),
        ResourceType.Money => CurrencyTexts.GetName(id),
        ResourceType.HeroExp => TextKeys.HERO_EXP.Localize(),
        ResourceType.None or ResourceType.RuneFragment => LogUnknownType(type),
        _ => NameOf(type, ItemRecords.Find(type, id)),
    };

    /// <summary>
    /// None and RuneFragment give an empty text here without a log entry, whereas GetName logs them
    /// as errors.
    /// </summary>
    public static string GetDescription(ResourceType type, int id) => type switch
    {
        ResourceType.Hero => HeroProfile.Of(id).DescriptionKey.Localize(),
        ResourceType.Money => CurrencyTexts.GetDescription(id),
        ResourceType.HeroExp => TextKeys.HERO_EXP_DESCRIBE.Localize(),
        // Gear and pets have individual stats, which are listed separately.
        ResourceType.None or ResourceType.Equipment or ResourceType.RuneFragment or ResourceType.Pet => "",
        _ => DescriptionOf(type, ItemRecords.Find(type, id)),
    };

    /// <summary>Error message for a lack of currency.</summary>
    public static string GetNotEnoughMessage(MoneyType money) =>
        UtilityGame.Format(TextKeys.WARNING_NOT_ENOUGH_RESOURCE.Localize(), GetName(ResourceType.Money, (int)money));

    /// <summary>Message with the time until the next free daily tickets.</summary>
    public static string GetNextTicketsMessage()
    {
        var now = GameManager.GetCurrentTime();
        // Both timestamps must share a unit; the difference shrinks to 0 at the last second of the
        // day.
        return UtilityGame.Format("new_tickets_in".Localize(), TimeHelper.FormatTime(TimeHelper.GetLastSecondOfDayTimestamp(now) - now));
    }

    /// <summary>
    /// The null arms come first, so the later ones can read record.Name without a check. Without a
    /// record, a rune shows the error text, a random fragment its enum name and other types
    /// nothing.
    /// </summary>
    private static string NameOf(ResourceType type, ItemRecord? record) => (type, record) switch
    {
        (ResourceType.Rune, null) => TextKeys.ERROR.Localize(),
        (ResourceType.RandomFragment, null) => nameof(ResourceType.RandomFragment),
        (_, null) => "",
        (ResourceType.EquipmentFragment or ResourceType.RandomFragment or ResourceType.CostumeFragment, _) =>
            UtilityGame.Format(TextKeys.FRAGMENT_FORMAT.Localize(), record.Name),
        _ => record.Name,
    };

    /// <summary>
    /// A random fragment's own description is the format string that takes the required count,
    /// while equipment and costume fragments share one localized format.
    /// </summary>
    private static string DescriptionOf(ResourceType type, ItemRecord? record) => (type, record) switch
    {
        (ResourceType.Rune or ResourceType.Costume, null) => TextKeys.ERROR.Localize(),
        (_, null) => "",
        (ResourceType.EquipmentFragment or ResourceType.CostumeFragment, _) =>
            UtilityGame.Format(TextKeys.FRAGMENTS_NEEDED_FORMAT.Localize(), FragmentCosts.GetRequiredCount(record.Rarity)),
        (ResourceType.RandomFragment, _) => UtilityGame.Format(record.Description, FragmentCosts.GetRequiredCount(record.Rarity)),
        _ => record.Description,
    };

    private static string LogUnknownType(ResourceType type)
    {
        Log.Error($"Null resource {type}");
        return type.ToString();
    }
}
