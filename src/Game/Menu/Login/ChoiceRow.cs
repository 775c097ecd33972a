namespace Eightfold;

/// <summary>One of several things to choose from.</summary>
public sealed class ChoiceRow : SceneComponent
{
    [FromTemplate] public Toggle Toggle { get; set; } = null!;

    [FromTemplate] public Text Label { get; set; } = null!;

    [FromTemplate] public Image Icon { get; set; } = null!;
}
