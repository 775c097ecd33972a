namespace Eightfold;

/// <summary>
/// Opens the screens and popups of a scene by their type. Keeps a history of panels, through which closing returns to
/// the previous one.
/// </summary>
public sealed class PanelUGUIControl : SceneComponent
{
    private const string PanelFolder = "ui/main_panel/";
    private readonly Dictionary<MainMenuPanelType, MainMenuUGUIBase> _panels = [];

    /// <summary>Panel history, the topmost panel last. Each type occurs only once, so that going back can't loop.</summary>
    private readonly List<Step> _way = [];

    private WaitingOpCode? _cover;

    /// <summary>Blocks all panels during a request.</summary>
    public WaitingOpCode Cover =>
        _cover.OrNull() ?? (_cover = World.Assets.Template("ui/ignore_panel/WaitingOpCode")!.CreateInactive(Transform).Get<WaitingOpCode>()!);

    /// <summary>Whether a request blocks the screen.</summary>
    public bool IsWaiting => _cover.OrNull()?.IsActive == true;

    /// <summary>The topmost panel, which the back key closes.</summary>
    public MainMenuPanelType CurrentWindow => _way.Count > 0 ? _way[^1].Type : MainMenuPanelType.None;

    /// <summary>The panel that appears when the topmost one is closed.</summary>
    public MainMenuPanelType OriginWindow => _way.Count > 1 ? _way[^2].Type : MainMenuPanelType.None;

    /// <summary>Whether the panel has a template. Others are replaced by a placeholder.</summary>
    public static bool IsBuilt(MainMenuPanelType type) => World.Assets.Text($"{PanelFolder}{type}.xml") is not null;

    /// <summary>Starts the panel history with a panel that the scene already shows.</summary>
    public void SetRootPanel(MainMenuPanelType mainScreen)
    {
        _way.Clear();
        _way.Add(new Step(mainScreen));
    }

    /// <summary>Returns the panel of this type without opening it, and creates it if necessary. Null only for None.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? GetPanelPopup(MainMenuPanelType type)
    {
        if (type == MainMenuPanelType.None) return null;
        return GetPanelPopupActive(type) ?? (_panels[type] = Make(type));
    }

    /// <summary>Returns the panel as its class; null if it is only a placeholder.</summary>
    [return: AliveOrNull]
    public T? GetPanelControl<T>(MainMenuPanelType type) where T : MainMenuUGUIBase => GetPanelPopup(type) as T;

    /// <summary>Returns the panel if it was created before, open or not.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? GetPanelPopupActive(MainMenuPanelType type) => _panels.GetValueOrDefault(type).OrNull();

    /// <summary>Returns the panel if it is open, anywhere in the panel history.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? GetOpenPanel(MainMenuPanelType type) => GetPanelPopupActive(type) is { IsOpened: true } panel ? panel : null;

    [return: AliveOrNull]
    public MainMenuUGUIBase? GetCurrentPanel() => GetPanelPopupActive(CurrentWindow);

    /// <summary>Opens a panel over the current one, which stays visible.</summary>
    /// <param name="whenBack">Called once, when the player returns to the new panel from a later one.</param>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupAndKeepParent(MainMenuPanelType type, Action? whenBack = null)
    {
        var panel = GetPanelPopup(type);
        if (panel == null) _way.Clear();
        else GoOnTo(panel, whenBack);
        return panel;
    }

    /// <summary>Opens a panel over the current one, and calls back when the player returns to the current one.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupAndKeepParent2(MainMenuPanelType type, Action? whenBack = null)
    {
        if (whenBack is not null && type != CurrentWindow && _way.Count > 0) _way[^1].WhenBack.Push(whenBack);
        return OpenPopupAndKeepParent(type);
    }

    /// <summary>Opens a panel in place of the current one, which opens again when the new one is closed.</summary>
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

    /// <summary>Closes all panels and opens this one.</summary>
    public void OpenPopupAndCloseAllParentBefore(MainMenuPanelType type, Action? whenBack = null)
    {
        if (GetPanelPopup(type) is not { } panel || type == CurrentWindow) return;
        CloseAll();
        GoOnTo(panel, whenBack);
    }

    /// <summary>Closes the topmost panel and returns to the previous one.</summary>
    public void CloseCurrentPopupAndOpenOrigin()
    {
        if (GetPanelPopup(CurrentWindow) is not { } current)
        {
            CloseAll();
            return;
        }
        if (!current.CanClose) return;
        var origin = GetPanelPopup(OriginWindow);
        // If the previous panel was hidden, only that one is animated, as it appears.
        Hide(current, atOnce: origin != null && !origin.IsOpened);
        _way.RemoveAt(_way.Count - 1);
        Log.Guard(() => ComeBackTo(origin), "return to a panel");
        MainMenuCanvas.Instance?.CheckToShowTopBar();
        GoOnFromPressed();
        Log.Guard(current.OnAfterClose, "end of a panel");
    }

    /// <summary>Closes this panel wherever it is in the panel history. Panels that were opened over it stay open.</summary>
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

    /// <summary>Called by the back button, and usually by the back key.</summary>
    public void BackGlobalWindow()
    {
        if (PopupManager_uGUI.Instance.MustWaitAnim) return;
        if (CurrentWindow == MainMenuPanelType.MainScreen)
        {
            QuitQuestion.AskQuit();
            return;
        }
        // In the hub, going back always ends at the home screen.
        if (_way.Count == 1 && SceneManager.Instance.CurrentScene == NameScene.SceneDemo) _way.Insert(0, new Step(MainMenuPanelType.MainScreen));
        // A notification is drawn over panels that were opened later.
        var seen = GetOpenPanel(MainMenuPanelType.Notification) ?? GetCurrentPanel();
        if (seen.OrNull() is not { } panel) AppSignals.EscapeButton.Post();
        else if (!panel.IgnoreBackGlobal) panel.Close();
    }

    /// <summary>Returns the one of these panels that is latest in the panel history, or None.</summary>
    internal MainMenuPanelType LastOnTheWay(ICollection<MainMenuPanelType> types) => _way.FindLast(step => types.Contains(step.Type))?.Type ?? default;

    /// <summary>Draws the panels that were opened after this one in front.</summary>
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

    /// <summary>Stores the focused control, for when the player returns to the panel.</summary>
    private void NotePressed()
    {
        if (_way.Count > 0 && World.Pointers.Focus.Control.OrNull() is { } pressed and not InputField) _way[^1].Pressed = pressed;
    }

    /// <summary>Sets the focus to the control that the player left the panel with, unless the player is typing in a text field.</summary>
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
        // The panel is destroyed after its closing animation. Until then, opening this type again has to create a new panel.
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

    /// <summary>Entry of the panel history.</summary>
    private sealed record Step(MainMenuPanelType Type)
    {
        /// <summary>Callbacks for returning to this panel. Each return calls and removes the latest one.</summary>
        public Stack<Action> WhenBack { get; } = new();

        /// <summary>Control that had the focus when the player left the panel. Direction keys continue from there on return.</summary>
        public Control? Pressed { get; set; }
    }
}
