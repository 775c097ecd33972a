/*
 * Rerolls bonuses in two phases: a paid reroll creates a pending result, and the player then
 * accepts it, rejects it or pays to reroll again. PendingReroll decides which phase the view is
 * in, and with it the main button, the planned change and the visible controls. It reads the bag,
 * which holds one pending result per kind, and ignores a result that belongs to another piece.
 * _kind selects the bonuses concerned. ResetSelection sets it first, then the tabs change it and
 * refresh the forge.
 */
namespace Eightfold;

/// <summary>Forge view that rerolls bonuses of a piece: the random bonuses, only their values, or the awakening bonus.</summary>
public sealed class BonusRerollView : ForgeModeView
{
    /// <summary>
    /// The position of a tab is cast to RerollKind and back, so the order of the tabs in the scene
    /// must match the numeric values of the enum.
    /// </summary>
    private readonly List<Toggle> _tabs = [];
    private CellList<BonusRow> _currentRows = null!;
    private CellList<BonusRow> _newRows = null!;
    private RerollKind _kind;

    [FromTemplate] private Text NameText { get; set; } = null!;

    /// <summary>Current bonuses.</summary>
    [FromTemplate] private SceneObject CurrentBonusList { get; set; } = null!;

    /// <summary>Rerolled bonuses.</summary>
    [FromTemplate] private SceneObject NewBonusList { get; set; } = null!;

    /// <summary>Tabs for the kinds of rerolls.</summary>
    [FromTemplate] private ToggleGroup KindTabs { get; set; } = null!;

    /// <summary>Explains what the selected kind of reroll does.</summary>
    [FromTemplate] private Text KindDescription { get; set; } = null!;

    /// <summary>Shown while a reroll waits for the player's decision.</summary>
    [FromTemplate] private SceneObject DecisionControls { get; set; } = null!;
    [FromTemplate] private Button RerollAgainButton { get; set; } = null!;
    [FromTemplate] private Text RerollAgainPrice { get; set; } = null!;
    [FromTemplate] private Image RerollAgainIcon { get; set; } = null!;

    /// <summary>Rejects the reroll and keeps the current bonuses.</summary>
    [FromTemplate] private Button RejectButton { get; set; } = null!;

    [FromTemplate] private Template BonusTemplate { get; set; } = null!;

    public override string Title => "";

    public override string Hint => Rerolling.CanReroll(Piece, _kind, Rules) ? "enhance_need_level_20".Localize() : "";

    public override string ActionLabel => (PendingReroll is null ? "draw_anew" : "take_new").Localize();

    /// <summary>
    /// Only the reroll has a planned change. Accepting a pending result plans none, as the main
    /// button then just takes it. The roll function returns no bonuses, so this result is good for
    /// the cost but not for the outcome.
    /// </summary>
    public override AccountChange PlannedChange =>
        PendingReroll is null ? Rerolling.Reroll(Account, Piece.UId, _kind, Rules, _ => []) : new AccountChange([], () => { });

    public override IEnumerable<(string Name, float Chance)> ResultChances => _kind switch
    {
        RerollKind.Options => Rules.Get(AssetPaths.BonusRates)
            .GetChances(Piece.ItemInfo!.Slot, Piece.Rarity)
            .Select(bonus => (Describe(AssetPaths.BonusRanges.Get()!.Find(bonus.Id, Piece.Rarity)!), bonus.Chance)),
        RerollKind.Awakening => GetAwakenBonusChances(Piece.Rarity, Piece.AwakeningStars, Piece.AwakeningSteps),
        _ => [],
    };

    public override string ChancesNote => _kind == RerollKind.Options ? "chances_of_first_bonus".Localize() : "";

    /// <summary>Rerolled bonuses that the player has neither accepted nor rejected yet. They are kept across sessions.</summary>
    private List<RolledBonus>? PendingReroll =>
        Account.Bag.PendingRerolls.GetValueOrDefault(_kind) is { } pending && pending.ItemUId == Piece.UId ? pending.Bonuses : null;

    /// <summary>
    /// The awakening kind requires a piece that has an awakening bonus. It is wrapped in a list so
    /// that Show and Execute can treat all kinds alike.
    /// </summary>
    private List<RolledBonus> CurrentBonuses => _kind == RerollKind.Awakening ? [Piece.AwakeningBonus!] : Piece.Bonuses;

    public override void ResetSelection()
    {
        // A pending result for this piece takes precedence, so that the player returns to the open
        // decision. If several kinds have one, the last in the collection wins. A kind that the
        // piece can't reroll falls back to the random bonuses, then to the awakening bonus.
        _kind = RerollKind.Options;
        foreach (var (kind, pending) in Account.Bag.PendingRerolls)
            if (pending.ItemUId == Piece.UId) _kind = kind;
        if (!Rerolling.CanReroll(Piece, _kind, Rules)) _kind = Rerolling.CanReroll(Piece, RerollKind.Options, Rules) ? RerollKind.Options
            : RerollKind.Awakening;
        // _kind must be set before the tab, because the tab's handler ignores a change to the kind
        // that is already selected and so causes no additional refresh.
        _tabs[(int)_kind].On = true;
    }

