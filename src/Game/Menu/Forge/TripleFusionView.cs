/*
 * Gathers up to TripleSize pieces of gear in a list, previews the possible results and requests
 * the fusion. SelectableItems filters the bag by level and rarity and, once a piece is in the
 * list, by the rarity of the first one. Select adds a piece or refuses it with a message, and
 * pressing a slot takes its piece out again. Show redraws the slots and, when the list is full,
 * the rows with the chances. OnCreated must run before Show, because it creates the list of rows.
 */
namespace Eightfold;

/// <summary>Forge view that fuses three pieces of gear into one of the next rarity.</summary>
public sealed class TripleFusionView : ForgeModeView
{
    private readonly List<EquipmentPiece> _pieces = [];
    private CellList<FusionResultRow> _resultRows = null!;

    [FromTemplate] private InventoryCell[] Slots { get; set; } = [];
    [FromTemplate] private Text ChancesTitle { get; set; } = null!;
    [FromTemplate] private SceneObject ResultList { get; set; } = null!;
    [FromTemplate] private Template ResultTemplate { get; set; } = null!;

    public override string Title => UtilityGame.Format("fuse_from_level".Localize(), Fusing.MinLevel(Fusing.TripleSize, Rules));

    public override string CountText => $"{_pieces.Count}<color={TextColors.Muted}>/{Fusing.TripleSize}</color>";

    public override string Hint => "choose_three".Localize();

    public override string ActionLabel => "fuse".Localize();

    /// <summary>
    /// An incomplete selection yields an error code instead of a fusion, so Fuse is only called
    /// with a full set.
    /// </summary>
    public override AccountChange PlannedChange =>
        _pieces.Count < Fusing.TripleSize ? LogicCode.INVALID_INPUT_DATA : Fusing.Fuse(Account, _pieces.ConvertAll(piece => piece.UId), Rules);

    /// <summary>
    /// The first piece can stand for all, as the others are offered by its rarity. A rarity of 2
    /// gives the sprite random_item_3.
    /// </summary>
    public override Sprite? AnvilSprite => _pieces.Count == 0 ? null : World.Assets.Sprite($"item_1/random_item_{(int)_pieces[0].Rarity + 1}");

    /// <summary>Once a piece is selected, only pieces of the same rarity are offered.</summary>
    public override IEnumerable<IInventoryEntry> SelectableItems => Account.Bag.Equipments.Where(piece => !_pieces.Contains(piece)
        && piece.Level >= Fusing.MinLevel(Fusing.TripleSize, Rules)
        && piece.Rarity < RarityType.Ultimate
        && (_pieces.Count == 0 || piece.Rarity == _pieces[0].Rarity)).WorstFirst();

    public override void ResetSelection() => _pieces.Clear();

    public override void Select(IInventoryEntry item)
    {
        var piece = (EquipmentPiece)item;
        // The lock is checked first, so a locked piece gets that message even when the list is
        // full.
        if (piece.IsLocked) Refuse("cannot_select_lock");
        else if (_pieces.Count >= Fusing.TripleSize) Refuse("cant_add_more");
        else _pieces.Add(piece);
    }

    public override void Show()
    {
        for (var i = 0; i < Slots.Length; i++)
            if (i < _pieces.Count) Slots[i].LoadItem(_pieces[i]);
            else Slots[i].ShowEmpty();
        var results = _pieces.Count == Fusing.TripleSize ? Fusing.GetResults(_pieces, Rules) : [];
        ChancesTitle.Object.ActiveSelf = results.Count > 0;
        // Equal results are merged by id, and the most frequent comes first. If 2 of 3 results
        // share an id, its row shows 2 / 3 and the other 1 / 3. With no results there are no
        // groups, so nothing is divided by zero.
        _resultRows.Show([.. results.GroupBy(result => result.Id).OrderByDescending(group => group.Count())],
            (cell, group) => cell.Show(group.Key, (float)group.Count() / results.Count));
    }

    public override void Execute()
    {
        // The ids are copied before the prompt, so the request does not depend on the list, which
        // may be cleared meanwhile.
        var pieceUIds = _pieces.ConvertAll(piece => piece.UId);
        SpendingPrompt.Confirm(_pieces, "confirm_fuse_item", () =>
        {
            var completeFusion = ThenCelebrate(_pieces.Clear);
            ForgeRequests.Fuse(pieceUIds, results =>
            {
                completeFusion();
                PopupManager.Instance.ShowRewardPopup(results, null);
            });
        });
    }

    protected override void OnCreated()
    {
        _resultRows = new CellList<FusionResultRow>(ResultTemplate, ResultList.Transform);
        foreach (var slot in Slots)
            slot.SetOnClick(pressed =>
            {
                // Pressing an empty slot removes nothing, but the view is refreshed either way.
                if (pressed.EquipmentPiece is { } piece) _pieces.Remove(piece);
                Forge.Refresh();
            });
    }
}
