namespace Eightfold;

/// <summary>Button that opens a help text.</summary>
public sealed class HelpButton : SceneComponent
{
    [TextKey] public string HelpTextKey { get; set; } = "";

    public void ShowInfo() => MainMenuCanvas.Open<HelpTextPopup>(PanelType.HelpPopup)?.Show(HelpTextKey.Localize());
}