    public override void Show()
    {
        NameText.Content = Piece.ItemInfo!.Name.ToUpper();
        NameText.Color = ItemHelper.GetRarityColor(Piece.Rarity);
        var pending = PendingReroll;
        // Tabs of kinds that the piece can't reroll are hidden. While a result of the selected
        // kind is pending, the other tabs are locked until the player decides.
        foreach (var (i, tab) in _tabs.Index())
            (tab.Object.ActiveSelf, tab.Interactable) = (Rerolling.CanReroll(Piece, (RerollKind)i, Rules), i == (int)_kind || pending is null);
        var currentBonuses = CurrentBonuses;
        _currentRows.Show(currentBonuses, (row, bonus) => row.Show(bonus, Piece, _kind, null));
        // A reroll of values keeps the bonuses in place, so each new one is compared with the
        // current one at the same index. This relies on both lists having the same order. The
        // other kinds get no comparison.
        _newRows.Show(pending ?? [],
            (row, bonus) => row.Show(bonus, Piece, _kind, _kind == RerollKind.Values ? currentBonuses[pending!.IndexOf(bonus)] : null));
        KindDescription.Content = pending is null ? $"draw_{_kind}".ToLowerInvariant().Localize() : "";
        DecisionControls.ActiveSelf = pending is not null;
        // Only the first cost is shown. If there is none, the price and button keep their previous
        // state.
        if (Rerolling.CostsOf(Piece, _kind, Rules) is not [var cost, ..]) return;
        var ownedAmount = Account.Info.GetMoney(cost.MoneyType);
        RerollAgainIcon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType);
        // Shows the owned amount against the price. With a price of 500, owning 1200 is colored as
        // good, while owning 300 is colored as bad and disables the button below.
        RerollAgainPrice.Content = $"<color={(ownedAmount >= cost.Value ? TextColors.Good
            : TextColors.Bad)}>{UtilityGame.AbbreviateWithDecimals(ownedAmount)}</color>/{cost.Value}";
        RerollAgainButton.Interactable = ownedAmount >= cost.Value;
    }

    public override void Execute()
    {
        // The main button rerolls or accepts, depending on the phase. Before accepting, the prompt
        // lists the current bonuses, which the new ones replace.
        if (PendingReroll is null) Reroll();
        else PopupManager.Instance.OpenNotification(
            UtilityGame.Format("are_you_sure_to_choose".Localize(), string.Join('\n', CurrentBonuses.Select(Describe))), () =>
                AcceptOrReject(isAccepted: true), isYesNo: true);
    }

    protected override void OnCreated()
    {
        _currentRows = new CellList<BonusRow>(BonusTemplate, CurrentBonusList.Transform);
        _newRows = new CellList<BonusRow>(BonusTemplate, NewBonusList.Transform);
        // Inactive tabs are included because Show hides some of them. Leaving one out would shift
        // the index of those after it, and they would select the wrong kind.
        KindTabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, tab) in _tabs.Index())
            tab.Changed.Add(isOn =>
            {
                // Switching tabs also reports the one that is turned off, which is ignored here.
                if (!isOn || _kind == (RerollKind)i) return;
                _kind = (RerollKind)i;
                Forge.Refresh();
            });
        // Works while a result is pending, and requests another reroll without asking about that
        // result.
        RerollAgainButton.Clicked.Add(_ => Reroll());
        RejectButton.Clicked.Add(_ => AcceptOrReject(isAccepted: false));
    }

    /// <summary>Lists the stats of a bonus with their minimum and maximum values.</summary>
    private static string Describe(BonusRange range) =>
        string.Join(", ", range.GetModifierStats(range.MinRoll).Zip(range.GetModifierStats(range.MaxRoll), static (min, max) =>
            $"{StatFormatter.GetStatName((StatType)min.StatId)}  {StatFormatter.FormatBonus(min)} – {StatFormatter.FormatBonus(max)}"));

    /// <summary>
    /// Awakening bonuses have their own table, looked up by id alone. The other bonuses are found
    /// by id and the rarity of the piece.
    /// </summary>
    private string Describe(RolledBonus current) => string.Join(", ", (_kind == RerollKind.Awakening
        ? GameAssetPaths.AwakenBonuses.Get()![current.Id]!.GetModifier(current).Stats
        : AssetPaths.BonusRanges.Get()!.Find(current.Id, Piece.Rarity)!.GetModifierStats(current)).Select(StatFormatter.FormatBonusWithStat));

    private void Reroll()
    {
        // Captured now, because Roll may run only after the prompt is answered, and should still
        // apply to the piece and kind for which it was asked.
        var (uid, kind) = (Piece.UId, _kind);
        // As a kind has only one pending result in the bag, a reroll for this piece would displace
        // that of another. The player is asked only if that other piece still exists.
        if (Account.Bag.PendingRerolls.GetValueOrDefault(kind) is { } pending && pending.ItemUId != uid && Account.FindGear(pending.ItemUId) is { } other)
            SpendingPrompt.Confirm([other], "other_draw_waits", Roll);
        else Roll();

        void Roll() => ForgeRequests.Reroll(uid, kind, ThenCelebrate(() => _tabs[(int)kind].On = true));
    }

    /// <summary>
    /// Accepting celebrates if the view is still open when the answer arrives. Rejecting passes an
    /// action that does nothing.
    /// </summary>
    private void AcceptOrReject(bool isAccepted) => ForgeRequests.AcceptOrReject(_kind, isAccepted, isAccepted ? IfStillOpen(Forge.Celebrate) : () => { });
}
