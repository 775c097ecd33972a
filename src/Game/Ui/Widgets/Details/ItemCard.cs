namespace Eightfold;

/// <summary>Says what a thing is, how far it has come, and what it does; of gear also how it compares with what is worn in its place.</summary>
public sealed class ItemCard : SceneComponent
{
    private const string Better = "#7BE495", Worse = "#FF6B5E";

    private CellList<ItemCardLine> _lines = null!;
    private CellList<Image> _stars = null!;

    [FromTemplate] private ModuleItemAccessory Cell { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;

    /// <summary>How far a piece of one's own has come.</summary>
    [FromTemplate] private SceneObject Growth { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private ProgressBar Experience { get; set; } = null!;
    [FromTemplate] private SceneObject Stars { get; set; } = null!;

    [FromTemplate] private SceneObject Main { get; set; } = null!;
    [FromTemplate] private Text MainName { get; set; } = null!;
    [FromTemplate] private Text MainValue { get; set; } = null!;
    [FromTemplate] private Text MainChange { get; set; } = null!;
    [FromTemplate] private Text WornText { get; set; } = null!;
    [FromTemplate] private SceneObject Lines { get; set; } = null!;
    [FromTemplate] private Text DescriptionText { get; set; } = null!;
    [FromTemplate] private Template LineTemplate { get; set; } = null!;
    [FromTemplate] private Template StarTemplate { get; set; } = null!;

    /// <param name="wearer">Whose gear it is compared with; null compares with nothing.</param>
    public void Show(ICellViewInventoryData entry, PlayerHero? wearer = null)
    {
        var (type, id) = (entry.GetTypeResource(), entry.GetId());
        var (rarity, record) = (ItemHelper.GetRarityByResource(type, id), ItemRecords.Find(type, id));
        Cell.CanNotify = false;
        Cell.LoadItem(entry);
        NameText.Content = UtilityGame.GetLocalizeFromType(type, id);
        NameText.Color = ItemHelper.GetRarityColor(rarity);
        RarityText.Content = rarity == RarityType.None ? "" : rarity.ToString().ToLowerInvariant().Localize();
        ShowGrowth(entry as PlayerEquipment, rarity);
        ShowMain(entry, record, rarity, wearer);
        List<ItemLine> lines = [.. ItemLines.Of(entry, wearer)];
        _lines.Show(lines, (cell, line) => cell.Show(line));
        Lines.ActiveSelf = lines.Count > 0;
        DescriptionText.Content = record?.Description ?? UtilityGame.GetDescriptionFromType(type, id);
        DescriptionText.Object.ActiveSelf = DescriptionText.Content.Length > 0 && entry is not PlayerEquipment;
    }

    protected override void OnCreated()
    {
        _lines = new CellList<ItemCardLine>(LineTemplate, Lines.Transform);
        _stars = new CellList<Image>(StarTemplate, Stars.Transform);
    }

    private static string Colored(float change, string text) => $"<color={(change > 0 ? Better : Worse)}>{(change > 0 ? "+" : "–")}{text}</color>";

    private void ShowGrowth(PlayerEquipment? piece, RarityType rarity)
    {
        Growth.ActiveSelf = piece is not null;
        if (piece is null) return;
        var (awakening, need) = (Loaders.AwakenData.Get()!, Loaders.ItemEnhanceData.Get()!.GetItemExpNeed(rarity));
        var most = awakening.GetMaxLevel(piece, rarity);
        LevelText.Content = $"{Keys.LV.Localize()} <b>{piece.Level}</b><color=#7C8499>/{most}</color>";
        Experience.Fill = piece.Level >= most ? 1 : need > 0 ? (float)piece.Exp / need : 0;
        var (stars, places) = (piece.AwakenStar, awakening.GetMaxStar(rarity));
        for (var i = 0; i < places; i++) _stars.Show(i).Color = i < stars ? Color.White : Color.White.Fade(0.18f);
        for (var i = places; i < _stars.Cells.Count; i++) _stars.Cells[i].Object.ActiveSelf = false;
    }

    private void ShowMain(ICellViewInventoryData entry, ItemRecord? record, RarityType rarity, PlayerHero? wearer)
    {
        var main = entry.GetTypeResource() == TypeResources.Equipment && record is not null ? Loaders.MainOpts.Get()!.Find((int)record.ItemType, rarity) : null;
        Main.ActiveSelf = main is not null;
        WornText.Content = "";
        if (main is not null && record is not null)
        {
            if (entry is PlayerEquipment piece) ShowValue(main, piece, record, wearer);
            else
            {
                MainName.Content = OptHelper.GetNameStat(main.Stat);
                MainValue.Content = $"{OptHelper.GetValueStat(main.Stat, main.Value.Min)} – {OptHelper.GetValueStat(main.Stat, main.Value.Max)}";
                MainChange.Content = "";
            }
        }
        WornText.Object.ActiveSelf = WornText.Content.Length > 0;
    }

    private void ShowValue(OptRange main, PlayerEquipment piece, ItemRecord record, PlayerHero? wearer)
    {
        var value = HeroBonuses.Main(main, piece, record);
        var stat = (StatType)value.StatId;
        (MainName.Content, MainValue.Content, MainChange.Content) = (OptHelper.GetNameStat(stat), OptHelper.GetValueStat(stat, value.Value), "");
        var worn = wearer is not null && record.Fits(wearer.HeroId, record.ItemType) ? wearer.GetCurrentEquipment((int)record.ItemType) : null;
        if (worn is null || worn == piece || worn.ItemInfo is not { } other || Loaders.MainOpts.Get()!.Find((int)other.ItemType, other.Rarity) is not { } otherMain) return;
        var change = value.Value - HeroBonuses.Main(otherMain, worn, other).Value;
        if (OptHelper.GetValueStat(stat, MathF.Abs(change)) is var text && text is not ("0" or "0%")) MainChange.Content = Colored(change, text);
        WornText.Content = UtilityGame.Format("worn_now".Localize(), $"<color=#{ItemHelper.GetStringColorRarity(other.Rarity)}>{other.Name}</color>{(worn.Level > 0 ? $" +{worn.Level}" : "")}");
    }
}
