/*
 * Works in one of two modes, inserting or removing, decided only by whether any socket is marked
 * for removal. Selecting a rune clears the marks, and pressing a filled socket drops the selected
 * rune, so the two selections exclude each other. The label, the planned change, Show and Execute
 * branch on that mode. Show also remembers the piece it drew, which lets the sockets animate a
 * change on the same piece but not a switch to another.
 */
namespace Eightfold;

/// <summary>Forge view that inserts runes into the sockets of a piece, and removes them.</summary>
public sealed class RuneSocketView : ForgeModeView
{
    private const int NoId = -1;

    /// <summary>Indices of the sockets whose runes are selected for removal.</summary>
    private readonly SortedSet<int> _socketsToClear = [];

    private int _runeId = NoId;

    /// <summary>Unique id of the piece that was shown last.</summary>
    private int _shownPieceUId = NoId;

    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private RuneSocket[] Sockets { get; set; } = [];

    /// <summary>Hint that a press on a rune selects it for removal.</summary>
    [FromTemplate] private SceneObject RemovalHint { get; set; } = null!;

    [FromTemplate] private SceneObject RuneDetails { get; set; } = null!;
    [FromTemplate] private Image RuneIcon { get; set; } = null!;
    [FromTemplate] private Text RuneName { get; set; } = null!;
    [FromTemplate] private Text RuneBonus { get; set; } = null!;
    [FromTemplate] private Text RuneDescription { get; set; } = null!;

    public override string Title => "bag_runes".Localize();

    public override string Hint => (Piece.Sockets.TrueForAll(Runes.IsRune) ? "item_not_have_empty_rune_slot" : "must_choose_rune").Localize();

    public override string ActionLabel => (IsInserting ? "set_in" : "take_out").Localize();

    public override AccountChange PlannedChange =>
        IsInserting ? Runes.Insert(Account, Piece.UId, _runeId, Rules) : Runes.Remove(Account, Piece.UId, _socketsToClear, Rules);

    public override IEnumerable<IInventoryEntry> SelectableItems => OwnedRunes.OrderByDescending(rune => rune.Id);

    private bool IsInserting => _socketsToClear.Count == 0;

    public override void ResetSelection()
    {
        _runeId = NoId;
        _socketsToClear.Clear();
    }

    public override bool IsSelected(IInventoryEntry item) => item.GetId() == _runeId;

    public override void Select(IInventoryEntry item)
    {
        _runeId = item.GetId();
        _socketsToClear.Clear();
    }

    public override void Show()
    {
        NameText.Content = $"{Piece.ItemInfo!.Name.ToUpper()} +{Piece.Level}";
        NameText.Color = ItemHelper.GetRarityColor(Piece.Rarity);
        // FindIndex gives -1 when each socket holds a rune, and then no socket is highlighted for
        // insertion.
        var freeSocket = Piece.Sockets.FindIndex(socket => !Runes.IsRune(socket));
        for (var i = 0; i < Sockets.Length; i++)
        {
            Sockets[i].Object.ActiveSelf = i < Piece.Sockets.Count;
            // Sockets beyond those of the piece are hidden and must be skipped, since reading
            // their index from the piece would be out of range.
            if (i >= Piece.Sockets.Count) continue;
            // The neighbours form a ring over the visible sockets only: with 3 of them, socket 2
            // gets socket 0.
            Sockets[i].Neighbour = Sockets[(i + 1) % Piece.Sockets.Count];
            Sockets[i].Show(Piece.Sockets[i], isHighlighted: IsInserting ? i == freeSocket : _socketsToClear.Contains(i), "socket_free".Localize(),
                isSamePiece: _shownPieceUId == Piece.UId);
        }
        // Must follow the loop, which still compares with the piece of the previous call.
        _shownPieceUId = Piece.UId;
        RemovalHint.ActiveSelf = Piece.Sockets.Exists(Runes.IsRune);
        // With several sockets marked, the highest index decides whose rune is described: marks on
        // 0 and 2 show the rune in socket 2. Max is read only when the set is not empty.
        var shownRuneId = IsInserting ? _runeId : Piece.Sockets[_socketsToClear.Max];
        RuneDetails.ActiveSelf = ItemRecords.Find(ResourceType.Rune, shownRuneId) is not null;
        // With no rune selected the details are hidden, and the lookups below need a valid id.
        if (ItemRecords.Find(ResourceType.Rune, shownRuneId) is not { } rune) return;
        RuneIcon.Sprite = IconHelper.GetIcon(ResourceType.Rune, shownRuneId);
        (RuneName.Content, RuneName.Color, RuneDescription.Content) = (rune.Name, ItemHelper.GetRarityColor(rune.Rarity), rune.Description);
        RuneBonus.Content = string.Join(", ", GameAssetPaths.RuneBonuses.Get()![shownRuneId]!.GetModifierStats().Select(StatFormatter.FormatBonusWithStat));
    }

    public override void Execute()
    {
        if (IsInserting)
        {
            ForgeRequests.InsertRune(Piece.UId, _runeId, ThenCelebrate(KeepRuneIfAvailable));
            return;
        }
        // Copies the piece id and the marks, because the answer to the prompt comes later and the
        // set may have changed by then.
        var (pieceUId, sockets) = (Piece.UId, _socketsToClear.ToList());
        PopupManager.Instance.OpenNotification(
            UtilityGame.Format("are_you_sure_to_remove_rune".Localize(), CurrencyTexts.FormatAmount(PlannedChange.Costs)),
            () => ForgeRequests.RemoveRunes(pieceUId, sockets, ThenCelebrate(ResetSelection)), isYesNo: true);
    }

    protected override void OnCreated()
    {
        foreach (var (i, socket) in Sockets.Index())
            socket.Pressed = () =>
            {
                if (!Runes.IsRune(Piece.Sockets[i])) return;
                _runeId = NoId;
                // Toggles the mark. Taking away the last one returns the view to inserting, with
                // no rune selected.
                if (!_socketsToClear.Remove(i)) _socketsToClear.Add(i);
                Forge.Refresh();
            };
    }

    /// <summary>Keeps the rune selected while the player has more of it.</summary>
    private void KeepRuneIfAvailable()
    {
        if (Account.Bag.GetCount(ResourceType.Rune, _runeId) == 0) ResetSelection();
    }
}
