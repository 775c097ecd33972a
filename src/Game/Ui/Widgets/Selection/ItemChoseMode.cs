namespace Eightfold;

/// <summary>Button that selects a game mode, disabled while the mode isn't available.</summary>
public sealed class ItemChoseMode : SceneComponent
{
    [FromTemplate] private Button BtnClick { get; set; } = null!;

    public void Init(bool isActive) => BtnClick.Interactable = isActive;
}
