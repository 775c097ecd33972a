namespace Eightfold;

/// <summary>One of the great rewards of the maze of love, for the player to wish for. There is one of each.</summary>
public sealed class ModuleItemBigRewardMazeLove : ModuleItemReward
{
    public int CellId { get; private set; }

    /// <summary>It belongs to another maze.</summary>
    [FromTemplate] private SceneObject CanNotClaimObj { get; set; } = null!;

    [FromTemplate] private Text Stocktext { get; set; } = null!;

    private static PlayerEventValentineMazeOfLove? Maze => LiveEvents.MazeOfLove.Player;

    private bool IsClaimed => Maze?.IsBigRewardIdClaimed(CellId) == true;

    /// <param name="round">The maze in which it can be had.</param>
    public void LoadData(int id, Resource resource, int round)
    {
        CellId = id;
        InitData(IsClaimed ? resource : DataAccountPlayer.Own.ReplaceOwned(resource), "×{0}", isClaimed: false);
        ShowTaken(IsClaimed || Maze?.GetWishCardSelected() == id);
        CanNotClaimObj.ActiveSelf = !Claimed.ActiveSelf && (Maze?.GetReachedRound() ?? 0) + 1 != round;
    }

    protected override void OnCreated()
    {
        SetOnClick(cell =>
        {
            if (CanNotClaimObj.ActiveSelf || IsClaimed) RewardDetails.OnClickReward(cell);
            else LiveEventSignals.SelectBigRewardMazeOfLove.Post(CellId);
        });
        LiveEventSignals.SelectBigRewardMazeOfLove.Listen(this, selected =>
        {
            if (selected == CellId) ShowTaken(true);
            else if (!IsClaimed) ShowTaken(false);
        });
    }

    private void ShowTaken(bool isTaken)
    {
        Claimed.ActiveSelf = isTaken;
        Stocktext.Content = isTaken ? "0/1" : "1/1";
        Stocktext.Color = isTaken ? Ink.Bad : Ink.Good;
    }
}
