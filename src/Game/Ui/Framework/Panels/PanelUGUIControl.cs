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
    private readonly List<Entry> _history = [];

    private WaitingOpCode? _requestBlocker;

    /// <summary>Blocks all panels during a request.</summary>
    public WaitingOpCode RequestBlocker =>
        _requestBlocker.OrNull() ?? (_requestBlocker = World.Assets.Template("ui/ignore_panel/WaitingOpCode")!.CreateInactive(Transform).Get<WaitingOpCode>()!);

    /// <summary>Whether a request blocks the screen.</summary>
    public bool IsBlockedByRequest => _requestBlocker.OrNull()?.IsActive == true;

    /// <summary>The topmost panel, which the back key closes.</summary>
    public MainMenuPanelType CurrentWindow => _history.Count > 0 ? _history[^1].Type : MainMenuPanelType.None;

    /// <summary>The panel that appears when the topmost one is closed.</summary>
    public MainMenuPanelType PreviousWindow => _history.Count > 1 ? _history[^2].Type : MainMenuPanelType.None;

    /// <summary>Whether the panel has a template. Others are replaced by a placeholder.</summary>
    public static bool HasTemplate(MainMenuPanelType type) => World.Assets.ReadText($"{PanelFolder}{type}.xml") is not null;

    /// <summary>Starts the panel history with a panel that the scene already shows.</summary>
    public void SetRootPanel(MainMenuPanelType mainScreen)
    {
        _history.Clear();
        _history.Add(new Entry(mainScreen));
    }

    /// <summary>Returns the panel of this type without opening it, and creates it if necessary. Null only for None.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? GetPanelPopup(MainMenuPanelType type)
    {
        if (type == MainMenuPanelType.None) return null;
        return FindCreatedPanel(type) ?? (_panels[type] = CreatePanel(type));
    }

    /// <summary>Returns the panel as its class; null if it is only a placeholder.</summary>
    [return: AliveOrNull]
    public T? GetPanelControl<T>(MainMenuPanelType type) where T : MainMenuUGUIBase => GetPanelPopup(type) as T;

    /// <summary>Returns the panel if it was created before, open or not.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? FindCreatedPanel(MainMenuPanelType type) => _panels.GetValueOrDefault(type).OrNull();

    /// <summary>Returns the panel if it is open, anywhere in the panel history.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? GetOpenPanel(MainMenuPanelType type) => FindCreatedPanel(type) is { IsOpened: true } panel ? panel : null;

    [return: AliveOrNull]
    public MainMenuUGUIBase? GetCurrentPanel() => FindCreatedPanel(CurrentWindow);

    /// <summary>Opens a panel over the current one, which stays visible.</summary>
    /// <param name="onReturn">Called once, when the player returns to the new panel from a later one.</param>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupAndKeepParent(MainMenuPanelType type, Action? onReturn = null)
    {
        var panel = GetPanelPopup(type);
        if (panel == null) _history.Clear();
        else OpenNext(panel, onReturn);
        return panel;
    }

    /// <summary>Opens a panel over the current one, and calls back when the player returns to the current one.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupAndKeepParent2(MainMenuPanelType type, Action? onReturn = null)
    {
        if (onReturn is not null && type != CurrentWindow && _history.Count > 0) _history[^1].ReturnCallbacks.Push(onReturn);
        return OpenPopupAndKeepParent(type);
    }

    /// <summary>Opens a panel in place of the current one, which opens again when the new one is closed.</summary>
    [return: AliveOrNull]
    public MainMenuUGUIBase? OpenPopupAndCloseParent(MainMenuPanelType type, Action? onReturn = null)
    {
        var panel = GetPanelPopup(type);
        if (panel == null || type == CurrentWindow) return panel;
        StoreFocus();
        if (GetCurrentPanel() is { } current) Hide(current, skipsAnimation: true);
        OpenNext(panel, onReturn);
        return panel;
    }

    /// <summary>Closes all panels and opens another.</summary>
    public void OpenPopupAndCloseAllParentBefore(MainMenuPanelType type, Action? onReturn = null)
    {
        if (GetPanelPopup(type) is not { } panel || type == CurrentWindow) return;
        CloseAll();
        OpenNext(panel, onReturn);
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
        var previous = GetPanelPopup(PreviousWindow);
        // If the previous panel was hidden, only that one is animated, as it appears.
        Hide(current, skipsAnimation: previous != null && !previous.IsOpened);
        _history.RemoveAt(_history.Count - 1);
        Log.Guard(() => ReturnTo(previous), "returning to a panel");
        MainMenuCanvas.Instance?.CheckToShowTopBar();
        RestoreFocus();
        Log.Guard(current.OnAfterClose, "closing a panel");
    }

    /// <summary>Closes this panel wherever it is in the panel history. Panels that were opened over it stay open.</summary>
    public void Close(MainMenuUGUIBase panel)
    {
        if (panel.WindowType == CurrentWindow) CloseCurrentPopupAndOpenOrigin();
        else if (panel.IsOpened)
        {
            _history.RemoveAll(entry => entry.Type == panel.WindowType);
            Hide(panel, skipsAnimation: true);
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
        if (_history.Count == 1 && SceneManager.Instance.CurrentScene == SceneName.SceneDemo) _history.Insert(0, new Entry(MainMenuPanelType.MainScreen));
        // A notification is drawn over panels that were opened later.
        var topPanel = GetOpenPanel(MainMenuPanelType.Notification) ?? GetCurrentPanel();
        if (topPanel.OrNull() is not { } panel) AppSignals.EscapeButton.Post();
        else if (!panel.IgnoresBackKey) panel.Close();
    }

    /// <summary>Returns the panel of these types that was opened last and is still in the panel history, or None.</summary>
    internal MainMenuPanelType FindLatest(ICollection<MainMenuPanelType> types) => _history.FindLast(entry => types.Contains(entry.Type))?.Type ?? default;

    /// <summary>Draws all panels in front that were opened after this one.</summary>
    internal void DrawLaterPanelsInFront(MainMenuPanelType type)
    {
        for (var i = _history.FindIndex(entry => entry.Type == type) + 1; i < _history.Count; i++)
            FindCreatedPanel(_history[i].Type)?.Transform.SetAsLastSibling();
    }

    private void OpenNext(MainMenuUGUIBase panel, Action? onReturn)
    {
        if (panel.WindowType != CurrentWindow)
        {
            var index = _history.FindIndex(entry => entry.Type == panel.WindowType);
            var entry = index < 0 ? new Entry(panel.WindowType) : _history[index];
            if (index >= 0) _history.RemoveAt(index);
            StoreFocus();
            _history.Add(entry);
            if (onReturn is not null) entry.ReturnCallbacks.Push(onReturn);
        }
        panel.IsReturning = false;
        panel.Open();
        panel.Transform.SetAsLastSibling();
    }

    /// <summary>Stores the focused control, for when the player returns to the panel.</summary>
    private void StoreFocus()
    {
        if (_history.Count > 0 && World.Pointers.Focus.Control.OrNull() is { } focused and not InputField) _history[^1].LastFocused = focused;
    }

    /// <summary>Sets the focus to the control that the player left the panel with, unless the player is typing in a text field.</summary>
    private void RestoreFocus()
    {
        var focus = World.Pointers.Focus;
        if (focus.Control.OrNull() is InputField { IsUsable: true } || _history.Count == 0 || _history[^1].LastFocused.OrNull() is not { } focused) return;
        if (!ReferenceEquals(focused, focus.Control)) focus.StartFrom(focused);
    }

    private void ReturnTo(MainMenuUGUIBase? previous)
    {
        if (previous == null) return;
        previous.IsReturning = true;
        previous.Open();
        if (_history.Count > 0 && _history[^1].ReturnCallbacks.TryPop(out var onReturn)) onReturn();
    }

    private void CloseAll()
    {
        foreach (var panel in _panels.Values.ToArray())
            if (panel != null && panel.IsOpened)
                Hide(panel, skipsAnimation: true);
    }

    private void Hide(MainMenuUGUIBase panel, bool skipsAnimation)
    {
        // The panel is destroyed after its closing animation. Until then, opening this type again has to create a new panel.
        if (panel.DestroysOnClose) _panels.Remove(panel.WindowType);
        if (skipsAnimation) panel.CloseNotPlayAnimation();
        else panel.ClosePanelOnly();
    }

    private MainMenuUGUIBase CreatePanel(MainMenuPanelType type)
    {
        var template = LoadResourcesController.Instance.Load<Template>(PanelFolder, type.ToString())
            ?? World.Assets.Template(PanelFolder + "placeholder")!;
        var panel = template.CreateInactive(Transform).Get<MainMenuUGUIBase>()!;
        panel.WindowType = type;
        if (panel.BlocksPressesBelow && panel.Object.Get<Graphic>() == null) panel.Object.Add<Image>(static background => background.Color = default);
        return panel;
    }

    /// <summary>Entry of the panel history.</summary>
    private sealed record Entry(MainMenuPanelType Type)
    {
        /// <summary>Callbacks for returning to this panel. Each return calls and removes the latest one.</summary>
        public Stack<Action> ReturnCallbacks { get; } = new();

        /// <summary>Control that had the focus when the player left the panel. Direction keys continue from there on return.</summary>
        public Control? LastFocused { get; set; }
    }
}
