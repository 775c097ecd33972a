namespace Eightfold;

/// <summary>One thing that a stage gives a star for, and whether it was done.</summary>
public sealed class StageQuestRow : SceneComponent
{
    [FromTemplate] private Image Star { get; set; } = null!;

    [FromTemplate] private Text Description { get; set; } = null!;

    public void Show(StageQuestData quest, bool isMet)
    {
        Description.Content = quest.GetDescription();
        Description.Color = Color.Hex(isMet ? "#F2F4FA" : "#A9B0C3");
        Star.Sprite = World.Assets.Sprite(isMet ? "result/star" : "result/star_open");
        Object.ActiveSelf = true;
    }
}
