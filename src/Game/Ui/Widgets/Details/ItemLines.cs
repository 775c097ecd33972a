namespace Eightfold;

/// <summary>Describes the bonuses of an item, line by line.</summary>
public static class ItemLines
{
    /// <param name="wearer">Hero whose equipped set pieces are counted; null for none.</param>
    /// <param name="level">Level to assume for gear that isn't owned yet.</param>
    public static IEnumerable<ItemLine> Of(ICellViewInventoryData entry, PlayerHero? wearer, int level = 0) => (entry, entry.GetTypeResource()) switch
    {
        (PlayerEquipment piece, _) => Drawn(piece).Concat(Special(piece.Id)).Concat(Set(piece.Id, wearer, wearer?.IsEquipping(piece.UId) == true)),
        (_, TypeResources.Equipment) => Possible(ItemHelper.GetRarityByResource(TypeResources.Equipment, entry.GetId()), level)
            .Concat(Special(entry.GetId()))
            .Concat(Set(entry.GetId(), null, isWorn: false)),
        (_, TypeResources.Rune) => Power(GameLoaders.RuneOpts.Get()![entry.GetId()], LineKind.Bonus),
        (_, TypeResources.Costume) => Power(GameLoaders.CostumeOpts.Get()![entry.GetId()], LineKind.Bonus),
        _ => [],
    };

    private static IEnumerable<ItemLine> Drawn(PlayerEquipment piece)
    {
        if (piece.AwakenOpt is { } star && GameLoaders.AwakenOpts.Get()![star.Id] is { } awakened)
            foreach (var bonus in awakened.GetModifier(star).ListStat) yield return Line(LineKind.Awakening, bonus);
        foreach (var (i, option) in piece.ListOpt.Index())
        {
            if (Loaders.SubOpts.Get()!.Find(option.Id, piece.Rarity) is not { } range) continue;
            var (kind, mark) = (OptHelper.IsEnabledOpt(i, piece.Level) ? LineKind.Bonus : LineKind.Asleep, MarkOf(i));
            yield return Line(kind, range.GetModifierStat(option)) with
            {
                Mark = mark, Share = (option.Value - range.Value.Min) / Math.Max(range.Value.Max - range.Value.Min, 1e-6f)
            };
            foreach (var bonus in range.GetModifierStats(option).Skip(1)) yield return Line(kind, bonus) with { Mark = mark };
        }
        foreach (var rune in piece.ListSocket)
            if (ItemRecords.Find(TypeResources.Rune, rune) is null)
                yield return new ItemLine(LineKind.FreeSocket, "socket_free".Localize(), Icon: World.Assets.Sprite("common/socket"));
            else
                foreach (var line in Power(GameLoaders.RuneOpts.Get()![rune], LineKind.Rune))
                    yield return line with { Icon = IconHelper.GetSpriteResource(TypeResources.Rune, rune) };
    }

    /// <summary>Describes gear that isn't owned yet: its possible random bonuses and sockets, with their probabilities.</summary>
    private static IEnumerable<ItemLine> Possible(RarityType rarity, int level)
    {
        foreach (var (i, chance) in Loaders.OptionCountRates.Get()!.Chances(rarity).Index())
            yield return new ItemLine(OptHelper.IsEnabledOpt(i, level) ? LineKind.Bonus : LineKind.Asleep, "random_bonus".Localize(),
                Likely(chance), MarkOf(i));
        foreach (var chance in Loaders.SocketCountRates.Get()!.Chances(rarity))
            yield return new ItemLine(LineKind.FreeSocket, "socket_free".Localize(), Likely(chance), Icon: World.Assets.Sprite("common/socket"));

        static string Likely(float chance) => chance > 0.999f ? "" : OptHelper.Percent(MathF.Round(chance, 3));
    }

    /// <summary>Returns the level that activates a bonus, as text.</summary>
    private static string MarkOf(int bonus) => "+" + OptHelper.GetLevelOfOpt(bonus).ToString(Text.Culture);

    /// <summary>Describes the effects that only this item has.</summary>
    private static IEnumerable<ItemLine> Special(int id) =>
        ItemRecords.Find(TypeResources.Equipment, id) is { } item && GameLoaders.SpecialOpts.Get()![item.SpecialOptionId] is { } special
            ? special.GetDescription().Select(line => new ItemLine(LineKind.Special, line)) : [];

    private static IEnumerable<ItemLine> Set(int id, PlayerHero? wearer, bool isWorn)
    {
        if (ItemRecords.Find(TypeResources.Equipment, id) is not { SetId: > 0 } item || GameLoaders.ItemSets.Get()!.Of(item.SetId) is not [.., var last] steps)
            yield break;
        // The item would replace the one in the same slot, which may be part of the set too.
        var after = wearer is null ? 0 : Math.Min(last.Required, Worn(wearer.WithEquipment(item.Slot, null)) + 1);
        var now = isWorn || wearer is null ? after : Math.Min(last.Required, Worn(wearer));
        yield return new ItemLine(LineKind.SetName, $"set_item_{item.SetId}".Localize(), wearer is null ? "" : now == after
            ? UtilityGame.Format("set_worn".Localize(), now, last.Required)
            : UtilityGame.Format("set_worn".Localize(), $"{now} <color={Ink.Gold}>→ {after}</color>", last.Required));
        foreach (var (required, bonus) in steps)
            foreach (var line in bonus.GetDescription())
                yield return new ItemLine(now >= required ? LineKind.SetReached : after >= required ? LineKind.SetWon : LineKind.SetMissing, line,
                    Mark: required.ToString(Text.Culture));

        int Worn(PlayerHero hero) => ItemHelper.GetNumberItemInSet(item.SetId, hero.Equipment, hero.Pets.Count > 0);
    }

    private static IEnumerable<ItemLine> Power(StaticOpt? opt, LineKind kind) => opt?.GetModifierStats().Select(bonus => Line(kind, bonus)) ?? [];

    private static ItemLine Line(LineKind kind, ModifierStat bonus) => new(kind, OptHelper.GetNameStat((StatType)bonus.StatId), OptHelper.GetValueBonus(bonus));
}
