using System.Numerics;

namespace Eightfold;

/// <summary>Popup in which the player selects some of several rewards.</summary>
public abstract class RewardChoice : AnimatedPanel
{
    private CellList<ModuleItemSelectReward> _cells = null!;
    private int _requiredCount;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    /// <summary>Number of selected rewards.</summary>
    [FromTemplate] private Text SelectNumber { get; set; } = null!;
    [FromTemplate] private ScrollView Scroll { get; set; } = null!;
    [FromTemplate] private Template RewardSample { get; set; } = null!;
    [FromTemplate] private Transform RewardParent { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    /// <summary>Indices of the selected rewards.</summary>
    private List<int> SelectedIndices => [.. Enumerable.Range(0, _cells.Cells.Count).Where(index => _cells.Cells[index].IsSelected)];

    /// <summary>Called by the claim button.</summary>
    public void Claim()
    {
        ClaimButton.Interactable = false;
        RequestRewards(SelectedIndices, refused: UpdateSelection);
    }

    /// <param name="requiredCount">Number of rewards that have to be selected.</param>
    protected void Show(string title, IReadOnlyList<Resource> rewards, int requiredCount)
    {
        _requiredCount = requiredCount;
        Title.Content = title;
        Description.Content = UtilityGame.Format(TextKeys.CHOOSE_REWARDS_FORMAT.Localize(), requiredCount);
        _cells.Show(rewards, (cell, reward) => cell.InitData(reward));
        Scroll.ScrollTo(Vector2.Zero);
        UpdateSelection();
    }

    /// <summary>Called when the selection has changed.</summary>
    /// <param name="firstSelected">First selected reward; null if none is selected.</param>
    protected virtual void OnSelectionChanged(Resource? firstSelected) { }

    /// <summary>Requests the selected rewards.</summary>
    protected abstract void RequestRewards(List<int> indices, Action refused);

    protected override void OnCreated() =>
        _cells = new CellList<ModuleItemSelectReward>(RewardSample, RewardParent, onCreated: cell => cell.Changed = OnCellToggled);

    /// <summary>Undoes the latest selection if it exceeds the limit.</summary>
    private void OnCellToggled(ModuleItemSelectReward changed)
    {
        if (SelectedIndices.Count > _requiredCount) changed.SetSelected(false);
        UpdateSelection();
    }

    private void UpdateSelection()
    {
        var selected = SelectedIndices;
        SelectNumber.Content = $"{selected.Count}/{_requiredCount}";
        SelectNumber.Color = selected.Count == _requiredCount ? TextColors.Good : Color.White;
        ClaimButton.Interactable = selected.Count == _requiredCount;
        OnSelectionChanged(selected is [var firstSelected, ..] ? _cells.Cells[firstSelected].Item : null);
    }
}
