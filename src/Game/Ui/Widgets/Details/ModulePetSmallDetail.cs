namespace Eightfold;

/// <summary>Popup with an enlarged description of a pet's skill.</summary>
public sealed class ModulePetSmallDetail : AnimatedPanel
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Kind { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;

    /// <param name="kind">Localized name of the skill type: active or passive.</param>
    public void Show(Sprite? icon, string title, string kind, string description) =>
        (Icon.Sprite, Title.Content, Kind.Content, Description.Content) = (icon, title, kind, description);
}
