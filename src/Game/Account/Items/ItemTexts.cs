namespace Eightfold;

/// <summary>Localized names and descriptions of items, currencies and heroes.</summary>
public static class ItemTexts
{
    public static string GetName(TypeResources type, int id) => type switch
    {
        TypeResources.Hero => HeroProfile.Of(id).GetLocalizedName(),
        TypeResources.Money => CurrencyTexts.GetName(id),
        TypeResources.HeroExp => Keys.EXP_HERO.Localize(),
        TypeResources.None or TypeResources.RuneFragment => LogUnknownType(type),
        _ => NameOf(type, ItemRecords.Find(type, id)),
    };

    public static string GetDescription(TypeResources type, int id) => type switch
    {
        TypeResources.Hero => HeroProfile.Of(id).DescriptionKey.Localize(),
        TypeResources.Money => CurrencyTexts.GetDescription(id),
        TypeResources.HeroExp => Keys.HERO_EXP_DESCRIBE.Localize(),
        // Gear and pets have individual stats, which are listed separately.
        TypeResources.None or TypeResources.Equipment or TypeResources.RuneFragment or TypeResources.Pet => "",
        _ => DescriptionOf(type, ItemRecords.Find(type, id)),
    };

    /// <summary>Error message for a lack of currency.</summary>
    public static string GetNotEnoughMessage(MoneyType money) =>
        UtilityGame.Format(Keys.WARNING_NOT_ENOUGH_RESOURCE.Localize(), GetName(TypeResources.Money, (int)money));

    /// <summary>Message with the time until the next free daily tickets.</summary>
    public static string GetNextTicketsMessage()
    {
        var now = GameManager.GetCurrentTime();
        return UtilityGame.Format("new_tickets_in".Localize(), TimeHelper.ToTimeSpanString(TimeHelper.NextMidNightTimeStamp(now) - now));
    }

    private static string NameOf(TypeResources type, ItemRecord? record) => (type, record) switch
    {
        (TypeResources.Rune, null) => Keys.ERROR.Localize(),
        (TypeResources.RandomFragment, null) => nameof(TypeResources.RandomFragment),
        (_, null) => "",
        (TypeResources.EquipmentFragment or TypeResources.RandomFragment or TypeResources.CostumeFragment, _) =>
            UtilityGame.Format(Keys.FRAGMENT_FORMAT.Localize(), record.Name),
        _ => record.Name,
    };

    private static string DescriptionOf(TypeResources type, ItemRecord? record) => (type, record) switch
    {
        (TypeResources.Rune or TypeResources.Costume, null) => Keys.ERROR.Localize(),
        (_, null) => "",
        (TypeResources.EquipmentFragment or TypeResources.CostumeFragment, _) =>
            UtilityGame.Format(Keys.FRAGMENT_ITEM_DES.Localize(), FragmentCosts.GetRequiredCount(record.Rarity)),
        (TypeResources.RandomFragment, _) => UtilityGame.Format(record.Description, FragmentCosts.GetRequiredCount(record.Rarity)),
        _ => record.Description,
    };

    private static string LogUnknownType(TypeResources type)
    {
        Log.Error($"Null resource {type}");
        return type.ToString();
    }
}
