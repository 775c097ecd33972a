/*
 * Switches between setting runes in and taking them out, depending on whether the set of marked
 * sockets is empty. Choose picks a rune and clears the marks, while a press on a filled socket
 * clears the rune and toggles a mark, so at most one kind of choice exists at a time. Show draws
 * the piece, its sockets and the details of one rune, and Do sends the request that fits the mode,
 * asking first when runes are taken out.
 */
namespace Eightfold;

/// <summary>Forge view that inserts runes into the sockets of a piece, and removes them.</summary>
public sealed class RuneWork : ForgeWork
{
    private const int None = -1;

    /// <summary>Indices of the sockets whose runes are selected for removal.</summary>
    private readonly SortedSet<int> _sockets = [];

    private int _rune = None;

    /// <summary>Unique id of the piece that was shown last.</summary>
    private int _seen = None;

    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private ForgeSocket[] Sockets { get; set; } = [];

    /// <summary>Hint that a press on a rune removes it.</summary>
    [FromTemplate] private SceneObject How { get; set; } = null!;

    [FromTemplate] private SceneObject Info { get; set; } = null!;
    [FromTemplate] private Image RuneIcon { get; set; } = null!;
    [FromTemplate] private Text RuneName { get; set; } = null!;
    [FromTemplate] private Text RunePower { get; set; } = null!;
    [FromTemplate] private Text RuneText { get; set; } = null!;

    public override string Title => "bag_runes".Localize();

    public override string Hint => (Piece.ListSocket.TrueForAll(Runes.IsRune) ? "item_not_have_empty_rune_slot" : "must_choose_rune").Localize();

    public override string Verb => (IsSetting ? "set_in" : "take_out").Localize();

    public override AccountChange Deal => IsSetting ? Runes.Insert(Account, Piece.UId, _rune, Rules) : Runes.TakeOut(Account, Piece.UId, _sockets, Rules);

    public override IEnumerable<ICellViewInventoryData> Things => HeldRunes.OrderByDescending(rune => rune.Id);

    private bool IsSetting => _sockets.Count == 0;

    public override void Begin()
    {
        _rune = None;
        _sockets.Clear();
    }

    public override bool IsChosen(ICellViewInventoryData thing) => thing.GetId() == _rune;

    public override void Choose(ICellViewInventoryData thing)
    {
        _rune = thing.GetId();
        _sockets.Clear();
    }

    public override void Show()
    {
        NameText.Content = $"{Piece.ItemInfo!.Name.ToUpper()} +{Piece.Level}";
        NameText.Color = ItemHelper.GetRarityColor(Piece.Rarity);
        // Finds the first free socket, the one that gets marked while setting. On a full piece the
        // result is -1, which matches no index.
        var free = Piece.ListSocket.FindIndex(socket => !Runes.IsRune(socket));
        for (var i = 0; i < Sockets.Length; i++)
        {
            Sockets[i].Object.ActiveSelf = i < Piece.ListSocket.Count;
            if (i >= Piece.ListSocket.Count) continue;
            // The modulo links the last visible socket back to the first, so with 4 sockets index
            // 3 gets index 0.
            Sockets[i].Next = Sockets[(i + 1) % Piece.ListSocket.Count];
            // The comparison with the piece drawn last tells the socket whether a different rune
            // is a change to this piece or merely belongs to another one.
            Sockets[i].Show(Piece.ListSocket[i], isMarked: IsSetting ? i == free : _sockets.Contains(i), "socket_free".Localize(), isSame: _seen == Piece.UId);
        }
        _seen = Piece.UId;
        How.ActiveSelf = Piece.ListSocket.Exists(Runes.IsRune);
        // While taking out, the details follow the marked socket with the highest index, so marks
        // on 1 and 3 describe the rune in socket 3.
        var shown = IsSetting ? _rune : Piece.ListSocket[_sockets.Max];
        Info.ActiveSelf = ItemRecords.Find(TypeResources.Rune, shown) is not null;
        if (ItemRecords.Find(TypeResources.Rune, shown) is not { } rune) return;
        RuneIcon.Sprite = IconHelper.GetSpriteResource(TypeResources.Rune, shown);
        (RuneName.Content, RuneName.Color, RuneText.Content) = (rune.Name, ItemHelper.GetRarityColor(rune.Rarity), rune.Description);
        RunePower.Content = string.Join(", ", GameLoaders.RuneOpts.Get()![shown]!.GetModifierStats().Select(OptHelper.GetLineContentStatBonus));
    }

    public override void Do()
    {
        if (IsSetting)
        {
            // GoOn is passed as a callback and reads the bag when it runs, not when the request is
            // sent.
            ForgeRequests.SetRune(Piece.UId, _rune, Celebrate(GoOn));
            return;
        }
        // The callback below runs only after the player agrees, so it uses copies instead of the
        // live piece and set.
        var (piece, sockets) = (Piece.UId, _sockets.ToList());
        PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format("are_you_sure_to_remove_rune".Localize(), CurrencyTexts.Count(Deal.Costs)),
            () => ForgeRequests.TakeOutRunes(piece, sockets, Celebrate(Begin)), isYesNo: true);
    }

    protected override void OnCreated()
    {
        foreach (var (i, socket) in Sockets.Index())
            socket.Pressed = () =>
            {
                // An empty socket has nothing to take out, so the press leaves the choices as they
                // are.
                if (!Runes.IsRune(Piece.ListSocket[i])) return;
                _rune = None;
                if (!_sockets.Remove(i)) _sockets.Add(i);
                Forge.Refresh();
            };
    }

    /// <summary>Keeps the rune selected while the player has more of it.</summary>
    private void GoOn()
    {
        // A rune that has run out can't be set again, so the choice is cleared. Otherwise it
        // stays, and the same rune can go into the next socket.
        if (Account.Bag.GetCount(TypeResources.Rune, _rune) == 0) Begin();
    }
}
