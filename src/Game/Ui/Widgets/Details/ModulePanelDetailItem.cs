namespace Eightfold;

/// <summary>
/// Says what a thing is, and what gear does: what was drawn for a piece, or what can be drawn for one that is only promised.
/// </summary>
public sealed class ModulePanelDetailItem : AnimatorUGUIPanel
{
    [FromTemplate] private ModuleItemAccessory Cell { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private Text Stats { get; set; } = null!;
    [FromTemplate] private Text DescriptionText { get; set; } = null!;
    [FromTemplate] private ItemActions Actions { get; set; } = null!;

    /// <summary>Puts it on; null where that can't be done.</summary>
    public UiTransform? EquipRect => Actions.EquipRect;

    /// <param name="isOwn">It lies in the player's bag: he can do something with it.</param>
    public void Show(ICellViewInventoryData entry, bool isOwn = false)
    {
        var (type, id) = (entry.GetTypeResource(), entry.GetId());
        var rarity = ItemHelper.GetRarityByResource(type, id);
        Cell.LoadItem(entry);
        NameText.Content = UtilityGame.GetLocalizeFromType(type, id);
        NameText.Color = RarityText.Color = ItemHelper.GetRarityColor(rarity);
        RarityText.Content = rarity == RarityType.None ? "" : rarity.ToString().ToLowerInvariant().Localize();
        DescriptionText.Content = ItemRecords.Find(type, id)?.Description ?? UtilityGame.GetDescriptionFromType(type, id);
        Stats.Content = string.Join('\n', (entry, type) switch
        {
            (PlayerEquipment piece, _) => Drawn(piece, rarity).Concat(Special(id)),
            (_, TypeResources.Equipment) => Possible(id, rarity).Concat(Special(id)),
            (_, TypeResources.Rune) => Power(Loaders.RuneOpts.Get()![id]),
            (_, TypeResources.Costume) => Power(Loaders.CostumeOpts.Get()![id]),
            _ => [],
        });
        Stats.Object.ActiveSelf = Stats.Content.Length > 0;
        Actions.Show(entry, isOwn);
    }

    /// <summary>As much as it does on a hero: the main stat grows with the piece, and later options still sleep.</summary>
    private static IEnumerable<string> Drawn(PlayerEquipment piece, RarityType rarity)
    {
        if (MainOf(piece.Id, rarity) is { } main) yield return $"<color=#FFD06A>{Line(main.Stat, main.GetValue(piece.MainValue, piece.Level))}</color>";
        for (var i = 0; i < piece.ListOpt.Count; i++)
        {
            var option = piece.ListOpt[i];
            if (Loaders.SubOpts.Get()!.Find(option.Id, rarity) is not { } range || option.OptValues.Count == 0) continue;
            var line = string.Join(", ", [Line(range.Stat, range.GetValue(option.Value)), .. range.Opt.GetDescription()]);
            yield return OptHelper.IsEnabledOpt(i, piece.Level) ? line : $"<color=#6A7289>{line} ({Keys.LEVEL.Localize()} {OptHelper.GetLevelOfOpt(i)})</color>";
        }
        foreach (var line in piece.ListSocket.SelectMany(rune => Power(Loaders.RuneOpts.Get()![rune]))) yield return line;
        if (piece.ListSocket.Count(rune => rune < 0) is > 0 and var free) yield return UtilityGame.Format("sockets".Localize(), free);
    }

    private static IEnumerable<string> Possible(int id, RarityType rarity)
    {
        if (MainOf(id, rarity) is { } main)
            yield return $"<color=#FFD06A>{Line(main.Stat, main.Value.Min)} – {OptHelper.GetValueStat(main.Stat, main.Value.Max)}</color>";
        if (Loaders.OptionNumbers.Get()!.Of(rarity) is [.., { Number: > 0 and var options }]) yield return UtilityGame.Format("random_bonuses".Localize(), options);
        if (Loaders.SocketNumbers.Get()!.Of(rarity) is [.., { Number: > 0 and var sockets }]) yield return UtilityGame.Format("sockets".Localize(), sockets);
    }

    /// <summary>What only this piece does, and what it brings to wear more of its set.</summary>
    private static IEnumerable<string> Special(int id)
    {
        if (ItemRecords.Find(TypeResources.Equipment, id) is not { } item) yield break;
        foreach (var line in Loaders.SpecialOpts.Get()![item.SpecialOpt]?.GetDescription() ?? []) yield return $"<color=#FF9A4A>{line}</color>";
        foreach (var (required, bonus) in Loaders.ItemSets.Get()!.Of(item.SetId))
            foreach (var line in bonus.GetDescription())
                yield return $"<color=#7BE495>{UtilityGame.Format("set_pieces".Localize(), required)}: {line}</color>";
    }

    /// <summary>What a rune or a costume adds.</summary>
    private static IEnumerable<string> Power(StaticOpt? opt) =>
        opt?.GetModifierStats().Select(bonus => $"<color=#89EDFF>{OptHelper.GetLineContentStatBonus(bonus)}</color>") ?? [];

    private static OptRange? MainOf(int id, RarityType rarity) =>
        ItemRecords.Find(TypeResources.Equipment, id) is { } item ? Loaders.MainOpts.Get()!.Find((int)item.ItemType, rarity) : null;

    private static string Line(StatType stat, float value) => $"{OptHelper.GetNameStat(stat)} +{OptHelper.GetValueStat(stat, value)}";
}
