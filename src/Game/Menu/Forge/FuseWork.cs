/*
 * Lets the player collect three pieces and fuse them. The list of selected pieces is the only
 * selection state: the offered items, the count, the planned change, the picture and the chances
 * are derived from it. Choose adds a piece, a press on a filled place removes it, and the forge
 * then redraws everything through Show. Do asks for confirmation before it sends the request.
 */
namespace Eightfold;

/// <summary>Forge view that fuses three pieces of gear into one of the next rarity.</summary>
public sealed class FuseWork : ForgeWork
{
    /// <summary>
    /// The first piece sets the rarity for the offered items and the picture, so removing it lets
    /// the next one take over.
    /// </summary>
    private readonly List<PlayerEquipment> _pieces = [];
    private CellList<ForgeChance> _chances = null!;

    [FromTemplate] private ModuleItemAccessory[] Places { get; set; } = [];
    [FromTemplate] private Text ChancesText { get; set; } = null!;
    [FromTemplate] private SceneObject Chances { get; set; } = null!;
    [FromTemplate] private Template ChanceTemplate { get; set; } = null!;

    public override string Title => UtilityGame.Format("fuse_from_level".Localize(), Fusing.MinLevel(Fusing.TripleSize, Rules));

    public override string Count => $"{_pieces.Count}<color={Ink.Faint}>/{Fusing.TripleSize}</color>";

    public override string Hint => "choose_three".Localize();

    public override string Verb => "fuse".Localize();

    /// <summary>
    /// With fewer than three pieces an error code is converted into the change, so the rules are
    /// asked only about a full set.
    /// </summary>
    public override AccountChange Deal =>
        _pieces.Count < Fusing.TripleSize ? LogicCode.INVALID_INPUT_DATA : Fusing.Fuse(Account, _pieces.ConvertAll(piece => piece.UId), Rules);

    public override Sprite? Picture => _pieces.Count == 0 ? null : World.Assets.Sprite($"item_1/random_item_{(int)_pieces[0].Rarity + 1}");

    /// <summary>Once a piece is selected, only pieces of the same rarity are offered.</summary>
    public override IEnumerable<ICellViewInventoryData> Things => Account.Bag.Equipments.Where(piece => !_pieces.Contains(piece)
        && piece.Level >= Fusing.MinLevel(Fusing.TripleSize, Rules)
        && piece.Rarity < RarityType.Ultimate
        && (_pieces.Count == 0 || piece.Rarity == _pieces[0].Rarity)).WeakestFirst();

    public override void Begin() => _pieces.Clear();

    /// <summary>
    /// Checks only the lock and the number of pieces; level and rarity are filtered by Things. A
    /// refused piece leaves the selection as it was.
    /// </summary>
    public override void Choose(ICellViewInventoryData thing)
    {
        var piece = (PlayerEquipment)thing;
        if (piece.IsLock) Refuse("cannot_select_lock");
        else if (_pieces.Count >= Fusing.TripleSize) Refuse("cant_add_more");
        else _pieces.Add(piece);
    }

    public override void Show()
    {
        for (var i = 0; i < Places.Length; i++)
            if (i < _pieces.Count) Places[i].LoadItem(_pieces[i]);
            else Places[i].LoadDefaultSlot();
        var results = _pieces.Count == Fusing.TripleSize ? Fusing.Results(_pieces, Rules) : [];
        ChancesText.Object.ActiveSelf = results.Count > 0;
        // The same item can occur several times among the results, and its share of them is its
        // chance: with ids 5, 5, 7 and 9, item 5 gets 2 / 4 = 0.5. The cast to float prevents an
        // integer division, which would give 0.
        _chances.Show([.. results.GroupBy(result => result.Id).OrderByDescending(same => same.Count())],
            (cell, same) => cell.Show(same.Key, (float)same.Count() / results.Count));
    }

    public override void Do()
    {
        // The ids are copied before the dialog opens, so the request contains the pieces the
        // player was asked about.
        var pieces = _pieces.ConvertAll(piece => piece.UId);
        Parting.Ask(_pieces, "confirm_fuse_item", () =>
        {
            // Created before the request is sent, so that it remembers the current piece and mode.
            // If the player has left by the time of the answer, the selection isn't cleared and no
            // animation plays, but the popup with the results still appears.
            var celebrate = Celebrate(_pieces.Clear);
            ForgeRequests.Fuse(pieces, results =>
            {
                celebrate();
                PopupManager_uGUI.Instance.ShowRewardPopup(results, null);
            });
        });
    }

    protected override void OnCreated()
    {
        _chances = new CellList<ForgeChance>(ChanceTemplate, Chances.Transform);
        foreach (var place in Places)
            place.SetOnClick(pressed =>
            {
                if (pressed.PlayerEquipment is { } piece) _pieces.Remove(piece);
                Forge.Refresh();
            });
    }
}
