/*
 * Builds the lines of an item card from the item's data and static tables. Of chooses by entry: an
 * owned piece lists its actual bonuses, equipment without a piece lists chances, and runes and
 * costumes list fixed bonuses. Both kinds of gear then add special effects and set bonuses. Most
 * of these sequences are lazy, so tables and the wearer's equipment are read while the caller
 * enumerates, and enumerating twice does the work twice.
 */
namespace Eightfold;

/// <summary>Describes the bonuses of an item, line by line.</summary>
public static class ItemLines
{
    /// <param name="wearer">Hero whose equipped set pieces are counted; null for none.</param>
    /// <param name="level">Level to assume for gear that isn't owned yet.</param>
    public static IEnumerable<ItemLine> Of(IInventoryEntry entry, PlayerHero? wearer, int level = 0) => (entry, entry.GetResourceType()) switch
    {
        (EquipmentPiece gear, _) =>
            DescribeGear(gear).Concat(DescribeSpecialEffects(gear.Id)).Concat(DescribeSet(gear.Id, wearer, wearer?.IsWearing(gear.UId) == true)),
        (_, ResourceType.Equipment) => DescribePossibleBonuses(ItemHelper.GetRarity(ResourceType.Equipment, entry.GetId()), level)
            .Concat(DescribeSpecialEffects(entry.GetId()))
            .Concat(DescribeSet(entry.GetId(), null, isEquipped: false)),
        (_, ResourceType.Rune) => DescribeFixedBonuses(GameAssetPaths.RuneBonuses.Get()![entry.GetId()], ItemLineKind.Bonus),
        (_, ResourceType.Costume) => DescribeFixedBonuses(GameAssetPaths.CostumeBonuses.Get()![entry.GetId()], ItemLineKind.Bonus),
        _ => [],
    };

    /// <summary>
    /// Yields the awakening bonus first, then the random bonuses in their stored order, then the
    /// sockets.
    /// </summary>
    private static IEnumerable<ItemLine> DescribeGear(EquipmentPiece gear)
    {
        if (gear.AwakeningBonus is { } awakening && GameAssetPaths.AwakenBonuses.Get()![awakening.Id] is { } awakeningBonus)
            foreach (var bonus in awakeningBonus.GetModifier(awakening).Stats) yield return CreateLine(ItemLineKind.Awakening, bonus);
        foreach (var (i, rolledBonus) in gear.Bonuses.Index())
        {
            // A bonus without a range for this rarity is skipped, but still counts in the index,
            // so the activation levels of later bonuses don't shift.
            if (AssetPaths.BonusRanges.Get()!.Find(rolledBonus.Id, gear.Rarity) is not { } range) continue;
            // The position in the list decides the activation level, not the kind of bonus.
            var (kind, prefix) = (StatFormatter.IsBonusUnlocked(i, gear.Level) ? ItemLineKind.Bonus : ItemLineKind.Inactive, FormatActivationLevel(i));
            // In a range from 10 to 20, a value of 15 gives 0.5. If minimum and maximum are equal,
            // the tiny divisor avoids a division by zero.
            yield return CreateLine(kind, range.GetMainStatModifier(rolledBonus)) with
            {
                Prefix = prefix, RangeFraction = (rolledBonus.Value - range.ValueRange.Min) / Math.Max(range.ValueRange.Max - range.ValueRange.Min, 1e-6f)
            };
            // The first stat is left out because the line above covers the main one. Further stats
            // of the same bonus get no bar.
            foreach (var bonus in range.GetModifierStats(rolledBonus).Skip(1)) yield return CreateLine(kind, bonus) with { Prefix = prefix };
        }
        // A socket counts as free when its id has no rune record. A rune with several bonuses
        // yields several lines with the same icon.
        foreach (var rune in gear.Sockets)
            if (ItemRecords.Find(ResourceType.Rune, rune) is null)
                yield return new ItemLine(ItemLineKind.FreeSocket, "socket_free".Localize(), Icon: World.Assets.Sprite("common/socket"));
            else
                foreach (var line in DescribeFixedBonuses(GameAssetPaths.RuneBonuses.Get()![rune], ItemLineKind.Rune))
                    yield return line with { Icon = IconHelper.GetIcon(ResourceType.Rune, rune) };
    }

