namespace Eightfold;

/// <summary>Button that opens a help text.</summary>
public sealed class HelpButton : SceneComponent
{
    [TextKey] public string HelpText { get; set; } = "";

    public void ShowInfo() => MainMenuCanvas.Open<ModuleUIBigDetail>(MainMenuPanelType.BigDetail)?.Show(HelpText.Localize());
}
