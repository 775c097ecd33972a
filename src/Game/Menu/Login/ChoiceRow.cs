namespace Eightfold;

/// <summary>Row for an option in a <see cref="ChoicePopup{T}"/>.</summary>
public sealed class ChoiceRow : SceneComponent
{
    [FromTemplate] public Toggle Toggle { get; set; } = null!;

    [FromTemplate] public Text Label { get; set; } = null!;

    [FromTemplate] public Image Icon { get; set; } = null!;
}