    /// <summary>Describes gear that isn't owned yet: its possible random bonuses and sockets, with their probabilities.</summary>
    private static IEnumerable<ItemLine> DescribePossibleBonuses(RarityType rarity, int level)
    {
        // Chances of 1 and 0.6 yield two lines: the first without a value, the second with its
        // percentage. Lines are inactive until the assumed level reaches their activation level.
        foreach (var (i, chance) in AssetPaths.BonusCountChances.Get()!.GetAtLeastProbabilities(rarity).Index())
            yield return new ItemLine(StatFormatter.IsBonusUnlocked(i, level) ? ItemLineKind.Bonus : ItemLineKind.Inactive, "random_bonus".Localize(),
                FormatChance(chance), FormatActivationLevel(i));
        foreach (var chance in AssetPaths.SocketCountChances.Get()!.GetAtLeastProbabilities(rarity))
            yield return new ItemLine(ItemLineKind.FreeSocket, "socket_free".Localize(), FormatChance(chance), Icon: World.Assets.Sprite("common/socket"));

        // A chance above 0.999 counts as certain and is left blank. Others are rounded to three
        // decimals, so 0.1234 becomes 0.123.
        static string FormatChance(float chance) => chance > 0.999f ? "" : StatFormatter.FormatPercent(MathF.Round(chance, 3));
    }

    /// <summary>Returns the level that activates a bonus, as text.</summary>
    private static string FormatActivationLevel(int bonus) => "+" + StatFormatter.GetRequiredLevel(bonus).ToString(Text.Culture);

    /// <summary>Describes the effects that only this item has.</summary>
    private static IEnumerable<ItemLine> DescribeSpecialEffects(int id) =>
        ItemRecords.Find(ResourceType.Equipment, id) is { } item && GameAssetPaths.SpecialBonuses.Get()![item.SpecialBonusId] is { } special
            ? special.GetDescription().Select(line => new ItemLine(ItemLineKind.Special, line)) : [];

    /// <summary>
    /// Yields a title with the piece count, then the bonuses of each step. Yields nothing if the
    /// item has no record or set, or the set has no steps. The last step's requirement is taken as
    /// the full size and caps the counts.
    /// </summary>
    private static IEnumerable<ItemLine> DescribeSet(int id, PlayerHero? wearer, bool isEquipped)
    {
        if (ItemRecords.Find(ResourceType.Equipment, id) is not { SetId: > 0 } item
            || GameAssetPaths.ItemSets.Get()!.Of(item.SetId) is not [.., var last] steps)
            yield break;
        // The item would replace the one in the same slot, which may be part of the set too.
        var countWithItem = wearer is null ? 0 : Math.Min(last.Required, Worn(wearer.WithEquipment(item.Slot, null)) + 1);
        // With two set pieces worn in other slots, count is 2 and countWithItem 3, shown with an
        // arrow. If one of the two is in this item's slot, it is replaced, both counts are 2 and
        // the arrow is left out. Without a wearer both are 0.
        var count = isEquipped || wearer is null ? countWithItem : Math.Min(last.Required, Worn(wearer));
        yield return new ItemLine(ItemLineKind.SetName, $"set_item_{item.SetId}".Localize(), wearer is null ? "" : count == countWithItem
            ? UtilityGame.Format("set_worn".Localize(), count, last.Required)
            : UtilityGame.Format("set_worn".Localize(), $"{count} <color={TextColors.Gold}>→ {countWithItem}</color>", last.Required));
        // The current count is tested first. With counts 2 and 3, a step for 2 is active, one for
        // 3 attainable and one for 4 incomplete.
        foreach (var (required, bonus) in steps)
            foreach (var line in bonus.GetDescription())
                yield return new ItemLine(count >= required ? ItemLineKind.ActiveSetBonus : countWithItem >= required ? ItemLineKind.AttainableSetBonus
                    : ItemLineKind.IncompleteSetBonus, line,
                    Prefix: required.ToString(Text.Culture));

        // Whether the hero has at least one pet also goes into the count.
        int Worn(PlayerHero hero) => ItemHelper.CountSetPieces(item.SetId, hero.Equipment, hero.Pets.Count > 0);
    }

    /// <summary>
    /// A missing definition gives no lines instead of failing.
    /// </summary>
    private static IEnumerable<ItemLine> DescribeFixedBonuses(ModifierDefinition? bonuses, ItemLineKind kind) =>
        bonuses?.GetModifierStats().Select(bonus => CreateLine(kind, bonus)) ?? [];

    private static ItemLine CreateLine(ItemLineKind kind, ModifierStat bonus) =>
        new(kind, StatFormatter.GetStatName((StatType)bonus.StatId), StatFormatter.FormatBonus(bonus));
}
