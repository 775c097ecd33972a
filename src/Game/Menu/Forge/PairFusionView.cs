namespace Eightfold;

/// <summary>Forge view that fuses pairs of fully enhanced gear, each into one piece of the next rarity.</summary>
public sealed class PairFusionView : ForgeModeView
{
    private readonly List<EquipmentPiece> _pieces = [];

    /// <summary>Rows with two slots and a result each.</summary>
    [FromTemplate] private FusionPairRow[] Pairs { get; set; } = [];

    public override string Title => UtilityGame.Format("fuse_from_level".Localize(), UtilityGame.MAX_EQUIPMENT_LEVEL);

    public override string CountText => UtilityGame.Format("so_many_pairs".Localize(), _pieces.Count / Fusing.PairSize);

    public override string Hint => "choose_pairs".Localize();

    public override string ActionLabel =>
        _pieces.Count < Fusing.PairSize ? "fuse".Localize() : UtilityGame.Format("fuse_pairs".Localize(), _pieces.Count / Fusing.PairSize);

    /// <summary>Fusion of all complete pairs. A single piece without a partner is left out.</summary>
    public override AccountChange PlannedChange => PairedUIds.Count == 0 ? LogicCode.INVALID_INPUT_DATA : Fusing.Fuse(Account, PairedUIds, Rules);

    public override Sprite? AnvilSprite => null;

    public override IEnumerable<IInventoryEntry> SelectableItems => Account.Bag.Equipments
        .Where(piece => !_pieces.Contains(piece) && piece.Level >= UtilityGame.MAX_EQUIPMENT_LEVEL && piece.Rarity < RarityType.Ultimate)
        .BestFirst();

    public override IEnumerable<(string Name, float Chance)> ResultChances => _pieces.Chunk(Fusing.PairSize).Where(pair => pair.Length == Fusing.PairSize)
        .SelectMany(pair => Fusing.GetResults(pair, Rules).GroupBy(result => result.Name)).Select(group => (group.Key, (float)group.Count() / Fusing.PairSize));

    private List<int> PairedUIds => [.. _pieces.Take(_pieces.Count / Fusing.PairSize * Fusing.PairSize).Select(piece => piece.UId)];

    private EquipmentPiece? Unpaired => _pieces.Count % Fusing.PairSize == 1 ? _pieces[^1] : null;

    public override void ResetSelection() => _pieces.Clear();

    /// <summary>Whether there is space for the item. Both pieces of a pair need the same rarity.</summary>
    public override bool CanSelect(IInventoryEntry item) =>
        _pieces.Count < Pairs.Length * Fusing.PairSize && (Unpaired is not { } unpaired || ((EquipmentPiece)item).Rarity == unpaired.Rarity);

    public override void Select(IInventoryEntry item)
    {
        if (!CanSelect(item)) return;
        if (((EquipmentPiece)item).IsLocked) Refuse("cannot_select_lock");
        else _pieces.Add((EquipmentPiece)item);
    }

    public override void Show()
    {
        for (var i = 0; i < Pairs.Length; i++)
            Pairs[i].Show(_pieces.ElementAtOrDefault(Fusing.PairSize * i), _pieces.ElementAtOrDefault(Fusing.PairSize * i + 1));
    }

    public override void Execute()
    {
        var pairedUIds = PairedUIds;
        SpendingPrompt.Confirm(_pieces.Where(piece => pairedUIds.Contains(piece.UId)), "confirm_fuse_item", () =>
        {
            var completeFusion = ThenCelebrate(() => _pieces.RemoveAll(piece => pairedUIds.Contains(piece.UId)));
            ForgeRequests.Fuse(pairedUIds, results =>
            {
                completeFusion();
                PopupManager.Instance.ShowRewardPopup(results, null);
            });
        });
    }

    protected override void OnCreated()
    {
        foreach (var pair in Pairs)
            pair.Pressed = piece =>
            {
                // Removes both pieces of the pair, because the remaining one would be paired with the next piece, whatever its rarity.
                var firstIndex = _pieces.IndexOf(piece) / Fusing.PairSize * Fusing.PairSize;
                _pieces.RemoveRange(firstIndex, Math.Min(Fusing.PairSize, _pieces.Count - firstIndex));
                Forge.Refresh();
            };
    }
}
