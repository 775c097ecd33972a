using System.Numerics;

namespace Eightfold;

/// <summary>Popup in which the player selects some of several rewards.</summary>
public abstract class RewardChoice : AnimatorUGUIPanel
{
    private CellList<ModuleItemSelectReward> _allRewards = null!;
    private int _most;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Text SelectNumber { get; set; } = null!;
    [FromTemplate] private ScrollView Scroll { get; set; } = null!;
    [FromTemplate] private Template RewardSample { get; set; } = null!;
    [FromTemplate] private Transform RewardParent { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    /// <summary>Indices of the selected rewards.</summary>
    private List<int> Selected => [.. Enumerable.Range(0, _allRewards.Cells.Count).Where(place => _allRewards.Cells[place].IsSelected)];

    /// <summary>Called by the claim button.</summary>
    public void Claim()
    {
        ClaimButton.Interactable = false;
        Take(Selected, refused: ShowNumber);
    }

    /// <param name="most">Number of rewards that have to be selected.</param>
    protected void Show(string title, IReadOnlyList<Resource> rewards, int most)
    {
        _most = most;
        Title.Content = title;
        Description.Content = UtilityGame.Format(Keys.CHOOSE_SOME_IN_REWARDS.Localize(), most);
        _allRewards.Show(rewards, (cell, reward) => cell.InitData(reward));
        Scroll.ScrollTo(Vector2.Zero);
        ShowNumber();
    }

    /// <summary>Called when the selection has changed.</summary>
    /// <param name="first">First selected reward; null if none is selected.</param>
    protected virtual void OnChosen(Resource? first) { }

    /// <summary>Requests the selected rewards.</summary>
    protected abstract void Take(List<int> places, Action refused);

    protected override void OnCreated() =>
        _allRewards = new CellList<ModuleItemSelectReward>(RewardSample, RewardParent, made: cell => cell.Changed = ReloadSelected);

    /// <summary>Undoes the latest selection if it exceeds the limit.</summary>
    private void ReloadSelected(ModuleItemSelectReward changed)
    {
        if (Selected.Count > _most) changed.SetToggle(false);
        ShowNumber();
    }

    private void ShowNumber()
    {
        var selected = Selected;
        SelectNumber.Content = $"{selected.Count}/{_most}";
        SelectNumber.Color = selected.Count == _most ? Ink.Good : Color.White;
        ClaimButton.Interactable = selected.Count == _most;
        OnChosen(selected is [var first, ..] ? _allRewards.Cells[first].ItemData : null);
    }
}
