namespace Eightfold;

/// <summary>
/// Canvas for the screens and popups of a scene. In the hub, it also has a top bar with the currencies, which panels
/// can show or hide.
/// </summary>
public sealed class MainMenuCanvas : SceneComponent
{
    private static MainMenuCanvas? _instance;

    /// <summary>Whether each panel shows or hides the top bar. Panels that aren't listed leave the bar unchanged.</summary>
    private readonly Dictionary<PanelType, bool> _hasTopBar = new() { [PanelType.MainScreen] = true };

    /// <summary>The currencies that each panel shows in the top bar. They are restored when the player returns to the panel.</summary>
    private readonly Dictionary<PanelType, Action<TopBarControl>> _showCurrencies = [];

    private PanelType _topBarOwner;

    /// <summary>Canvas of the running scene, or null.</summary>
    [AliveOrNull]
    public static MainMenuCanvas? Instance => _instance.OrNull();

    public PanelManager Panels { get; set; } = null!;

    /// <summary>Bar with the currencies; null in scenes without one.</summary>
    public TopBarControl? TopBar { get; set; }

    /// <summary>Position of the hero on the home screen.</summary>
    [FromTemplate] public UiTransform PosShowPlayer { get; private set; } = null!;

    /// <summary>Position of the hero for players who own DeraZududed's pass.</summary>
    [FromTemplate] public UiTransform PosShowPlayer2 { get; private set; } = null!;

    /// <summary>Whether the current panel allows opening another one in its place.</summary>
    public bool CanCloseCurrent => Panels.GetCurrentPanel() is not { CanClose: false };

    /// <summary>
    /// Opens a panel in the way that its template specifies, see <see cref="PanelKind"/>. Null if the scene has no
    /// canvas or the panel is only a placeholder.
    /// </summary>
    [return: AliveOrNull]
    public static T? Open<T>(PanelType type) where T : class
    {
        if (Instance is { } canvas) return canvas.OpenByKind(type) as T;
        Log.Warning($"{type} can't be shown in this scene");
        return null;
    }

    /// <summary>Opens a panel that needs no parameters.</summary>
    public static void Open(PanelType type) => Open<MenuPanel>(type);

    /// <summary>Shows the currencies of this layout in the top bar while the current panel is open.</summary>
    public static void ShowMoney(TopBarLayout layout) => ShowMoney(bar => bar.ShowMoney(layout));

    /// <inheritdoc cref="TopBarControl.ShowMoney(MoneyType)"/>
    public static void ShowMoney(MoneyType eventCurrency) => ShowMoney(bar => bar.ShowMoney(eventCurrency));

    /// <summary>Opens a panel in place of the current one, with the top bar.</summary>
    [return: AliveOrNull]
    public MenuPanel? OpenInPlaceWithTopBar(PanelType type) =>
        AddTopBar(Panels.OpenInPlace(type), type);

    /// <summary>Opens a panel over the current one, with the top bar.</summary>
    [return: AliveOrNull]
    public MenuPanel? OpenOverWithTopBar(PanelType type) =>
        AddTopBar(Panels.OpenOver(type), type);

    /// <summary>
    /// Closes the popups over the current screen. Otherwise, the next screen would replace only the topmost popup, and
    /// this screen would stay visible below.
    /// </summary>
    public void ClosePopups()
    {
        while (CanCloseCurrent && Panels.PreviousPanel != PanelType.None && !_hasTopBar.GetValueOrDefault(Panels.CurrentPanel))
            Panels.CloseCurrent();
    }

    /// <summary>Closes all panels and opens the home screen.</summary>
    public void GoHome()
    {
        Panels.CloseAllAndOpen(PanelType.MainScreen);
        ShowTopBarFor(PanelType.MainScreen);
    }

    /// <summary>Shows the top bar for this panel, with its entrance animation.</summary>
    public void ShowTopBarFor(PanelType type)
    {
        (_topBarOwner, _hasTopBar[type]) = (type, true);
        // The home screen resets the top bar itself when it opens, but not if it stayed open below a popup.
        if (type == PanelType.MainScreen) TopBar.OrNull()?.ShowDefault(true);
        else if (TopBar.OrNull() is { } bar)
        {
            bar.ShowHomeParts(false);
            _showCurrencies.GetValueOrDefault(type, static bar => bar.ShowMoney(TopBarLayout.Main))(bar);
        }
        HideTopBar();
        ShowTopBar();
        // Panels that were opened later are drawn in front of the top bar.
        Panels.DrawLaterPanelsInFront(type);
    }

    public void HideTopBar() => TopBar.OrNull()?.Hide();

    public void ShowTopBar() => TopBar.OrNull()?.Show();

    /// <summary>
    /// Called when the player has returned to a panel. Shows or hides the top bar, as the latest open panel with such a
    /// setting requires.
    /// </summary>
    internal void UpdateTopBar()
    {
        var owner = Panels.FindLatest(_hasTopBar.Keys);
        if (owner is PanelType.None || owner == _topBarOwner) return;
        if (_hasTopBar[owner]) ShowTopBarFor(owner);
        else HideTopBarFor(owner);
    }

    protected override void OnCreated()
    {
        if (_instance == null) _instance = this;
    }

    private static void ShowMoney(Action<TopBarControl> show)
    {
        if (Instance is not { } canvas) return;
        canvas._showCurrencies[canvas.Panels.CurrentPanel] = show;
        if (canvas.TopBar.OrNull() is { } bar) show(bar);
    }

    [return: AliveOrNull]
    private MenuPanel? OpenByKind(PanelType type) => Panels.GetOrCreatePanel(type).OrNull()?.WindowKind switch
    {
        PanelKind.Page => OpenOverWithTopBar(type),
        PanelKind.Screen => OpenInPlaceWithTopBar(type),
        PanelKind.Alone => OpenWithoutTopBar(type),
        _ => Panels.OpenOver(type),
    };

    [return: AliveOrNull]
    private MenuPanel? OpenWithoutTopBar(PanelType type)
    {
        HideTopBarFor(type);
        return Panels.OpenInPlace(type);
    }

    /// <summary>Hides the top bar until the player returns to a panel that has one.</summary>
    private void HideTopBarFor(PanelType type)
    {
        (_topBarOwner, _hasTopBar[type]) = (type, false);
        HideTopBar();
    }

    [return: AliveOrNull]
    private MenuPanel? AddTopBar(MenuPanel? panel, PanelType type)
    {
        ShowTopBarFor(type);
        return panel.OrNull();
    }
}
