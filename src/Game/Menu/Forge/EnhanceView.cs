/*
 * Collects materials in _materials, which the preview, the price and the request are all computed
 * from. Select and Fill both add through AddMaterial, which enforces the limits, and a click on a
 * slot removes an entry again. Show previews the level, experience and main stat that the
 * selection would give, without changing the piece. Execute sends the selection after a possible
 * confirmation, and OnEnhanced then empties it. ResetSelection has to run when another piece is
 * opened, as the selection would otherwise carry over.
 */
namespace Eightfold;

/// <summary>Forge view that enhances a piece of gear by using up crystals and other gear.</summary>
public sealed class EnhanceView : ForgeModeView
{
    private const int LevelsPerBonus = 5;

    /// <summary>
    /// Holds one entry per unit, so three equal crystals take three slots. CountSelected and
    /// EnhanceRequest rely on this when they count entries.
    /// </summary>
    private readonly List<IInventoryEntry> _materials = [];
    private CellList<InventoryCell> _materialCells = null!;

    /// <summary>Button that selects materials automatically.</summary>
    [FromTemplate] public UiTransform FillButton { get; private set; } = null!;

    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;

    /// <summary>Part of the experience bar for the current amount.</summary>
    [FromTemplate] private UiTransform CurrentExpBar { get; set; } = null!;

    /// <summary>Part of the experience bar for the amount after enhancing.</summary>
    [FromTemplate] private UiTransform NewExpBar { get; set; } = null!;

    [FromTemplate] private Text ExpGainText { get; set; } = null!;
    [FromTemplate] private Text MainStatName { get; set; } = null!;
    [FromTemplate] private Text MainStatValue { get; set; } = null!;

    /// <summary>Slots of the selected materials.</summary>
    [FromTemplate] private SceneObject MaterialSlots { get; set; } = null!;

    [FromTemplate] private UiTransform Flames { get; set; } = null!;
    [FromTemplate] private Template CellTemplate { get; set; } = null!;

    public override string Title => "feed_fire".Localize();

    public override string CountText => $"{_materials.Count}<color={TextColors.Muted}>/{Enhancing.MaxMaterials}</color>";

    /// <summary>
    /// The level limit is checked before the money, so a piece at its limit shows that reason even
    /// if the player can't pay. The money check covers a single material.
    /// </summary>
    public override string Hint => Piece.Level >= Rules.MaxLevelWithCurrentStars(Piece) ? "max_item_level_reach".Localize()
        : Account.Info.CanAfford(PricePerMaterial) ? "choose_food".Localize() : LogicCode.NOT_ENOUGH_RESOURCES.Localize();

    public override string ActionLabel => "enhance".Localize();

    public override AccountChange PlannedChange => Enhancing.Enhance(Account, EnhanceRequest, Rules);

    /// <summary>
    /// Selected crystals are subtracted from the stock: with 5 owned and 2 selected, 3 remain, and
    /// at 0 the crystal disappears from the list. The piece itself and gear that is already
    /// selected are left out. The query is lazy and reflects _materials at the time it is
    /// enumerated.
    /// </summary>
    public override IEnumerable<IInventoryEntry> SelectableItems => ItemRecords.Of(ResourceType.EnhanceCrystal)!.All.Reverse()
        .Select(crystal => (IInventoryEntry)new Resource(ResourceType.EnhanceCrystal, crystal.Id,
            Account.Bag.GetCount(ResourceType.EnhanceCrystal, crystal.Id) - CountSelected(crystal.Id)))
        .Where(crystal => crystal.GetAmount() > 0)
        .Concat(Account.Bag.Equipments.Where(piece => piece != Piece && !_materials.Contains(piece)).WorstFirst());

    /// <summary>
    /// Gear is sent by its unique id, crystals as counts per id: three entries of crystal 2 become
    /// the pair 2 and 3.
    /// </summary>
    private ItemUpgradeMessage EnhanceRequest => new()
    {
        ItemUId = Piece.UId, ConsumedItemUIds = [.. _materials.OfType<EquipmentPiece>().Select(piece => piece.UId)],
        CrystalCounts = _materials.OfType<Resource>().GroupBy(crystal => crystal.Id).ToDictionary(same => same.Key, same => same.Count()),
    };

    /// <summary>Price for each material used.</summary>
    private Money PricePerMaterial => Rules.Get(AssetPaths.ItemEnhanceData).GetCost(Piece.Rarity);

    private int ExperienceGain => _materials.Sum(ExperienceOf);

    public override void ResetSelection() => _materials.Clear();

