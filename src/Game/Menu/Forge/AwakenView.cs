/*
 * Takes a piece of gear one awakening step further, paid with currencies and, for some steps, with
 * copies of the same piece. What the view shows and allows derives from NextStep, which is
 * computed anew from the piece on each access and is null after the last star. ResetSelection
 * fills _selectedCopies, ToggleCopy changes it, and AwakenRequest turns it into the message that
 * both the planned change and the real request use. Execute sends that message, and OnAwakened
 * then selects copies for the following step and celebrates.
 */
namespace Eightfold;

/// <summary>
/// Forge view that awakens a piece of gear. Each star raises the maximum level. All but the first take two intermediate
/// steps.
/// </summary>
public sealed class AwakenView : ForgeModeView
{
    /// <summary>Number of copies for which the screen has space: four rows.</summary>
    private const int MaxShownCopies = 20;

    /// <summary>
    /// Copies to be used up, in order of selection. The order matters, because ToggleCopy replaces
    /// the last one.
    /// </summary>
    private readonly List<EquipmentPiece> _selectedCopies = [];
    private CellList<CostRow> _costs = null!;
    private CellList<InventoryCell> _copyCells = null!;
    private CellList<Image> _stars = null!;

    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private SceneObject Stars { get; set; } = null!;

    [FromTemplate] private Text MaxLevelText { get; set; } = null!;

    [FromTemplate] private Text BonusName { get; set; } = null!;
    [FromTemplate] private Text BonusValue { get; set; } = null!;

    /// <summary>
    /// Progress to the next star: two intermediate steps, then the star itself. All are lit before the first star, which
    /// takes no steps, and after the last one.
    /// </summary>
    [FromTemplate] private Image[] StepMarks { get; set; } = [];
    [FromTemplate] private Text StepText { get; set; } = null!;

    /// <summary>Currencies that the next step costs.</summary>
    [FromTemplate] private SceneObject Costs { get; set; } = null!;

    /// <summary>Copies of the piece that can be used up for the next star.</summary>
    [FromTemplate] private SceneObject Copies { get; set; } = null!;

    [FromTemplate] private Text CopiesText { get; set; } = null!;
    [FromTemplate] private Template CostTemplate { get; set; } = null!;
    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Template StarTemplate { get; set; } = null!;

    public override string Title => NextStep is not { } next
        ? "all_stars".Localize()
        : UtilityGame.Format((next.IsStar ? "for_star" : "for_step").Localize(), next.IsStar ? next.StarNumber : next.StepNumber);

    public override string Hint => NextStep is { CopyCount: > 0 } ? "choose_copy".Localize() : "";

    /// <summary>
    /// A star needs the piece to be at its current maximum level, while an intermediate step
    /// doesn't. Below that level, the button leads to enhancing, and Execute checks the same
    /// condition.
    /// </summary>
    public override string ActionLabel => (NeedsEnhancing ? "enhance_first" : "awaken").Localize();

    /// <summary>
    /// The planned change is empty while the button only leads to enhancing. Otherwise the
    /// awakening is worked out with a fixed bonus of id 0 and value 0 in place of a random roll, so
    /// the bonus in this result means nothing.
    /// </summary>
    public override AccountChange PlannedChange =>
        NeedsEnhancing ? new AccountChange([], () => { }) : Awakening.Awaken(Account, AwakenRequest, Rules, _ => RolledBonus.Create(0, 0));

    /// <summary>
    /// Chances are listed only while the piece has no awakening bonus, since a bonus that exists is
    /// improved and keeps its id in the display.
    /// </summary>
    public override IEnumerable<(string Name, float Chance)> ResultChances =>
        Piece.AwakeningBonus is null && NextStep is { } next ? GetAwakenBonusChances(Piece.Rarity, next.StarNumber, next.StepNumber) : [];

    private ItemAwakenMessage AwakenRequest => new() { ItemUId = Piece.UId, CopyItemUIds = _selectedCopies.ConvertAll(copy => copy.UId) };

