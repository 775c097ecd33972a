namespace Eightfold;

/// <summary>One skill of a pet, large enough to be read.</summary>
public sealed class ModulePetSmallDetail : AnimatorUGUIPanel
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Kind { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;

    /// <param name="kind">Whether it does it itself, or its hero has something of it.</param>
    public void Show(Sprite? icon, string title, string kind, string description) =>
        (Icon.Sprite, Title.Content, Kind.Content, Description.Content) = (icon, title, kind, description);
}
