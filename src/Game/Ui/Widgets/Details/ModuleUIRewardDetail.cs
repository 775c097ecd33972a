using System.Numerics;

namespace Eightfold;

/// <summary>Tooltip with the contents of a chest, beside the chest that was pressed.</summary>
public sealed class ModuleUIRewardDetail : AnimatorUGUIPanel
{
    private const float Margin = 24;

    private const float Gap = 24;

    [FromTemplate] private ModuleShowRewards RewardParent { get; set; } = null!;

    /// <summary>Arrow that points at the pressed element.</summary>
    [FromTemplate] private UiTransform Tip { get; set; } = null!;

    /// <param name="targetInTop">Whether the tooltip opens downwards, because the pressed element is at the top of the screen.</param>
    public void InitData(IReadOnlyList<Resource> rewards, UiTransform locatePos, bool targetInTop)
    {
        RewardParent.GenerateRewards(rewards);
        var strip = RewardParent.Rect;
        strip.Pivot = new Vector2(0.5f, targetInTop ? 1 : 0);
        var target = locatePos.To(Rect, locatePos.Area.Center);
        var room = Math.Max(0, (Rect.Size.X - strip.Size.X) / 2 - Margin);
        var x = Math.Clamp(target.X, -room, room);
        strip.AnchoredPosition = new Vector2(x, target.Y + (locatePos.Size.Y / 2 + Gap) * (targetInTop ? -1 : 1));
        Tip.AnchorMin = Tip.AnchorMax = new Vector2(0.5f, targetInTop ? 1 : 0);
        Tip.AnchoredPosition = new Vector2(target.X - x, 0);
        Tip.LocalScale = new Vector3(1, targetInTop ? -1 : 1, 1);
    }
}
