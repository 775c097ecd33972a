namespace Eightfold;

/// <summary>Button that selects a game mode, disabled while the mode isn't available.</summary>
public sealed class ModeButton : SceneComponent
{
    [FromTemplate] private Button Button { get; set; } = null!;

    public void Init(bool isAvailable) => Button.Interactable = isAvailable;
}
