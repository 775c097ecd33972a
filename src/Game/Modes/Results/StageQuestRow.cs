namespace Eightfold;

/// <summary>One thing that a stage gives a star for: whether it was done, or how much was missing.</summary>
public sealed class StageQuestRow : SceneComponent
{
    [FromTemplate] private Image Star { get; set; } = null!;

    [FromTemplate] private Text Description { get; set; } = null!;

    /// <param name="progress">How far it came.</param>
    public void Show(StageQuestData quest, bool isMet, string progress = "")
    {
        // The numbers stay together in one line.
        Description.Content = isMet || progress == ""
            ? quest.GetDescription()
            : $"{quest.GetDescription()}  <color=#FF9A7A>{progress.Replace(' ', '\u00A0')}</color>";
        Description.Color = isMet ? Ink.Bright : Ink.Pale;
        Star.Sprite = IconHelper.GetStageStar(isMet);
        Object.ActiveSelf = true;
    }
}
