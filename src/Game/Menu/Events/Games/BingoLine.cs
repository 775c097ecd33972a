using System.Numerics;

namespace Eightfold;

/// <summary>Reward for a line of a bingo board, with the number of completed cells.</summary>
public sealed class BingoLine : SceneComponent
{
    private const float Size = 0.6f, SizeOfAll = 0.94f;

    /// <summary>Distance from the lower edge of the reward to the centre of the button.</summary>
    private const float ToButton = 36;

    private IEventStep _step = null!;

    public Action<IEventStep>? Claimed { get; set; }

    /// <summary>Called when the player presses a reward that can't be claimed yet.</summary>
    public Action<ModuleItemReward, IEventStep>? Looked { get; set; }

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;
    [FromTemplate] private SceneObject Light { get; set; } = null!;
    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <summary>One diamond for each cell of the line. Completed cells are golden.</summary>
    [FromTemplate] private Image[] Marks { get; set; } = [];

    internal void Show(IEventStep step, StepState state, IReadOnlyList<int> cells, IBingoBoard board, bool isAll)
    {
        _step = step;
        Reward.InitData(step.Rewards[0], "{0}", state == StepState.Claimed);
        var size = isAll ? SizeOfAll : Size;
        Reward.Transform.LocalScale = new Vector3(size);
        ClaimButton.Rect.AnchoredPosition = new Vector2(0, -Reward.Rect.Size.Y / 2 * size - ToButton);
        Light.ActiveSelf = ClaimButton.Object.ActiveSelf = state == StepState.Ready;
        ClaimButton.Show("claim".Localize(), null, isOn: true, isGold: true);
        for (var i = 0; i < Marks.Length; i++)
        {
            Marks[i].Object.ActiveSelf = !isAll && i < cells.Count && state == StepState.NotReached;
            if (i < cells.Count) Marks[i].Color = i < cells.Count(cell => board[cell] is { IsDone: true }) ? Ink.Gold : Ink.Faint;
        }
    }

    protected override void OnCreated()
    {
        ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_step));
        Reward.SetOnClick(reward =>
        {
            if (ClaimButton.Object.ActiveSelf) Claimed?.Invoke(_step);
            else Looked?.Invoke(reward, _step);
        });
    }
}
