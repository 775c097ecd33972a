namespace Eightfold;

/// <summary>One of several modes; not all are open.</summary>
public sealed class ItemChoseMode : SceneComponent
{
    [FromTemplate] private Button BtnClick { get; set; } = null!;

    public void Init(bool isActive) => BtnClick.Interactable = isActive;
}
