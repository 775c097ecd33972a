using System.Numerics;

namespace Eightfold;

/// <summary>Reward for a line of a bingo board, with the number of completed cells, or the reward for the whole board.</summary>
public sealed class BingoRewardCell : SceneComponent
{
    private const float LineRewardScale = 0.6f, BoardRewardScale = 0.94f;

    /// <summary>Distance from the lower edge of the reward to the centre of the button.</summary>
    private const float ButtonDistance = 36;

    private IEventStep _lineReward = null!;

    public Action<IEventStep>? Claimed { get; set; }

    /// <summary>Called when the player presses a reward that can't be claimed yet.</summary>
    public Action<ModuleItemReward, IEventStep>? DetailsRequested { get; set; }

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;
    [FromTemplate] private SceneObject Glow { get; set; } = null!;
    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <summary>One diamond for each cell of the line. The number of golden ones is the number of completed cells.</summary>
    [FromTemplate] private Image[] CellMarks { get; set; } = [];

    internal void Show(IEventStep lineReward, StepState state, IReadOnlyList<int> cells, IBingoBoard board, bool isWholeBoard)
    {
        _lineReward = lineReward;
        Reward.InitData(lineReward.Rewards[0], "{0}", state == StepState.Claimed);
        var scale = isWholeBoard ? BoardRewardScale : LineRewardScale;
        Reward.Transform.LocalScale = new Vector3(scale);
        ClaimButton.Rect.AnchoredPosition = new Vector2(0, -Reward.Rect.Size.Y / 2 * scale - ButtonDistance);
        Glow.ActiveSelf = ClaimButton.Object.ActiveSelf = state == StepState.Ready;
        ClaimButton.Show("claim".Localize(), null, isEnabled: true, isGold: true);
        for (var i = 0; i < CellMarks.Length; i++)
        {
            CellMarks[i].Object.ActiveSelf = !isWholeBoard && i < cells.Count && state == StepState.NotReached;
            if (i < cells.Count) CellMarks[i].Color = i < cells.Count(cell => board[cell] is { IsDone: true }) ? TextColors.Gold : TextColors.Muted;
        }
    }

    protected override void OnCreated()
    {
        ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_lineReward));
        Reward.SetOnClick(reward =>
        {
            if (ClaimButton.Object.ActiveSelf) Claimed?.Invoke(_lineReward);
            else DetailsRequested?.Invoke(reward, _lineReward);
        });
    }
}
