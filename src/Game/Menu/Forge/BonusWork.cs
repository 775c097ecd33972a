/*
 * Derives what the view shows from the account and from _kind, the selected kind of reroll. Drawn
 * is the undecided roll of that kind for this piece, and Held is what the piece has now. While
 * Drawn is null, Do requests a roll through Draw; otherwise it asks for confirmation and then
 * takes the roll through Choose. The two other buttons roll again or keep the current bonuses.
 * OnCreated has to run before Begin and Show, because it collects the tabs and creates the lists
 * that they use.
 */
namespace Eightfold;

/// <summary>Forge view that rerolls bonuses of a piece: the random bonuses, only their values, or the awakening bonus.</summary>
public sealed class BonusWork : ForgeWork
{
    /// <summary>
    /// Indexed by the numeric value of RollKind, so the order of the toggles in the template has to
    /// match the enum.
    /// </summary>
    private readonly List<Toggle> _tabs = [];
    private CellList<ForgeBonus> _now = null!;
    private CellList<ForgeBonus> _new = null!;
    /// <summary>
    /// Also the key into PendingRerolls, and it decides which table Describe looks bonuses up in.
    /// </summary>
    private RollKind _kind;

    [FromTemplate] private Text NameText { get; set; } = null!;

    /// <summary>Current bonuses.</summary>
    [FromTemplate] private SceneObject Now { get; set; } = null!;

    /// <summary>Rerolled bonuses.</summary>
    [FromTemplate] private SceneObject New { get; set; } = null!;

    /// <summary>Tabs for the kinds of rerolls.</summary>
    [FromTemplate] private ToggleGroup Kinds { get; set; } = null!;

    /// <summary>Explains what the selected kind of reroll does.</summary>
    [FromTemplate] private Text About { get; set; } = null!;

    /// <summary>Shown while a reroll waits for the player's decision.</summary>
    [FromTemplate] private SceneObject Choice { get; set; } = null!;
    [FromTemplate] private Button AgainButton { get; set; } = null!;
    [FromTemplate] private Text AgainPrice { get; set; } = null!;
    [FromTemplate] private Image AgainIcon { get; set; } = null!;

    /// <summary>Rejects the reroll and keeps the current bonuses.</summary>
    [FromTemplate] private Button KeepButton { get; set; } = null!;

    [FromTemplate] private Template BonusTemplate { get; set; } = null!;

    public override string Title => "";

    public override string Hint => Rerolling.CanReroll(Piece, _kind, Rules) ? "enhance_need_level_20".Localize() : "";

    /// <summary>
    /// Follows the same condition as Do, so the label names the action that a click performs.
    /// </summary>
    public override string Verb => (Drawn is null ? "draw_anew" : "take_new").Localize();

    /// <summary>
    /// Accepting or rejecting a finished roll costs nothing here, so the change is empty once a
    /// roll is waiting. Before that, the reroll is computed with a generator that yields no
    /// bonuses, as only the server's roll supplies real ones.
    /// </summary>
    public override AccountChange Deal => Drawn is null ? Rerolling.Reroll(Account, Piece.UId, _kind, Rules, _ => []) : new AccountChange([], () => { });

    /// <summary>
    /// Rerolling only the values leaves the bonuses themselves as they are, so that kind lists no
    /// chances.
    /// </summary>
    public override IEnumerable<(string Name, float Chance)> Odds => _kind switch
    {
        RollKind.Options => Rules.Get(Loaders.OptionRates)
            .Chances(Piece.ItemInfo!.Slot, Piece.Rarity)
            .Select(option => (Describe(Loaders.SubOpts.Get()!.Find(option.Id, Piece.Rarity)!), option.Chance)),
        RollKind.Awakening => Powers(Piece.Rarity, Piece.AwakenStar, Piece.AwakenPreUpLevel),
        _ => [],
    };

    public override string AboutOdds => _kind == RollKind.Options ? "chances_of_first_bonus".Localize() : "";

    /// <summary>Rerolled bonuses that the player has neither accepted nor rejected yet. They are kept across sessions.</summary>
    private List<PlayerItemOpt>? Drawn => Account.Bag.PendingRerolls.GetValueOrDefault(_kind) is { } drawn && drawn.ItemUId == Piece.UId ? drawn.Options : null;

    /// <summary>
    /// The awakening bonus is wrapped in a list so that all kinds share the same rows. That kind
    /// requires the piece to have an awakening bonus.
    /// </summary>
    private List<PlayerItemOpt> Held => _kind == RollKind.Awakening ? [Piece.AwakenOpt!] : Piece.ListOpt;

