namespace Eightfold;

/// <summary>Popup where the player selects the main reward of the maze of love. Each round offers its own.</summary>
public sealed class ModuleUIPopupSelectBigReward : AnimatedPanel
{
    private const int NoWish = -1;

    private CellList<MazeRoundRow> _rounds = null!;
    private int _selectedWish = NoWish;

    [FromTemplate] private Template RoundTemplate { get; set; } = null!;
    [FromTemplate] private Transform Rounds { get; set; } = null!;

    public void Show()
    {
        if (LiveEvents.MazeOfLove.ActiveContext is not { } now) return;
        CloseAt(now.Run.EndTime);
        _selectedWish = NoWish;
        _rounds.Show([.. PlayerEventValentineMazeOfLove.AllWishes(now).GroupBy(wish => PlayerEventValentineMazeOfLove.RoundOf(wish.Id))],
            (row, round) => row.Show(round.Key, [.. round]));
    }

    /// <summary>Confirms the choice, if there is one, and closes the popup. Called by the template.</summary>
    public void Confirm()
    {
        if (_selectedWish != NoWish) EventMinigames.SelectBigReward(_selectedWish);
        Close();
    }

    protected override void OnCreated()
    {
        _rounds = new CellList<MazeRoundRow>(RoundTemplate, Rounds);
        LiveEventSignals.BigRewardSelected.Listen(this, wish => _selectedWish = wish);
    }
}

/// <summary>Main rewards that one round offers.</summary>
public sealed class MazeRoundRow : SceneComponent
{
    private CellList<ModuleItemBigRewardMazeLove> _wishes = null!;

    [FromTemplate] private Text RoundTxt { get; set; } = null!;
    [FromTemplate] private Template WishTemplate { get; set; } = null!;
    [FromTemplate] private Transform Wishes { get; set; } = null!;

    public void Show(int round, IReadOnlyList<RewardStep> wishes)
    {
        RoundTxt.Content = $"{"event_valentine_maze_round".Localize()} {round}";
        _wishes.Show(wishes, (cell, wish) => cell.Show(wish.Id, wish.Rewards[0], round));
    }

    protected override void OnCreated() => _wishes = new CellList<ModuleItemBigRewardMazeLove>(WishTemplate, Wishes);
}
