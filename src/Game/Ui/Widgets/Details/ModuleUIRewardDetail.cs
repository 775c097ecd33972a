using System.Numerics;

namespace Eightfold;

/// <summary>Tooltip with the contents of a chest, beside the chest that was pressed.</summary>
public sealed class ModuleUIRewardDetail : AnimatedPanel
{
    private const float ScreenMargin = 24;

    private const float TargetDistance = 24;

    [FromTemplate] private ModuleShowRewards RewardParent { get; set; } = null!;

    /// <summary>Arrow that points at the pressed element.</summary>
    [FromTemplate] private UiTransform Tip { get; set; } = null!;

    /// <param name="opensDownwards">Whether the tooltip opens downwards, because the pressed element is at the top of the screen.</param>
    public void InitData(IReadOnlyList<Resource> rewards, UiTransform pressedElement, bool opensDownwards)
    {
        RewardParent.ShowRewards(rewards);
        var tooltip = RewardParent.Rect;
        tooltip.Pivot = new Vector2(0.5f, opensDownwards ? 1 : 0);
        var target = pressedElement.ConvertTo(Rect, pressedElement.Area.Center);
        var maxOffsetX = Math.Max(0, (Rect.Size.X - tooltip.Size.X) / 2 - ScreenMargin);
        var x = Math.Clamp(target.X, -maxOffsetX, maxOffsetX);
        tooltip.AnchoredPosition = new Vector2(x, target.Y + (pressedElement.Size.Y / 2 + TargetDistance) * (opensDownwards ? -1 : 1));
        Tip.AnchorMin = Tip.AnchorMax = new Vector2(0.5f, opensDownwards ? 1 : 0);
        Tip.AnchoredPosition = new Vector2(target.X - x, 0);
        Tip.LocalScale = new Vector3(1, opensDownwards ? -1 : 1, 1);
    }
}
