namespace Eightfold;

/// <summary>A place of the maze of love: a closed card, or what lay under it.</summary>
public sealed class ModuleItemRewardMazeLove : ModuleItemReward
{
    /// <summary>Its place in the maze.</summary>
    public int CellId { get; set; }

    /// <summary>The closed card.</summary>
    [FromTemplate] private Button ClaimableObj { get; set; } = null!;

    /// <param name="id">The place that was opened; the others stay as they are.</param>
    /// <param name="isReset">A new maze: all cards are closed again.</param>
    public void LoadData(int id, Resource resource, bool isReset)
    {
        if (isReset) ClaimableObj.Object.ActiveSelf = true;
        else if (id == CellId)
        {
            InitData(resource, "×{0}", isClaimed: true);
            ClaimableObj.Object.Get<Appearance>()!.Leave();
        }
    }

    protected override void OnCreated()
    {
        SetOnClick(UtilityGame.OnClickReward);
        ClaimableObj.Clicked.Add(_ => GameEventHandler.EventMazeOfLoveCellOpen(CellId));
    }
}
