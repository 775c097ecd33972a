/*
 * Fills the item card in one pass and then hides the texts that stayed empty. Show takes one of
 * three paths: an EquipmentPiece gets its real level, stars and main bonus from ShowGear,
 * equipment without a piece gets ranges from ShowPossibleValues, and other items get only their
 * lines. The slider calls ShowPossibleValues again with the entry that Show stored. OnCreated has
 * to run before Show, because it creates the cell lists that the lines and stars are drawn with.
 */
namespace Eightfold;

/// <summary>
/// Details of an item: name, rarity, level and bonuses. Gear is also compared with the equipped piece. Gear that isn't
/// owned yet shows its possible values at each level.
/// </summary>
public sealed class ItemCard : SceneComponent
{
    private CellList<ItemLineView> _lines = null!;
    private CellList<Image> _stars = null!;
    /// <summary>
    /// Kept for the slider, whose listener needs the id of the item on display.
    /// </summary>
    private IInventoryEntry _entry = Resource.None;

    [FromTemplate] private InventoryCell Cell { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;

    /// <summary>Parent of the level and the awakening stars. Only visible for gear.</summary>
    [FromTemplate] private SceneObject Growth { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private SceneObject Stars { get; set; } = null!;

    /// <summary>Selects the level for which possible values are shown. Only visible for gear that isn't owned yet.</summary>
    [FromTemplate] private Slider LevelSlider { get; set; } = null!;

    /// <summary>Parent of the elements for the main bonus. Only visible for gear.</summary>
    [FromTemplate] private SceneObject Main { get; set; } = null!;

    [FromTemplate] private Text MainName { get; set; } = null!;
    [FromTemplate] private Text MainValue { get; set; } = null!;

    /// <summary>Difference between the main bonuses of this gear and the equipped piece.</summary>
    [FromTemplate] private Text MainChange { get; set; } = null!;

    /// <summary>Name of the equipped piece that the gear is compared with.</summary>
    [FromTemplate] private Text WornText { get; set; } = null!;
    [FromTemplate] private SceneObject Lines { get; set; } = null!;
    [FromTemplate] private Text DescriptionText { get; set; } = null!;
    [FromTemplate] private Template LineTemplate { get; set; } = null!;
    [FromTemplate] private Template StarTemplate { get; set; } = null!;

    /// <param name="wearer">Hero whose equipped gear the item is compared with; null for no comparison.</param>
    public void Show(IInventoryEntry entry, PlayerHero? wearer = null)
    {
        var (type, id) = (entry.GetResourceType(), entry.GetId());
        var (rarity, record) = (ItemHelper.GetRarity(type, id), ItemRecords.Find(type, id));
        _entry = entry;
        Cell.LoadItem(entry);
        // The unique id is appended only for entries that have one, and only while the game
        // manager asks for it.
        NameText.Content = ItemTexts.GetName(type, id) + (entry is IHasUId unique && GameManager.Instance.ShowsItemIds ? $" {unique.GetUId()}" : "");
        NameText.Color = ItemHelper.GetRarityColor(rarity);
        // An item without a record counts as wearable by any hero.
        RarityText.Content = FormatRarity(rarity, record?.RequiredHeroId ?? -1, wearer);
        var gear = entry as EquipmentPiece;
        // Equipment that comes as a plain resource has an id but no rolled values, so only ranges
        // can be shown for it.
        var isUnowned = type == ResourceType.Equipment && gear is null;
        Growth.ActiveSelf = Main.ActiveSelf = type == ResourceType.Equipment;
        (Stars.ActiveSelf, LevelSlider.Object.ActiveSelf) = (!isUnowned, isUnowned);
        // Cleared here because ShowMainBonus writes it only when there is a worn piece to compare
        // with. Otherwise the name from the previous item would remain.
        WornText.Content = "";
        if (gear is not null) ShowGear(gear, rarity, wearer);
        // This path calls ShowLines itself, with the chosen level.
        if (isUnowned) ShowPossibleValues(level: 0);
        else ShowLines(ItemLines.Of(entry, wearer));
        // Must follow the calls above, which decide whether these texts have content.
        WornText.Object.ActiveSelf = WornText.Content.Length > 0;
        MainChange.Object.ActiveSelf = MainChange.Content.Length > 0;
        // The record's description takes precedence over the general text. Plain resources also
        // list where they come from.
        DescriptionText.Content =
            (record?.Description ?? ItemTexts.GetDescription(type, id)) + (entry is Resource resource ? RewardDetails.DescribeSources(resource) : "");
        // Owned gear never shows a description, even if it has one; gear that isn't owned does.
        DescriptionText.Object.ActiveSelf = DescriptionText.Content.Length > 0 && entry is not EquipmentPiece;
    }

    protected override void OnCreated()
    {
        _lines = new CellList<ItemLineView>(LineTemplate, Lines.Transform);
        _stars = new CellList<Image>(StarTemplate, Stars.Transform);
        LevelSlider.Changed.Add(level => ShowPossibleValues((int)level));
    }

    /// <param name="requiredHeroId">Id of the only hero who can wear the item; -1 for any hero.</param>
    private static string FormatRarity(RarityType rarity, int requiredHeroId, PlayerHero? wearer)
    {
        // The hero's name is colored as a warning only when a different hero is given as wearer.
        // Without a wearer it stays neutral.
        var rarityName = ItemHelper.GetRarityName(rarity);
        if (requiredHeroId < 0) return rarityName;
        var name = HeroProfile.Of(requiredHeroId).GetLocalizedName();
        return UtilityGame.Format("costume_for".Localize(), rarityName,
            wearer is null || wearer.HeroId == requiredHeroId ? name : $"<color={TextColors.Bad}>{name}</color>");
    }

    private static string FormatLevel(int level, int maxLevel) =>
        $"{TextKeys.LEVEL_LABEL.Localize()} <b>{level}</b><color={TextColors.Secondary}>/{maxLevel}</color>";

    private void ShowLines(IEnumerable<ItemLine> source)
    {
        // Copied into a list, because the source is produced lazily and is needed for both the
        // cells and the count.
        List<ItemLine> lines = [.. source];
        _lines.Show(lines, (cell, line) => cell.Show(line));
        Lines.ActiveSelf = lines.Count > 0;
    }

    /// <summary>Shows the minimum and maximum values at this level.</summary>
    private void ShowPossibleValues(int level)
    {
        // Requires an entry with an equipment record, and a main stat range for its slot and
        // rarity.
        var item = ItemRecords.Find(ResourceType.Equipment, _entry.GetId())!;
        var main = HeroBonuses.MainBonus(AssetPaths.MainStatRanges.Get()!.Find((int)item.Slot, item.Rarity)!, item);
        // Set silently, because the listener of the slider's Changed event calls this same method.
        LevelSlider.SetSilently(level);
        LevelText.Content = FormatLevel(level, UtilityGame.MAX_EQUIPMENT_LEVEL);
        (MainName.Content, MainChange.Content) = (StatFormatter.GetStatName(main.Stat), "");
        MainValue.Content = $"{At(main.ValueRange.Min)} – {At(main.ValueRange.Max)}";
        ShowLines(ItemLines.Of(_entry, wearer: null, level));

        // Raises a rolled value to the chosen level, so both ends of the range move with the
        // slider.
        string At(float rolledValue) => StatFormatter.FormatStat(main.Stat, main.GetValue(rolledValue, level));
    }

    private void ShowGear(EquipmentPiece gear, RarityType rarity, PlayerHero? wearer)
    {
        var (awakening, requiredExp) = (AssetPaths.AwakenData.Get()!, AssetPaths.ItemEnhanceData.Get()!.GetExpPerLevel(rarity));
        var maxLevel = awakening.GetMaxLevel(gear, rarity);
        // In whole numbers, the first division drops the fraction: 1999 of 2000 gives 99 and then
        // 0.99, so an unfinished level doesn't read as full. A requirement of 0 counts as no
        // progress instead of dividing by zero.
        var expProgress = gear.Level >= maxLevel ? "max".Localize() : StatFormatter.FormatPercent(requiredExp > 0 ? gear.Exp * 100 / requiredExp / 100f : 0);
        LevelText.Content = $"{FormatLevel(gear.Level, maxLevel)} <color={TextColors.Secondary}>({expProgress})</color>";
        var (stars, maxStars) = (gear.AwakeningStars, awakening.GetMaxStarCount(rarity));
        // With 2 of 5 stars, the first two are white and the other three faded.
        for (var i = 0; i < maxStars; i++) _stars.ActivateCell(i).Color = i < stars ? Color.White : Color.White.Fade(0.18f);
        // Hides stars left over from an earlier item with a higher maximum.
        for (var i = maxStars; i < _stars.Cells.Count; i++) _stars.Cells[i].Object.ActiveSelf = false;
        if (gear.ItemInfo is { } record && AssetPaths.MainStatRanges.Get()!.Find((int)record.Slot, rarity) is { } main)
            ShowMainBonus(main, gear, record, wearer);
    }

    private void ShowMainBonus(BonusRange main, EquipmentPiece gear, ItemRecord record, PlayerHero? wearer)
    {
        var value = HeroBonuses.MainBonus(main, gear, record);
        var stat = (StatType)value.StatId;
        (MainName.Content, MainValue.Content, MainChange.Content) = (StatFormatter.GetStatName(stat), StatFormatter.FormatStat(stat, value.Value), "");
        // Compares only if the wearer could put this item into its slot; otherwise the worn piece
        // is no alternative to it.
        var worn = wearer is not null && record.CanBeWornBy(wearer.HeroId, record.Slot) ? wearer.GetCurrentEquipment((int)record.Slot) : null;
        // No comparison with itself, or with a piece whose record or range is missing. MainChange
        // and WornText are empty at this point and stay so.
        if (worn is null || worn == gear || worn.ItemInfo is not { } wornRecord
            || AssetPaths.MainStatRanges.Get()!.Find((int)wornRecord.Slot, wornRecord.Rarity) is not { } wornMain)
            return;
        // Both values are rounded before subtracting, so that the difference agrees with the
        // numbers the player sees. For a stat shown in whole numbers, 10.4 and 9.6 both read 10
        // and give 0, not 0.8.
        var change = StatFormatter.RoundAsDisplayed(stat, value.Value)
            - StatFormatter.RoundAsDisplayed(stat, HeroBonuses.MainBonus(wornMain, worn, wornRecord).Value);
        // The signed change is passed separately, so the formatted amount is absolute. Leading
        // space is trimmed because the text stands alone here.
        MainChange.Content = StatComparison.FormatChange(change, StatFormatter.FormatStat(stat, MathF.Abs(change))).TrimStart();
        // The level is added only above 0, for example +3.
        WornText.Content = UtilityGame.Format("worn_now".Localize(),
            $"<color=#{ItemHelper.GetRarityColorHex(wornRecord.Rarity)}>{wornRecord.Name}</color>{(worn.Level > 0 ? $" +{worn.Level}" : "")}");
    }
}
