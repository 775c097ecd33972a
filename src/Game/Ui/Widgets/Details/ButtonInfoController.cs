namespace Eightfold;

/// <summary>Explains a screen when its button is pressed.</summary>
public sealed class ButtonInfoController : SceneComponent
{
    [TextKey] public string DetailInfo { get; set; } = "";

    public void ShowInfo() => MainMenuCanvas.Open<ModuleUIBigDetail>(MainMenuPanelType.BigDetail)?.Show(DetailInfo.Localize());
}
