namespace Eightfold;

/// <summary>The canvas of a scene on which its screens and popups are opened.</summary>
public sealed class MainMenuCanvas : SceneComponent
{
    private static MainMenuCanvas? _instance;

    /// <summary>That of the running scene, or null.</summary>
    [AliveOrNull]
    public static MainMenuCanvas? Instance => _instance.OrNull();

    public PanelUGUIControl ControllerPanel { get; set; } = null!;

    /// <summary>No panel stands in the way of leaving for another one.</summary>
    public bool CanCloseCurrent => ControllerPanel.GetCurrentPanel() is not { CanClose: false };

    protected override void OnCreated()
    {
        if (_instance == null) _instance = this;
    }
}
