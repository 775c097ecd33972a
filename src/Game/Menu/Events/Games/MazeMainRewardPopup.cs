/*
 * Groups the main rewards of the running maze event by round and sends the player's pick on
 * confirmation. Show builds a MazeRoundRow for each round, which fills a cell for each reward. The
 * pick arrives through the MainRewardSelected signal rather than a direct call, and waits in
 * _selectedRewardId until Confirm reads it.
 */
namespace Eightfold;

/// <summary>Popup where the player selects the main reward of the maze of love. Each round offers its own.</summary>
public sealed class MazeMainRewardPopup : AnimatedPanel
{
    /// <summary>
    /// Marks that nothing is selected; Confirm then closes the popup without sending a choice.
    /// </summary>
    private const int NoReward = -1;

    private CellList<MazeRoundRow> _rounds = null!;
    private int _selectedRewardId = NoReward;

    [FromTemplate] private Template RoundTemplate { get; set; } = null!;
    [FromTemplate] private Transform Rounds { get; set; } = null!;

    public void Show()
    {
        if (LiveEvents.MazeOfLove.ActiveContext is not { } context) return;
        CloseAt(context.Run.EndTime);
        // Without this reset, Confirm would send the pick from an earlier opening although the
        // player has chosen nothing this time.
        _selectedRewardId = NoReward;
        _rounds.Show([.. PlayerEventValentineMazeOfLove.AllMainRewards(context).GroupBy(mainReward => PlayerEventValentineMazeOfLove.RoundOf(mainReward.Id))],
            (row, round) => row.Show(round.Key, [.. round]));
    }

    /// <summary>Confirms the choice, if there is one, and closes the popup. Called by the template.</summary>
    public void Confirm()
    {
        if (_selectedRewardId != NoReward) EventMinigames.SelectMainReward(_selectedRewardId);
        Close();
    }

    protected override void OnCreated()
    {
        _rounds = new CellList<MazeRoundRow>(RoundTemplate, Rounds);
        LiveEventSignals.MainRewardSelected.Listen(this, rewardId => _selectedRewardId = rewardId);
    }
}

/// <summary>Main rewards that one round offers.</summary>
public sealed class MazeRoundRow : SceneComponent
{
    private CellList<MazeMainRewardCell> _rewardCells = null!;

    [FromTemplate] private Text RoundTxt { get; set; } = null!;
    [FromTemplate] private Template MainRewardTemplate { get; set; } = null!;
    [FromTemplate] private Transform MainRewards { get; set; } = null!;

    public void Show(int round, IReadOnlyList<RewardStep> mainRewards)
    {
        RoundTxt.Content = $"{"event_valentine_maze_round".Localize()} {round}";
        // A step is represented by its first reward only, while its id is what identifies the
        // choice.
        _rewardCells.Show(mainRewards, (cell, mainReward) => cell.Show(mainReward.Id, mainReward.Rewards[0], round));
    }

    protected override void OnCreated() => _rewardCells = new CellList<MazeMainRewardCell>(MainRewardTemplate, MainRewards);
}
