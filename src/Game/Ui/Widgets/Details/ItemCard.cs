namespace Eightfold;

/// <summary>
/// Details of an item: name, rarity, level and bonuses. Gear is also compared with the equipped piece. Gear that isn't
/// owned yet shows its possible values at each level.
/// </summary>
public sealed class ItemCard : SceneComponent
{
    private CellList<ItemCardLine> _lines = null!;
    private CellList<Image> _stars = null!;
    private ICellViewInventoryData _entry = Resource.None;

    [FromTemplate] private ModuleItemAccessory Cell { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;

    /// <summary>Level and awakening stars. Only visible for gear.</summary>
    [FromTemplate] private SceneObject Growth { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private SceneObject Stars { get; set; } = null!;

    /// <summary>Selects the level for which possible values are shown. Only visible for gear that isn't owned yet.</summary>
    [FromTemplate] private Slider LevelSlider { get; set; } = null!;

    /// <summary>Main bonus of gear.</summary>
    [FromTemplate] private SceneObject Main { get; set; } = null!;

    [FromTemplate] private Text MainName { get; set; } = null!;
    [FromTemplate] private Text MainValue { get; set; } = null!;
    [FromTemplate] private Text MainChange { get; set; } = null!;
    [FromTemplate] private Text WornText { get; set; } = null!;
    [FromTemplate] private SceneObject Lines { get; set; } = null!;
    [FromTemplate] private Text DescriptionText { get; set; } = null!;
    [FromTemplate] private Template LineTemplate { get; set; } = null!;
    [FromTemplate] private Template StarTemplate { get; set; } = null!;

    /// <param name="wearer">Hero whose equipped gear the item is compared with; null for no comparison.</param>
    public void Show(ICellViewInventoryData entry, PlayerHero? wearer = null)
    {
        var (type, id) = (entry.GetTypeResource(), entry.GetId());
        var (rarity, record) = (ItemHelper.GetRarityByResource(type, id), ItemRecords.Find(type, id));
        _entry = entry;
        Cell.LoadItem(entry);
        NameText.Content = ThingTexts.GetLocalizeFromType(type, id) + (entry is IHasUId one && GameManager.Instance.ShowItemUId ? $" {one.GetUId()}" : "");
        NameText.Color = ItemHelper.GetRarityColor(rarity);
        RarityText.Content = GradeOf(rarity, record?.RequiredHeroId ?? -1, wearer);
        var piece = entry as PlayerEquipment;
        var isPromised = type == TypeResources.Equipment && piece is null;
        Growth.ActiveSelf = Main.ActiveSelf = type == TypeResources.Equipment;
        (Stars.ActiveSelf, LevelSlider.Object.ActiveSelf) = (!isPromised, isPromised);
        WornText.Content = "";
        if (piece is not null) ShowPiece(piece, rarity, wearer);
        if (isPromised) ShowPromised(level: 0);
        else ShowLines(ItemLines.Of(entry, wearer));
        WornText.Object.ActiveSelf = WornText.Content.Length > 0;
        MainChange.Object.ActiveSelf = MainChange.Content.Length > 0;
        DescriptionText.Content =
            (record?.Description ?? ThingTexts.GetDescriptionFromType(type, id)) + (entry is Resource thing ? RewardDetails.WhereWon(thing) : "");
        DescriptionText.Object.ActiveSelf = DescriptionText.Content.Length > 0 && entry is not PlayerEquipment;
    }

    protected override void OnCreated()
    {
        _lines = new CellList<ItemCardLine>(LineTemplate, Lines.Transform);
        _stars = new CellList<Image>(StarTemplate, Stars.Transform);
        LevelSlider.Changed.Add(level => ShowPromised((int)level));
    }

    /// <param name="only">Id of the only hero who can wear the item; -1 for any hero.</param>
    private static string GradeOf(RarityType rarity, int only, PlayerHero? wearer)
    {
        var grade = ItemHelper.GetRarityName(rarity);
        if (only < 0) return grade;
        var name = HeroBannerInfo.Of(only).GetHeroNameLocalized();
        return UtilityGame.Format("costume_for".Localize(), grade, wearer is null || wearer.HeroId == only ? name : $"<color={Ink.Bad}>{name}</color>");
    }

    private static string LevelOf(int level, int most) => $"{Keys.LV.Localize()} <b>{level}</b><color={Ink.Faint}>/{most}</color>";

    private static string Colored(float change, string text) => $"<color={(change > 0 ? Ink.Good : Ink.Bad)}>{(change > 0 ? "+" : "–")}{text}</color>";

    private void ShowLines(IEnumerable<ItemLine> told)
    {
        List<ItemLine> lines = [.. told];
        _lines.Show(lines, (cell, line) => cell.Show(line));
        Lines.ActiveSelf = lines.Count > 0;
    }

    /// <summary>Shows the minimum and maximum values at this level.</summary>
    private void ShowPromised(int level)
    {
        var item = ItemRecords.Find(TypeResources.Equipment, _entry.GetId())!;
        var main = HeroBonuses.Main(Loaders.MainOpts.Get()!.Find((int)item.Slot, item.Rarity)!, item);
        LevelSlider.SetSilently(level);
        LevelText.Content = LevelOf(level, UtilityGame.MAX_EQUIPMENT_LEVEL);
        (MainName.Content, MainChange.Content) = (OptHelper.GetNameStat(main.Stat), "");
        MainValue.Content = $"{At(main.Value.Min)} – {At(main.Value.Max)}";
        ShowLines(ItemLines.Of(_entry, wearer: null, level));

        string At(float drawn) => OptHelper.GetValueStat(main.Stat, main.GetValue(drawn, level));
    }

    private void ShowPiece(PlayerEquipment piece, RarityType rarity, PlayerHero? wearer)
    {
        var (awakening, need) = (Loaders.AwakenData.Get()!, Loaders.ItemEnhanceData.Get()!.GetItemExpNeed(rarity));
        var most = awakening.GetMaxLevel(piece, rarity);
        var toNext = piece.Level >= most ? "max".Localize() : OptHelper.Percent(need > 0 ? piece.Exp * 100 / need / 100f : 0);
        LevelText.Content = $"{LevelOf(piece.Level, most)} <color={Ink.Faint}>({toNext})</color>";
        var (stars, places) = (piece.AwakenStar, awakening.GetMaxStar(rarity));
        for (var i = 0; i < places; i++) _stars.Show(i).Color = i < stars ? Color.White : Color.White.Fade(0.18f);
        for (var i = places; i < _stars.Cells.Count; i++) _stars.Cells[i].Object.ActiveSelf = false;
        if (piece.ItemInfo is { } record && Loaders.MainOpts.Get()!.Find((int)record.Slot, rarity) is { } main) ShowMain(main, piece, record, wearer);
    }

    private void ShowMain(OptRange main, PlayerEquipment piece, ItemRecord record, PlayerHero? wearer)
    {
        var value = HeroBonuses.Main(main, piece, record);
        var stat = (StatType)value.StatId;
        (MainName.Content, MainValue.Content, MainChange.Content) = (OptHelper.GetNameStat(stat), OptHelper.GetValueStat(stat, value.Value), "");
        var worn = wearer is not null && record.CanBeWornBy(wearer.HeroId, record.Slot) ? wearer.GetCurrentEquipment((int)record.Slot) : null;
        if (worn is null || worn == piece || worn.ItemInfo is not { } other
            || Loaders.MainOpts.Get()!.Find((int)other.Slot, other.Rarity) is not { } otherMain) return;
        var change = value.Value - HeroBonuses.Main(otherMain, worn, other).Value;
        if (OptHelper.GetValueStat(stat, MathF.Abs(change)) is var text && text is not ("0" or "0%")) MainChange.Content = Colored(change, text);
        WornText.Content = UtilityGame.Format("worn_now".Localize(),
            $"<color=#{ItemHelper.GetStringColorRarity(other.Rarity)}>{other.Name}</color>{(worn.Level > 0 ? $" +{worn.Level}" : "")}");
    }
}