    public override void Select(IInventoryEntry item) => AddMaterial(item);

    /// <summary>
    /// Click handler: selects materials until the next bonus is unlocked, the slots are full or the money runs out.
    /// Each material costs the same, so the largest crystals come first, as long as all of their experience is needed.
    /// Then follow the smallest ones, and at last gear that no hero needs.
    /// </summary>
    public void Fill()
    {
        // Limits the whole selection, including materials that the player had already chosen by
        // hand.
        var maxMaterials = Account.Info.CountAffordable(PricePerMaterial, Enhancing.MaxMaterials);
        // The integer division finds the next multiple of 5 above the current level: level 7 leads
        // to 10, and level 5 also to 10. The limit from the stars may lie lower.
        var targetLevel = Math.Min(Rules.MaxLevelWithCurrentStars(Piece), (Piece.Level / LevelsPerBonus + 1) * LevelsPerBonus);
        // A crystal is added only if even one point less than its experience would miss the
        // target. With 250 missing, crystals of 100 are taken twice, as 200 + 99 already reaches
        // 250; a crystal of 50 then fits exactly. ToList fixes the candidates before _materials
        // changes.
        foreach (var crystal in SelectableItems.OfType<Resource>().OrderByDescending(ExperienceOf).ToList())
            AddWhileNeeded(crystal, extraExperience: ExperienceOf(crystal) - 1);
        // With a full bag, this search takes a while, and usually the crystals are enough.
        var piecesForHeroes = new Lazy<HashSet<int>>(() => BestGear.FindPiecesForAllHeroes(Account));
        // False sorts before true, so crystals precede gear. NeedsMore is tested first and
        // crystals fail the type check, so the search for the heroes' gear runs only when gear is
        // really considered.
        foreach (var material in SelectableItems.Where(IsExpendable).OrderBy(material => material is EquipmentPiece).ThenBy(ExperienceOf).ToList())
            if (NeedsMore(extraExperience: 0) && !(material is EquipmentPiece piece && piecesForHeroes.Value.Contains(piece.UId)))
                AddWhileNeeded(material, extraExperience: 0);
        Forge.Refresh();

        // Local to Fill: reads the selection anew on each call, so every added material counts at
        // once.
        bool NeedsMore(int extraExperience) =>
            _materials.Count < maxMaterials && Enhancing.LevelAfter(Piece, ExperienceGain + extraExperience, Rules).Level < targetLevel;

        void AddWhileNeeded(IInventoryEntry material, int extraExperience)
        {
            for (var i = 0; i < material.GetAmount() && NeedsMore(extraExperience); i++) AddMaterial(material);
        }
    }