    /// <summary>Whether the piece has to reach its maximum level before it can get the next star.</summary>
    private bool NeedsEnhancing => NextStep is { IsStar: true } && Piece.Level < Rules.MaxLevelWithCurrentStars(Piece);

    private NextAwakenStep? NextStep => Rules.Get(AssetPaths.AwakenData).GetNextStep(Piece, Piece.Rarity);

    /// <summary>The weakest unlocked copies of the piece in the bag.</summary>
    private List<EquipmentPiece> AvailableCopies =>
        [.. Account.Bag.Equipments.Where(other => other.Id == Piece.Id && other != Piece && !other.IsLocked).WorstFirst().Take(MaxShownCopies)];

    /// <summary>
    /// Preselects the weakest copies, as many as the next step needs. The selection is shorter if
    /// the bag has fewer, and empty if the step needs none or no step is left.
    /// </summary>
    public override void ResetSelection()
    {
        _selectedCopies.Clear();
        _selectedCopies.AddRange(AvailableCopies.Take(NextStep?.CopyCount ?? 0));
    }

    public override void Show()
    {
        var (data, next, rarity) = (Rules.Get(AssetPaths.AwakenData), NextStep, Piece.Rarity);
        NameText.Content = Piece.ItemInfo!.Name.ToUpper();
        NameText.Color = ItemHelper.GetRarityColor(rarity);
        ShowStars(data.GetMaxStarCount(rarity), next?.StarNumber ?? Piece.AwakeningStars);
        var maxLevel = Rules.MaxLevelWithCurrentStars(Piece);
        // Only a star raises the maximum. With a maximum of 40 and 10 levels per star, a star step
        // passes 40 and 50, an intermediate step 40 and 40.
        MaxLevelText.Content = FormatChange(maxLevel.ToString(),
            next is { IsStar: true } ? (maxLevel + data.GetLevelsPerStar(rarity)).ToString() : maxLevel.ToString());
        ShowBonus(data, next, rarity);
        // AwakeningSteps counts the steps taken since the last star: with 2 of them, the first two
        // marks are lit and the third stays dark.
        for (var i = 0; i < StepMarks.Length; i++)
            StepMarks[i].Color = i < (Piece.AwakeningStars == 0 || next is null ? StepMarks.Length : Piece.AwakeningSteps) ? Color.Hex("#FFC35A")
                : Color.Hex("#3A3440");
        // The number of steps left includes the star itself: step 1 gives 4 - 1 = 3, and step 2
        // gives 2. The star step has its own text for the last one.
        StepText.Content = next is null ? ""
            : NeedsEnhancing ? UtilityGame.Format("awaken_needs_level".Localize(), maxLevel)
            : next.IsStar ? "one_step_to_star".Localize()
            : UtilityGame.Format("steps_to_star".Localize(), 4 - next.StepNumber);
        _costs.Show(next?.Costs ?? [], (row, cost) => row.Show(cost));
        var availableCopies = next is { CopyCount: > 0 } ? AvailableCopies : [];
        Copies.ActiveSelf = CopiesText.Object.ActiveSelf = next is { CopyCount: > 0 };
        // The text for no copies is also set when the step needs none, but the line above has
        // hidden it in that case.
        CopiesText.Content = availableCopies.Count == 0 ? "no_copy".Localize()
            : UtilityGame.Format("copy_is_used".Localize(), _selectedCopies.Count, next?.CopyCount ?? 0);
        _copyCells.Show(availableCopies, (cell, copy) =>
        {
            cell.LoadItem(copy);
            cell.IsSelected = _selectedCopies.Contains(copy);
        });
    }

