namespace Eightfold;

/// <summary>Star quest in the pause menu, with its current progress.</summary>
public sealed class StageQuestProgress : SceneComponent
{
    private static readonly Color CompletedColor = Color.Hex("#FFD98A");

    [FromTemplate] private Image Star { get; set; } = null!;

    [FromTemplate] private Text Description { get; set; } = null!;

    /// <summary>Current and required value.</summary>
    [FromTemplate] private Text Count { get; set; } = null!;

    public void Show(StageQuests quests, int index)
    {
        var isMet = quests.IsMet(index);
        Star.Sprite = IconHelper.GetStageStar(isMet);
        Description.Content = quests.Quests[index].GetDescription();
        Description.Color = isMet ? CompletedColor : TextColors.Secondary;
        Count.Content = quests.DescribeProgress(index);
        Count.Color = quests.IsFailed(index) ? TextColors.Bad : Color.White;
    }

    /// <summary>Shows what the player has to do in a battle without star quests.</summary>
    public void ShowInstruction(string textKey)
    {
        Star.Sprite = IconHelper.GetStageStar(isWon: false);
        (Description.Content, Description.Color, Count.Content) = (textKey.Localize(), TextColors.Secondary, "");
    }
}
