namespace Eightfold;

/// <summary>
/// Opens the screens and popups of a scene by their type, remembers which was opened over which, and leads the player
/// back down.
/// </summary>
public sealed class PanelUGUIControl : SceneComponent
{
    private const string PanelFolder = "ui/main_panel/";
    private readonly Dictionary<MainMenuPanelType, MainMenuUGUIBase> _panels = [];

    /// <summary>The way that closing goes back, the panel on top last. Each type is there once: nobody is led in circles.</summary>
    private readonly List<Step> _way = [];

    private WaitingOpCode? _cover;

    /// <summary>Lies over all panels while the server is asked.</summary>
    public WaitingOpCode Cover =>
        _cover.OrNull() ?? (_cover = World.Assets.Template("ui/ignore_panel/WaitingOpCode")!.CreateInactive(Transform).Get<WaitingOpCode>()!);

    /// <summary>The server is asked for something.</summary>
    public bool IsWaiting => _cover.OrNull()?.IsActive == true;

    /// <summary>The panel on top: the one that the back key closes.</summary>
    public MainMenuPanelType CurrentWindow => _way.Count > 0 ? _way[^1].Type : MainMenuPanelType.None;

    /// <summary>Where closing it leads to.</summary>
    public MainMenuPanelType OriginWindow => _way.Count > 1 ? _way[^2].Type : MainMenuPanelType.None;

    /// <summary>A placeholder stands for the others.</summary>
    public static bool IsBuilt(MainMenuPanelType type) => World.Assets.Text($"{PanelFolder}{type}.xml") is not null;

    /// <summary>Makes a panel that the scene shows already the first step of the way.</summary>
    public void SetRootPanel(MainMenuPanelType mainScreen)
    {
        _way.Clear();
        _way.Add(new Step(mainScreen));
    }

    /// <summary>The panel of that type, made from its template if need be; it isn't opened. Null only for None.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? GetPanelPopup(MainMenuPanelType type)
    {
        if (type == MainMenuPanelType.None) return null;
        return GetPanelPopupActive(type) ?? (_panels[type] = Make(type));
    }

    /// <summary>The same as its class; null while that isn't built.</summary>
    [return: AliveOrNull]
    public T? GetPanelControl<T>(MainMenuPanelType type) where T : MainMenuUGUIBase => GetPanelPopup(type) as T;

    /// <summary>The panel if it was made before, or null.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? GetPanelPopupActive(MainMenuPanelType type) => _panels.GetValueOrDefault(type).OrNull();

    /// <summary>The panel while it is open, wherever on the way, or null.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? GetOpenPanel(MainMenuPanelType type) => GetPanelPopupActive(type) is { IsOpened: true } panel ? panel : null;

    [return: AliveOrNull]
    public MainMenuUGUIBase? GetCurrentPanel() => GetPanelPopupActive(CurrentWindow);

    /// <summary>Opens a panel over the current one, which stays.</summary>
    /// <param name="whenBack">Called once when something opened over the new panel has led back to it.</param>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupAndKeepParent(MainMenuPanelType type, Action? whenBack = null)
    {
        var panel = GetPanelPopup(type);
        if (panel == null) _way.Clear();
        else GoOnTo(panel, whenBack);
        return panel;
    }

    /// <summary>The same, but it is the current panel whose return is told.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupAndKeepParent2(MainMenuPanelType type, Action? whenBack = null)
    {
        if (whenBack is not null && type != CurrentWindow && _way.Count > 0) _way[^1].WhenBack.Push(whenBack);
        return OpenPopupAndKeepParent(type);
    }

    /// <summary>Opens a panel in place of the current one, which comes back when it is closed.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupAndCloseParent(MainMenuPanelType type, Action? whenBack = null)
    {
        var panel = GetPanelPopup(type);
        if (panel == null || type == CurrentWindow) return panel;
        NotePressed();
        if (GetCurrentPanel() is { } current) Hide(current, atOnce: true);
        GoOnTo(panel, whenBack);
        return panel;
    }

    /// <summary>Opens a panel in place of all that are open.</summary>
    public void OpenPopupAndCloseAllParentBefore(MainMenuPanelType type, Action? whenBack = null)
    {
        if (GetPanelPopup(type) is not { } panel || type == CurrentWindow) return;
        CloseAll();
        GoOnTo(panel, whenBack);
    }

    /// <summary>Closes the panel on top and leads back to the one that it was opened from.</summary>
    public void CloseCurrentPopupAndOpenOrigin()
    {
        if (GetPanelPopup(CurrentWindow) is not { } current)
        {
            CloseAll();
            return;
        }
        if (!current.CanClose) return;
        var origin = GetPanelPopup(OriginWindow);
        // Where it took the place of its origin, that one comes back with a motion instead.
        Hide(current, atOnce: origin != null && !origin.IsOpened);
        _way.RemoveAt(_way.Count - 1);
        Log.Guard(() => ComeBackTo(origin), "return to a panel");
        MainMenuCanvas.Instance?.CheckToShowTopBar();
        GoOnFromPressed();
        Log.Guard(current.OnAfterClose, "end of a panel");
    }