    public override void Execute()
    {
        if (NeedsEnhancing)
        {
            Forge.SwitchMode(ForgeMode.Enhance);
            return;
        }
        // Read before the request, because NextStep already describes the following step once the
        // piece has been awakened. A next step must exist here.
        var isStar = NextStep!.IsStar;
        // Only upgraded copies are passed to the prompt, as their upgrades would be lost with
        // them. The request itself is built when the action runs, from the selection at that time.
        SpendingPrompt.ConfirmIfValuable(_selectedCopies.Where(ItemHelper.IsUpgraded), "use_up_precious",
            () => ForgeRequests.Awaken(AwakenRequest, IfStillOpen(() => OnAwakened(isStar))));
    }

    protected override void OnCreated()
    {
        _stars = new CellList<Image>(StarTemplate, Stars.Transform);
        _costs = new CellList<CostRow>(CostTemplate, Costs.Transform);
        _copyCells = new CellList<InventoryCell>(CellTemplate, Copies.Transform, cell => cell.SetOnClick(pressed => ToggleCopy(pressed.EquipmentPiece!)));
    }

    private void OnAwakened(bool isStar)
    {
        ResetSelection();
        Forge.Celebrate(isStar);
        // The piece already has its new counts here, so the mark just gained is at the count minus
        // one: index 2 after the third star, index 0 after the first step.
        Emphasize(isStar ? _stars.Cells[Piece.AwakeningStars - 1] : StepMarks[Piece.AwakeningSteps - 1]);
    }

    /// <summary>Selects or deselects a copy. If enough copies are selected already, it replaces the last one.</summary>
    private void ToggleCopy(EquipmentPiece copy)
    {
        // Remove returns false if the copy wasn't selected, so the block below only runs for a new
        // selection. When two copies are needed and A and B are selected, pressing C leaves A and
        // C.
        if (!_selectedCopies.Remove(copy))
        {
            if (_selectedCopies.Count >= NextStep!.CopyCount) _selectedCopies.RemoveAt(_selectedCopies.Count - 1);
            _selectedCopies.Add(copy);
        }
        Forge.Refresh();
    }

    /// <summary>
    /// nextStar counts from 1, the index from 0. With 5 stars at most, 2 owned and 3 as the next,
    /// indices 0 and 1 are fully white, 2 is half faded and 3 and 4 are faint. Without a next step,
    /// nextStar equals the owned stars, so none is half faded.
    /// </summary>
    private void ShowStars(int maxStars, int nextStar)
    {
        for (var i = 0; i < maxStars; i++)
        {
            var star = _stars.ActivateCell(i);
            star.Color = i < Piece.AwakeningStars ? Color.White : Color.White.Fade(i < nextStar ? 0.6f : 0.15f);
            star.Sprite = IconHelper.GetAwakenStarSprite(isNormalStar: i < 4);
        }
        // Cells are reused between pieces, so those left from a piece with more possible stars
        // must be hidden.
        for (var i = maxStars; i < _stars.Cells.Count; i++) _stars.Cells[i].Object.ActiveSelf = false;
    }

    private void ShowBonus(AwakenData data, NextAwakenStep? next, RarityType rarity)
    {
        if (Piece.AwakeningBonus is not { } bonus || GameAssetPaths.AwakenBonuses.Get()![bonus.Id] is not { } record)
        {
            (BonusName.Content, BonusValue.Content) = ("new_awakening".Localize(), $"<color={TextColors.Good}>?</color>");
            return;
        }
        // Only the first stat of the bonus is compared. The improved value is that of the same
        // bonus id at the next star and step, and without a next step both sides are equal.
        var current = record.GetModifier(bonus).Stats[0];
        var improved = next is null ? current
            : record.GetModifier(RolledBonus.Create(bonus.Id, data.GetValue(bonus.Id, rarity, next.StarNumber, next.StepNumber))).Stats[0];
        (BonusName.Content, BonusValue.Content) =
            (StatFormatter.GetStatName((StatType)current.StatId), FormatChange(StatFormatter.FormatBonus(current), StatFormatter.FormatBonus(improved)));
    }
}
