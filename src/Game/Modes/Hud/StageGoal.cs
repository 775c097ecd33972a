/*
 * Fills one row from a quest or a plain text key; both ways overwrite star, description and count,
 * so a row can be reused.
 */
namespace Eightfold;

/// <summary>Star quest in the pause menu, with its current progress.</summary>
public sealed class StageGoal : SceneComponent
{
    private static readonly Color Met = Color.Hex("#FFD98A");

    [FromTemplate] private Image Star { get; set; } = null!;

    [FromTemplate] private Text Description { get; set; } = null!;

    [FromTemplate] private Text Count { get; set; } = null!;

    public void Show(StageQuests quests, int index)
    {
        var isMet = quests.IsMet(index);
        Star.Sprite = IconHelper.GetStageStar(isMet);
        Description.Content = quests.Quests[index].GetDescription();
        Description.Color = isMet ? Met : Ink.Pale;
        Count.Content = quests.Progress(index);
        // Separate from being met: a quest neither met nor lost has a pale description and a white
        // count.
        Count.Color = quests.IsLost(index) ? Ink.Bad : Color.White;
    }

    /// <summary>Shows a task without numeric progress.</summary>
    public void ShowTask(string key)
    {
        // The count keeps its last colour, which an empty text doesn't show.
        Star.Sprite = IconHelper.GetStageStar(isWon: false);
        (Description.Content, Description.Color, Count.Content) = (key.Localize(), Ink.Pale, "");
    }
}
