using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>Bingo board with nine quests, and rewards for complete lines and for the whole board.</summary>
public sealed class BingoBlock : EventBlock
{
    private const int ColumnCount = 3;
    private const float RevealIntervalSeconds = 0.25f, ShakeDegrees = 9;

    private readonly HashSet<int> _revealedCellIndices = [];
    private CellList<BingoCell> _cells = null!;
    private CellList<BingoRewardCell> _rewardCells = null!;
    private LiveEvent _liveEvent = null!;

    /// <summary>Distance between the centres of neighbouring cells.</summary>
    public Vector2 CellSpacing { get; set; }

    /// <summary>
    /// Positions of the rewards, relative to the centre of the board. The first reward is for the whole board. The
    /// rewards for lines follow in the order of their ids.
    /// </summary>
    public List<Vector2> RewardPositions { get; set; } = [];

    /// <summary>Title of the popup that shows the reward for the whole board.</summary>
    [TextKey] public string BoardRewardTitleKey { get; set; } = "all_bingo_reward";

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    /// <summary>Template for a reward.</summary>
    [FromTemplate] private Template LineTemplate { get; set; } = null!;
    [FromTemplate] private Transform Board { get; set; } = null!;
    /// <summary>Parent of the rewards.</summary>
    [FromTemplate] private Transform Lines { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;

    /// <summary>Large image of the reward for the whole board. It shakes once for each quest that was completed since the last visit.</summary>
    [FromTemplate] private Image? BoardRewardImage { get; set; }

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var (bingoRules, board, revealedCount) = ((BingoClaim)liveEvent.Claims[0], (IBingoBoard)progress, 0);
        var isBoardComplete = Enumerable.Range(0, BingoLines.CellCount).All(cell => board[cell] is { IsDone: true });
        _liveEvent = liveEvent;
        for (var i = 0; i < BingoLines.CellCount; i++)
        {
            var cell = _cells.ActivateCell(i);
            if (board[i] is not { } quest)
            {
                cell.Object.ActiveSelf = false;
                continue;
            }
            cell.Rect.AnchoredPosition = new Vector2(i % ColumnCount - 1, 1 - i / ColumnCount) * CellSpacing;
            cell.Show(i, bingoRules.GetQuestDescription(quest, context), quest, isBoardComplete);
            // Reveals the quests that were completed since the last visit, one after the other.
            if (quest.IsDone && _revealedCellIndices.Add(i)) cell.Reveal(RevealIntervalSeconds * ++revealedCount);
        }
        _rewardCells.Show([.. bingoRules.Steps(context).Take(RewardPositions.Count).Index()], (rewardCell, lineReward) =>
        {
            rewardCell.Rect.AnchoredPosition = RewardPositions[lineReward.Index];
            rewardCell.Show(lineReward.Item, bingoRules.StateOf(progress, lineReward.Item, context), bingoRules.CellsOf(lineReward.Item, context), board,
                isWholeBoard: lineReward.Index == 0);
        });
        if (BoardRewardImage.OrNull() is { } image && bingoRules.Steps(context) is [{ Rewards: [var boardReward, ..] }, ..])
        {
            image.Sprite = IconHelper.GetIcon(boardReward)?.Enlarged(4);
            if (revealedCount > 0)
                image.Transform.RotateTo(Vector3.Zero, RevealIntervalSeconds).From(new Vector3(0, 0, ShakeDegrees))
                    .Ease(Ease.OutBack).Loop(revealedCount).InRealTime();
        }
        Count.Content = UtilityGame.Format("so_many_of".Localize(),
            Enumerable.Range(0, BingoLines.CellCount).Count(cell => board[cell] is { IsDone: true }).ToString(CultureInfo.InvariantCulture),
            BingoLines.CellCount);
    }

    protected override void OnCreated()
    {
        _cells = new CellList<BingoCell>(CellTemplate, Board);
        _rewardCells = new CellList<BingoRewardCell>(LineTemplate, Lines,
            rewardCell =>
                (rewardCell.Claimed, rewardCell.DetailsRequested) = (lineReward => Claim(rewardCell, lineReward),
                    (reward, lineReward) => ShowDetails(rewardCell, reward, lineReward)));
    }

    /// <summary>Claims the reward for a line. The one for the whole board is claimed in a popup.</summary>
    private void Claim(BingoRewardCell rewardCell, IEventStep lineReward)
    {
        if (rewardCell == _rewardCells.Cells[0]) ShowBoardReward(lineReward, canClaim: true);
        else Claim(lineReward);
    }

    private void ShowDetails(BingoRewardCell rewardCell, ModuleItemReward reward, IEventStep lineReward)
    {
        if (rewardCell == _rewardCells.Cells[0]) ShowBoardReward(lineReward, canClaim: false);
        else RewardDetails.ShowDetailOfCell(reward);
    }

    private void ShowBoardReward(IEventStep lineReward, bool canClaim)
    {
        if (MainMenuCanvas.Open<RewardsPopup>(PanelType.RewardListPopup) is not { } popup) return;
        popup.OnClaimed = () => Claim(lineReward);
        if (canClaim) popup.Show(canClaim, lineReward.Rewards, BoardRewardTitleKey);
        else popup.ShowPreview(PossiblePets(lineReward.Rewards), BoardRewardTitleKey.Localize());
    }

    /// <summary>Replaces an egg by the pets that can hatch from it.</summary>
    private static IReadOnlyList<Resource> PossiblePets(IReadOnlyList<Resource> rewards) =>
        rewards is [{ Type: ResourceType.PetEgg } egg, ..] ? ItemHelper.GetHatchablePets(ItemRecords.Find(egg.Type, egg.Id)!) : rewards;

    /// <summary>Claims a reward. Meanwhile, the cells of its line flash one after the other.</summary>
    private void Claim(IEventStep lineReward)
    {
        if (_liveEvent.ActiveContext is not { } context) return;
        var cells = ((BingoClaim)_liveEvent.Claims[0]).CellsOf(lineReward, context);
        foreach (var (order, cell) in cells.Index()) _cells.Cells[cell].Flash(order * 0.2f / cells.Count);
        SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>("event/line"));
        LiveEventRequests.Claim(_liveEvent, _liveEvent.Claims[0], lineReward);
    }
}
