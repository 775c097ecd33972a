namespace Eightfold;

/// <summary>
/// The canvas of a scene on which its screens and popups are opened. In the hub it has the bar with the currencies:
/// panels that were opened with it get it back when they return.
/// </summary>
public sealed class MainMenuCanvas : SceneComponent
{
    private static MainMenuCanvas? _instance;

    /// <summary>The panels that decide about the bar, and whether it is there with them; all others leave it as it is.</summary>
    private readonly Dictionary<MainMenuPanelType, bool> _hasTopBar = new() { [MainMenuPanelType.MainScreen] = true };

    /// <summary>What each panel has the bar show: one that stayed open below others doesn't say it again.</summary>
    private readonly Dictionary<MainMenuPanelType, Action<TopBarControl>> _money = [];

    private MainMenuPanelType _topBarCurrent;

    /// <summary>That of the running scene, or null.</summary>
    [AliveOrNull]
    public static MainMenuCanvas? Instance => _instance.OrNull();

    public PanelUGUIControl ControllerPanel { get; set; } = null!;

    /// <summary>Only the hub has one.</summary>
    public TopBarControl? TopBar { get; set; }

    /// <summary>Where the hero of the home screen stands.</summary>
    [FromTemplate] public UiTransform PosShowPlayer { get; private set; } = null!;

    /// <summary>The same for those who hold DeraZududed's pass.</summary>
    [FromTemplate] public UiTransform PosShowPlayer2 { get; private set; } = null!;

    /// <summary>No panel stands in the way of leaving for another one.</summary>
    public bool CanCloseCurrent => ControllerPanel.GetCurrentPanel() is not { CanClose: false };

    /// <summary>Opens a panel as its template says, see <see cref="PanelKind"/>. Null where the scene has no panels, and while this one isn't built.</summary>
    [return: AliveOrNull]
    public static T? Open<T>(MainMenuPanelType type) where T : class
    {
        if (Instance is { } canvas) return canvas.OpenByKind(type) as T;
        Log.Warning($"{type} can't be shown in this scene");
        return null;
    }

    /// <summary>The same for a panel that needs to be told nothing.</summary>
    public static void Open(MainMenuPanelType type) => Open<MainMenuUGUIBase>(type);

    /// <summary>Has the bar show the currencies that a screen is about.</summary>
    public static void ShowMoney(TopBarLayout layout) => ShowMoney(bar => bar.ShowMoney(layout));

    /// <inheritdoc cref="TopBarControl.ShowMoney(MoneyType)"/>
    public static void ShowMoney(MoneyType own) => ShowMoney(bar => bar.ShowMoney(own));

    /// <summary>Opens a panel in place of the current one, with the bar.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupWithTopBar(MainMenuPanelType type) =>
        WithTopBar(ControllerPanel.OpenPopupAndCloseParent(type), type);

    /// <summary>Opens a panel over the current one, with the bar.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenAndKeepParentWithTopBar(MainMenuPanelType type) =>
        WithTopBar(ControllerPanel.OpenPopupAndKeepParent(type), type);

    /// <summary>Closes the popups that lie over a screen: one that takes its place would leave it in sight below them.</summary>
    public void ClosePopups()
    {
        while (CanCloseCurrent && ControllerPanel.OriginWindow != MainMenuPanelType.None && !_hasTopBar.GetValueOrDefault(ControllerPanel.CurrentWindow))
            ControllerPanel.CloseCurrentPopupAndOpenOrigin();
    }

    /// <summary>Leads to the home screen, whatever is open.</summary>
    public void GoHome()
    {
        ControllerPanel.OpenPopupAndCloseAllParentBefore(MainMenuPanelType.MainScreen);
        ReShowTopBar(MainMenuPanelType.MainScreen);
    }

    /// <summary>Lets the bar come in anew, for this panel.</summary>
    public void ReShowTopBar(MainMenuPanelType type)
    {
        (_topBarCurrent, _hasTopBar[type]) = (type, true);
        // Between it and the home screen may lie a popup that left the home screen open.
        if (type == MainMenuPanelType.MainScreen) TopBar.OrNull()?.TurnOnBarsAtHomeScreen(true);
        else if (TopBar.OrNull() is { } bar)
        {
            bar.ShowParts(false);
            _money.GetValueOrDefault(type, static bar => bar.ShowMoney(TopBarLayout.Main))(bar);
        }
        HideTopBar();
        ShowTopBar();
        // It belongs to that panel, and lies below what was opened over it.
        ControllerPanel.RaiseAllAfter(type);
    }

    public void HideTopBar() => TopBar.OrNull()?.Hide();

    public void ShowTopBar() => TopBar.OrNull()?.Show();

    /// <summary>A panel was returned to. The bar belongs to it, or to the screen that it lies over.</summary>
    internal void CheckToShowTopBar()
    {
        var owner = ControllerPanel.LastOnTheWay(_hasTopBar.Keys);
        if (owner is MainMenuPanelType.None || owner == _topBarCurrent) return;
        if (_hasTopBar[owner]) ReShowTopBar(owner);
        else DoWithoutTopBar(owner);
    }

    protected override void OnCreated()
    {
        if (_instance == null) _instance = this;
    }

    private static void ShowMoney(Action<TopBarControl> show)
    {
        if (Instance is not { } canvas) return;
        canvas._money[canvas.ControllerPanel.CurrentWindow] = show;
        if (canvas.TopBar.OrNull() is { } bar) show(bar);
    }

    [return: AliveOrNull]
    private MainMenuUGUIBase? OpenByKind(MainMenuPanelType type) => ControllerPanel.GetPanelPopup(type).OrNull()?.WindowKind switch
    {
        PanelKind.Page => OpenAndKeepParentWithTopBar(type),
        PanelKind.Screen => OpenPopupWithTopBar(type),
        PanelKind.Alone => OpenAlone(type),
        _ => ControllerPanel.OpenPopupAndKeepParent(type),
    };

    [return: AliveOrNull]
    private MainMenuUGUIBase? OpenAlone(MainMenuPanelType type)
    {
        DoWithoutTopBar(type);
        return ControllerPanel.OpenPopupAndCloseParent(type);
    }

    /// <summary>The bar comes back with whom it belongs to.</summary>
    private void DoWithoutTopBar(MainMenuPanelType type)
    {
        (_topBarCurrent, _hasTopBar[type]) = (type, false);
        HideTopBar();
    }

    [return: AliveOrNull]
    private MainMenuUGUIBase? WithTopBar(MainMenuUGUIBase? panel, MainMenuPanelType type)
    {
        ReShowTopBar(type);
        return panel.OrNull();
    }
}
