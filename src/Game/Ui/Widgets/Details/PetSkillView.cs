namespace Eightfold;

/// <summary>What a pet can do, with its picture.</summary>
public sealed class PetSkillView : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;

    public void Show(Sprite? icon, string title, string description) =>
        (Icon.Sprite, Title.Content, Description.Content) = (icon, title, description);
}