    public override void Begin()
    {
        // A roll that still waits for this piece takes precedence over the previous tab, so that
        // the player returns to the open decision. If several kinds wait, the last one enumerated
        // wins.
        foreach (var (kind, drawn) in Account.Bag.PendingRerolls)
            if (drawn.ItemUId == Piece.UId) _kind = kind;
        // Falls back to a kind that the piece allows, trying the random bonuses before the
        // awakening bonus.
        if (!Rerolling.CanReroll(Piece, _kind, Rules)) _kind = Rerolling.CanReroll(Piece, RollKind.Options, Rules) ? RollKind.Options : RollKind.Awakening;
        // _kind is already set at this point, so the handler from OnCreated sees no difference and
        // skips its refresh.
        _tabs[(int)_kind].On = true;
    }

    public override void Show()
    {
        NameText.Content = Piece.ItemInfo!.Name.ToUpper();
        NameText.Color = ItemHelper.GetRarityColor(Piece.Rarity);
        var drawn = Drawn;
        // While a roll waits for a decision, the other tabs are locked and only the selected one
        // stays usable.
        foreach (var (i, tab) in _tabs.Index())
            (tab.Object.ActiveSelf, tab.Interactable) = (Rerolling.CanReroll(Piece, (RollKind)i, Rules), i == (int)_kind || drawn is null);
        var now = Held;
        _now.Show(now, (row, option) => row.Show(option, Piece, _kind, null));
        // A reroll of values keeps the order of the bonuses, so the row at index 1 is compared
        // with the current bonus at index 1. For the other kinds there is no counterpart, hence
        // null.
        _new.Show(drawn ?? [], (row, option) => row.Show(option, Piece, _kind, _kind == RollKind.Values ? now[drawn!.IndexOf(option)] : null));
        About.Content = drawn is null ? $"draw_{_kind}".ToLowerInvariant().Localize() : "";
        Choice.ActiveSelf = drawn is not null;
        // Only the first cost is displayed. With an empty list, the price, icon and button are not
        // touched.
        if (Rerolling.CostsOf(Piece, _kind, Rules) is not [var cost, ..]) return;
        var held = Account.Info.GetMoney(cost.MoneyType);
        AgainIcon.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType);
        AgainPrice.Content = $"<color={(held >= cost.Value ? Ink.Good : Ink.Bad)}>{UtilityGame.ConvertKMT(held)}</color>/{cost.Value}";
        AgainButton.Interactable = held >= cost.Value;
    }

    public override void Do()
    {
        // The confirmation lists the bonuses that the piece has now, not the drawn ones.
        if (Drawn is null) Draw();
        else PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format("are_you_sure_to_choose".Localize(), string.Join('\n', Held.Select(Describe))), () => Choose(isTaken: true), isYesNo: true);
    }

    protected override void OnCreated()
    {
        (_now, _new) = (new CellList<ForgeBonus>(BonusTemplate, Now.Transform), new CellList<ForgeBonus>(BonusTemplate, New.Transform));
        // Show deactivates tabs of impossible kinds. Skipping inactive ones here would shift the
        // indexes away from RollKind.
        Kinds.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, tab) in _tabs.Index())
            tab.Changed.Add(isOn =>
            {
                // Switching tabs raises the event for the toggle that goes off as well; only the
                // one that goes on may change the kind.
                if (!isOn || _kind == (RollKind)i) return;
                _kind = (RollKind)i;
                Forge.Refresh();
            });
        AgainButton.Clicked.Add(_ => Draw());
        KeepButton.Clicked.Add(_ => Choose(isTaken: false));
    }

    /// <summary>Lists the stats of a bonus with their minimum and maximum values.</summary>
    private static string Describe(OptRange range) =>
        string.Join(", ", range.GetModifierStats(range.MinRoll).Zip(range.GetModifierStats(range.MaxRoll), static (least, most) =>
            $"{OptHelper.GetNameStat((StatType)least.StatId)}  {OptHelper.GetValueBonus(least)} – {OptHelper.GetValueBonus(most)}"));

    private string Describe(PlayerItemOpt held) => string.Join(", ", (_kind == RollKind.Awakening
        ? GameLoaders.AwakenOpts.Get()![held.Id]!.GetModifier(held).ListStat
        : Loaders.SubOpts.Get()!.Find(held.Id, Piece.Rarity)!.GetModifierStats(held)).Select(OptHelper.GetLineContentStatBonus));

    private void Draw()
    {
        // Copied because the question and the server's answer come later, when another piece or
        // tab may be selected.
        var (uid, kind) = (Piece.UId, _kind);
        // Only one roll per kind can wait. If it belongs to another piece that still exists, the
        // player is asked first, since a new roll takes its place.
        if (Account.Bag.PendingRerolls.GetValueOrDefault(kind) is { } drawn && drawn.ItemUId != uid && Account.FindPiece(drawn.ItemUId) is { } other)
            Parting.Ask([other], "other_draw_waits", Roll);
        else Roll();

        void Roll() => ForgeRequests.Roll(uid, kind, Celebrate(() => _tabs[(int)kind].On = true));
    }

    private void Choose(bool isTaken) => ForgeRequests.Choose(_kind, isTaken, isTaken ? WhileHere(Forge.Celebrate) : () => { });
}
