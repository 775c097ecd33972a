namespace Eightfold;

/// <summary>Star quest on a result or info screen: completed, or open with its progress.</summary>
public sealed class StageQuestRow : SceneComponent
{
    [FromTemplate] private Image Star { get; set; } = null!;

    [FromTemplate] private Text Description { get; set; } = null!;

    /// <param name="progress">Current and required value, for a failed quest.</param>
    public void Show(StageQuestData quest, bool isMet, string progress = "")
    {
        // Non-breaking spaces keep the numbers on one line.
        Description.Content = isMet || progress == ""
            ? quest.GetDescription()
            : $"{quest.GetDescription()}  <color=#FF9A7A>{progress.Replace(' ', '\u00A0')}</color>";
        Description.Color = isMet ? TextColors.Primary : TextColors.Secondary;
        Star.Sprite = IconHelper.GetStageStar(isMet);
        Object.ActiveSelf = true;
    }
}