    /// <summary>Closes this panel wherever it stands on the way; what lies over it stays.</summary>
    public void Close(MainMenuUGUIBase panel)
    {
        if (panel.WindowType == CurrentWindow) CloseCurrentPopupAndOpenOrigin();
        else if (panel.IsOpened)
        {
            _way.RemoveAll(step => step.Type == panel.WindowType);
            Hide(panel, atOnce: true);
            panel.OnAfterClose();
        }
    }

    /// <summary>What the back button does, and as a rule the back key.</summary>
    public void BackGlobalWindow()
    {
        if (PopupManager_uGUI.Instance.MustWaitAnim) return;
        if (CurrentWindow == MainMenuPanelType.MainScreen)
        {
            QuitQuestion.AskQuit();
            return;
        }
        // In the hub every way leads back to its main screen.
        if (_way.Count == 1 && SceneManager.Instance.CurrentScene == NameScene.SceneDemo) _way.Insert(0, new Step(MainMenuPanelType.MainScreen));
        // A question is seen over whatever was opened since.
        var seen = GetOpenPanel(MainMenuPanelType.Notification) ?? GetCurrentPanel();
        if (seen.OrNull() is not { } panel) AppSignals.EscapeButton.Post();
        else if (!panel.IgnoreBackGlobal) panel.Close();
    }

    /// <summary>The last one that was opened of these, or None.</summary>
    internal MainMenuPanelType LastOnTheWay(ICollection<MainMenuPanelType> types) => _way.FindLast(step => types.Contains(step.Type))?.Type ?? default;

    /// <summary>Brings to the front what was opened over that panel.</summary>
    internal void RaiseAllAfter(MainMenuPanelType type)
    {
        for (var i = _way.FindIndex(step => step.Type == type) + 1; i < _way.Count; i++)
            GetPanelPopupActive(_way[i].Type)?.Transform.SetAsLastSibling();
    }

    private void GoOnTo(MainMenuUGUIBase panel, Action? whenBack)
    {
        if (panel.WindowType != CurrentWindow)
        {
            var known = _way.FindIndex(step => step.Type == panel.WindowType);
            var step = known < 0 ? new Step(panel.WindowType) : _way[known];
            if (known >= 0) _way.RemoveAt(known);
            NotePressed();
            _way.Add(step);
            if (whenBack is not null) step.WhenBack.Push(whenBack);
        }
        panel.IsBack = false;
        panel.Open();
        panel.Transform.SetAsLastSibling();
    }

    /// <summary>Whoever comes back goes on from there.</summary>
    private void NotePressed()
    {
        if (_way.Count > 0 && World.Pointers.Focus.Control.OrNull() is { } pressed and not InputField) _way[^1].Pressed = pressed;
    }

    /// <summary>Who types when something closes by itself goes on typing.</summary>
    private void GoOnFromPressed()
    {
        var focus = World.Pointers.Focus;
        if (focus.Control.OrNull() is InputField { IsUsable: true } || _way.Count == 0 || _way[^1].Pressed.OrNull() is not { } pressed) return;
        if (!ReferenceEquals(pressed, focus.Control)) focus.StartFrom(pressed);
    }

    private void ComeBackTo(MainMenuUGUIBase? origin)
    {
        if (origin == null) return;
        origin.IsBack = true;
        origin.Open();
        if (_way.Count > 0 && _way[^1].WhenBack.TryPop(out var whenBack)) whenBack();
    }

    private void CloseAll()
    {
        foreach (var panel in _panels.Values.ToArray())
            if (panel != null && panel.IsOpened)
                Hide(panel, atOnce: true);
    }

    private void Hide(MainMenuUGUIBase panel, bool atOnce)
    {
        // It will end once it has left: who asks for the type meanwhile gets a new one.
        if (panel.IsCanDestroyOnClose) _panels.Remove(panel.WindowType);
        if (atOnce) panel.CloseNotPlayAnimation();
        else panel.ClosePanelOnly();
    }

    private MainMenuUGUIBase Make(MainMenuPanelType type)
    {
        var template = LoadResourcesController.Instance.Load<Template>(PanelFolder, type.ToString())
            ?? World.Assets.Template(PanelFolder + "placeholder")!;
        var panel = template.CreateInactive(Transform).Get<MainMenuUGUIBase>()!;
        panel.WindowType = type;
        if (panel.TakesAllPresses && panel.Object.Get<Graphic>() == null) panel.Object.Add<Image>(static floor => floor.Color = default);
        return panel;
    }

    /// <summary>One panel on the way back.</summary>
    private sealed record Step(MainMenuPanelType Type)
    {
        /// <summary>Called one by one, the latest first, each time the way leads back here.</summary>
        public Stack<Action> WhenBack { get; } = new();

        /// <summary>What led on from here: arrow keys go on from there when the player is back.</summary>
        public Control? Pressed { get; set; }
    }
}
