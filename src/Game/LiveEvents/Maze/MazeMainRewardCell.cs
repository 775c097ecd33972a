namespace Eightfold;

/// <summary>Main reward of the maze of love, which the player can select. Each can be won once.</summary>
public sealed class MazeMainRewardCell : ModuleItemReward
{
    /// <summary>Id of the reward.</summary>
    public int CellId { get; private set; }

    /// <summary>Visible while the reward isn't available in the current round of the maze.</summary>
    [FromTemplate] private SceneObject CanNotClaimObj { get; set; } = null!;

    [FromTemplate] private Text Stocktext { get; set; } = null!;

    private static PlayerEventValentineMazeOfLove? Maze => LiveEvents.MazeOfLove.TypedProgress;

    private bool IsClaimed => Maze?.IsMainRewardClaimed(CellId) == true;

    /// <param name="round">Round of the maze in which the reward is available, starting at 1.</param>
    public void Show(int id, Resource resource, int round)
    {
        CellId = id;
        InitData(IsClaimed ? resource : DataAccountPlayer.Account.ReplaceDuplicateCostume(resource), "×{0}", isClaimed: false);
        UpdateStock(IsClaimed || Maze?.GetSelectedMainRewardId() == id);
        CanNotClaimObj.ActiveSelf = !Claimed.ActiveSelf && (Maze?.GetCompletedRounds() ?? 0) + 1 != round;
    }

    protected override void OnCreated()
    {
        SetOnClick(cell =>
        {
            if (CanNotClaimObj.ActiveSelf || IsClaimed) RewardDetails.ShowDetailOfCell(cell);
            else LiveEventSignals.MainRewardSelected.Post(CellId);
        });
        LiveEventSignals.MainRewardSelected.Listen(this, selected =>
        {
            if (selected == CellId) UpdateStock(true);
            else if (!IsClaimed) UpdateStock(false);
        });
    }

    private void UpdateStock(bool isTaken)
    {
        Claimed.ActiveSelf = isTaken;
        Stocktext.Content = isTaken ? "0/1" : "1/1";
        Stocktext.Color = isTaken ? TextColors.Bad : TextColors.Good;
    }
}