    public override void Show()
    {
        // The experience is what remains within the new level, not the total.
        var (newLevel, exp) = Enhancing.LevelAfter(Piece, ExperienceGain, Rules);
        // At least 1, because it is used as a divisor below.
        var (maxLevel, neededExp) = (Rules.MaxLevelWithCurrentStars(Piece), Math.Max(1, Rules.Get(AssetPaths.ItemEnhanceData).GetExpPerLevel(Piece.Rarity)));
        NameText.Content = Piece.ItemInfo!.Name.ToUpper();
        NameText.Color = ItemHelper.GetRarityColor(Piece.Rarity);
        LevelText.Content = $"{TextKeys.LEVEL_LABEL.Localize()} {FormatChange(Piece.Level.ToString(),
            newLevel.ToString())}<color={TextColors.Muted}>/{maxLevel}</color>";
        var (currentFraction, newFraction) = ((float)Piece.Exp / neededExp, newLevel >= maxLevel ? 1 : (float)exp / neededExp);
        CurrentExpBar.AnchorMax = CurrentExpBar.AnchorMax with { X = Piece.Level >= maxLevel ? 1 : currentFraction };
        // After a level-up the remaining experience can be smaller than before: from 80% to 30% of
        // the next level, the bar stays at 80% so that it isn't shorter than the current one.
        NewExpBar.AnchorMax = NewExpBar.AnchorMax with { X = _materials.Count == 0 ? 0 : newLevel > Piece.Level ? Math.Max(newFraction, currentFraction)
            : newFraction };
        // At the limit, the gain is given in whole levels, so 2 levels count as 200%. Otherwise it
        // is cut to whole percents by integer division: 37 of 120 gives 30, hence 0.3.
        ExpGainText.Content = _materials.Count == 0 ? ""
            : "+" + StatFormatter.FormatPercent(newLevel >= maxLevel ? maxLevel - Piece.Level : ExperienceGain * 100 / neededExp / 100f);
        MainStatName.Content = StatFormatter.GetStatName((StatType)MainStatAt(newLevel).StatId);
        MainStatValue.Content = newLevel > Piece.Level ? FormatChange(FormatMainStatAt(Piece.Level), FormatMainStatAt(newLevel)) : FormatMainStatAt(newLevel);
        // Every slot is shown, and those beyond the selection are drawn empty.
        for (var i = 0; i < Enhancing.MaxMaterials; i++)
        {
            var cell = _materialCells.ActivateCell(i);
            if (i < _materials.Count) cell.LoadItem(_materials[i]);
            else cell.ShowEmpty();
        }
        // The flames rise with the number of materials.
        Flames.LocalScale = new System.Numerics.Vector3(1, 0.35f + 0.65f * _materials.Count / Enhancing.MaxMaterials, 1);
    }

    public override void Execute()
    {
        // Determined before sending, because the callback runs when the selection and the piece
        // may already have changed.
        var isLevelUp = Enhancing.LevelAfter(Piece, ExperienceGain, Rules).Level > Piece.Level;
        // The signal is added outside IfStillOpen, so posting it does not depend on this view
        // still being open.
        SpendingPrompt.ConfirmIfValuable(_materials.OfType<EquipmentPiece>(), "use_up_precious",
            () => ForgeRequests.Enhance(EnhanceRequest, IfStillOpen(() => OnEnhanced(isLevelUp)) + BagSignals.GearEnhanced.Post));
    }

    protected override void OnCreated() =>
        _materialCells = new CellList<InventoryCell>(CellTemplate, MaterialSlots.Transform, cell => cell.SetOnClick(pressed =>
    {
        // Removes a single unit. The refresh returns it to the selectable items, as these are
        // computed from the selection.
        if (pressed.Entry is { } material) _materials.Remove(material);
        Forge.Refresh();
    }));

    private void OnEnhanced(bool isLevelUp)
    {
        _materials.Clear();
        Forge.Celebrate(isLevelUp);
        if (!isLevelUp) return;
        Emphasize(LevelText);
        Emphasize(MainStatValue);
    }

    private static int ExperienceOf(IInventoryEntry material) => Enhancing.GetExpGain(material, Rules);

    /// <summary>
    /// The first matching reason is the one reported. The level check looks at the experience
    /// selected so far, so a last material that overshoots the limit is still accepted.
    /// </summary>
    private void AddMaterial(IInventoryEntry item)
    {
        if (item is EquipmentPiece { IsLocked: true }) Refuse("cannot_select_lock");
        else if (Enhancing.LevelAfter(Piece, ExperienceGain, Rules).Level >= Rules.MaxLevelWithCurrentStars(Piece)) Refuse("max_item_level_reach");
        else if (_materials.Count >= Enhancing.MaxMaterials) Refuse("cant_add_more");
        else _materials.Add(ItemHelper.WithSingleCount(item));
    }

    /// <summary>Whether a material may be selected automatically: crystals, and unlocked gear below epic, up to level 1, without stars or runes.</summary>
    private static bool IsExpendable(IInventoryEntry material) =>
        material is not EquipmentPiece piece
            || piece is { IsLocked: false, Level: <= 1, AwakeningStars: 0, Rarity: < RarityType.Epic } && !piece.Sockets.Exists(Runes.IsRune);

    private int CountSelected(int crystalId) => _materials.Count(material => material is Resource && material.GetId() == crystalId);

    /// <summary>
    /// Passes the gain from level 0 to level 1 as the step of the stat, next to the value at the
    /// requested level.
    /// </summary>
    private string FormatMainStatAt(int level)
    {
        var stat = MainStatAt(level);
        return StatFormatter.FormatSteppedStat((StatType)stat.StatId, stat.Value, MainStatAt(1).Value - MainStatAt(0).Value);
    }

    /// <summary>
    /// Computes the stat on a temporary piece with only the id, the rolled value and the level, so
    /// that any level can be previewed while Piece stays unchanged.
    /// </summary>
    private ModifierStat MainStatAt(int level)
    {
        var itemRecord = Piece.ItemInfo!;
        var mainStatRange = AssetPaths.MainStatRanges.Get()!.Find((int)itemRecord.Slot, itemRecord.Rarity)!;
        return HeroBonuses.MainBonus(mainStatRange, new EquipmentPiece { Id = Piece.Id, MainStatValue = Piece.MainStatValue, Level = level }, itemRecord);
    }
}
