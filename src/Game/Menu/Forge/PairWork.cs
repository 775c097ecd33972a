/*
 * Keeps the chosen gear in one flat list, where each run of PairSize pieces is a pair and the row
 * at the same position shows it. The texts, the planned change and the odds are computed from that
 * list on each read, so changing the list is enough to change them. Choose appends a piece, a
 * press on a row takes out its whole pair, and Do sends the complete pairs after a confirmation.
 */
namespace Eightfold;

/// <summary>Forge view that fuses pairs of fully enhanced gear, each into one piece of the next rarity.</summary>
public sealed class PairWork : ForgeWork
{
    private readonly List<PlayerEquipment> _pieces = [];

    /// <summary>Rows with two slots and a result each.</summary>
    [FromTemplate] private ForgePair[] Pairs { get; set; } = [];

    public override string Title => UtilityGame.Format("fuse_from_level".Localize(), UtilityGame.MAX_EQUIPMENT_LEVEL);

    public override string Count => UtilityGame.Format("so_many_pairs".Localize(), _pieces.Count / Fusing.PairSize);

    public override string Hint => "choose_pairs".Localize();

    public override string Verb =>
        _pieces.Count < Fusing.PairSize ? "fuse".Localize() : UtilityGame.Format("fuse_pairs".Localize(), _pieces.Count / Fusing.PairSize);

    /// <summary>A single piece without a partner is left out.</summary>
    public override AccountChange Deal => Paired.Count == 0 ? LogicCode.INVALID_INPUT_DATA : Fusing.Fuse(Account, Paired, Rules);

    public override Sprite? Picture => null;

    public override IEnumerable<ICellViewInventoryData> Things => Account.Bag.Equipments.Where(piece => !_pieces.Contains(piece)
        && piece.Level >= UtilityGame.MAX_EQUIPMENT_LEVEL && piece.Rarity < RarityType.Ultimate).BestFirst();

    /// <summary>
    /// Results are grouped within each pair, so a name can appear once per pair. With a pair size
    /// of 2, a name that occurs once among a pair's results gets 1 / 2 = 0.5.
    /// </summary>
    public override IEnumerable<(string Name, float Chance)> Odds => _pieces.Chunk(Fusing.PairSize).Where(pair => pair.Length == Fusing.PairSize)
        .SelectMany(pair => Fusing.Results(pair, Rules).GroupBy(result => result.Name)).Select(same => (same.Key, (float)same.Count() / Fusing.PairSize));

    /// <summary>
    /// The integer division drops a leftover piece: with 5 pieces and a pair size of 2, 5 / 2 * 2
    /// takes the first 4.
    /// </summary>
    private List<int> Paired => [.. _pieces.Take(_pieces.Count / Fusing.PairSize * Fusing.PairSize).Select(piece => piece.UId)];

    private PlayerEquipment? Single => _pieces.Count % Fusing.PairSize == 1 ? _pieces[^1] : null;

    public override void Begin() => _pieces.Clear();

    /// <summary>Both pieces of a pair need the same rarity.</summary>
    public override bool CanChoose(ICellViewInventoryData thing) =>
        _pieces.Count < Pairs.Length * Fusing.PairSize && (Single is not { } single || ((PlayerEquipment)thing).Rarity == single.Rarity);

    public override void Choose(ICellViewInventoryData thing)
    {
        if (!CanChoose(thing)) return;
        if (((PlayerEquipment)thing).IsLock) Refuse("cannot_select_lock");
        else _pieces.Add((PlayerEquipment)thing);
    }

    public override void Show()
    {
        for (var i = 0; i < Pairs.Length; i++) Pairs[i].Show(_pieces.ElementAtOrDefault(Fusing.PairSize * i),
            _pieces.ElementAtOrDefault(Fusing.PairSize * i + 1));
    }

    public override void Do()
    {
        // Takes the ids once, so that the prompt, the request and the later removal concern the
        // same pieces even if the list changes in between.
        var paired = Paired;
        Parting.Ask(_pieces.Where(piece => paired.Contains(piece.UId)), "confirm_fuse_item", () =>
        {
            var celebrate = Celebrate(() => _pieces.RemoveAll(piece => paired.Contains(piece.UId)));
            ForgeRequests.Fuse(paired, results =>
            {
                celebrate();
                PopupManager_uGUI.Instance.ShowRewardPopup(results, null);
            });
        });
    }

    protected override void OnCreated()
    {
        foreach (var pair in Pairs)
            pair.Pressed = piece =>
            {
                // Removes both pieces of the pair, because the remaining one would be paired with the next piece, whatever its rarity.
                var first = _pieces.IndexOf(piece) / Fusing.PairSize * Fusing.PairSize;
                // The last pair may be incomplete: with 5 pieces, pressing the one at index 4
                // gives a first index of 4, and only 1 piece is left to remove.
                _pieces.RemoveRange(first, Math.Min(Fusing.PairSize, _pieces.Count - first));
                Forge.Refresh();
            };
    }
}
