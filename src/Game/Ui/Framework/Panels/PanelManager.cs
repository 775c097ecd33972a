namespace Eightfold;

/// <summary>
/// Opens the screens and popups of a scene by their type. Keeps a history of panels, through which closing returns to
/// the previous one.
/// </summary>
public sealed class PanelManager : SceneComponent
{
    private const string PanelFolder = "ui/main_panel/";
    private readonly Dictionary<PanelType, MenuPanel> _panels = [];

    /// <summary>Panel history, the topmost panel last. Each type occurs only once, so that going back can't loop.</summary>
    private readonly List<Entry> _history = [];

    private RequestBlocker? _requestBlocker;

    /// <summary>Blocks all panels during a request.</summary>
    public RequestBlocker RequestBlocker =>
        _requestBlocker.OrNull()
            ?? (_requestBlocker = World.Assets.Template("ui/ignore_panel/WaitingOpCode")!.CreateInactive(Transform).Get<RequestBlocker>()!);

    /// <summary>Whether a request blocks the screen.</summary>
    public bool IsBlockedByRequest => _requestBlocker.OrNull()?.IsActive == true;

    /// <summary>The topmost panel, which the back key closes.</summary>
    public PanelType CurrentPanel => _history.Count > 0 ? _history[^1].Type : PanelType.None;

    /// <summary>The panel that appears when the topmost one is closed.</summary>
    public PanelType PreviousPanel => _history.Count > 1 ? _history[^2].Type : PanelType.None;

    /// <summary>Whether the panel has a template. Others are replaced by a placeholder.</summary>
    public static bool HasTemplate(PanelType type) => World.Assets.ReadText($"{PanelFolder}{type}.xml") is not null;

    /// <summary>Starts the panel history with a panel that the scene already shows.</summary>
    public void SetRootPanel(PanelType mainScreen)
    {
        _history.Clear();
        _history.Add(new Entry(mainScreen));
    }

    /// <summary>Returns the panel of this type without opening it, and creates it if necessary. Null only for None.</summary>
    [return: AliveOrNull]
    public MenuPanel? GetOrCreatePanel(PanelType type)
    {
        if (type == PanelType.None) return null;
        return FindCreatedPanel(type) ?? (_panels[type] = CreatePanel(type));
    }

    /// <summary>Returns the panel as its class; null if it is only a placeholder.</summary>
    [return: AliveOrNull]
    public T? GetOrCreatePanelAs<T>(PanelType type) where T : MenuPanel => GetOrCreatePanel(type) as T;

    /// <summary>Returns the panel if it was created before, open or not.</summary>
    [return: AliveOrNull]
    public MenuPanel? FindCreatedPanel(PanelType type) => _panels.GetValueOrDefault(type).OrNull();

    /// <summary>Returns the panel if it is open, anywhere in the panel history.</summary>
    [return: AliveOrNull]
    public MenuPanel? GetOpenPanel(PanelType type) => FindCreatedPanel(type) is { IsOpened: true } panel ? panel : null;

    [return: AliveOrNull]
    public MenuPanel? GetCurrentPanel() => FindCreatedPanel(CurrentPanel);

    /// <summary>Opens a panel over the current one, which stays visible.</summary>
    /// <param name="onReturn">Called once, when the player returns to the new panel from a later one.</param>
    [return: AliveOrNull]
    public MenuPanel? OpenOver(PanelType type, Action? onReturn = null)
    {
        var panel = GetOrCreatePanel(type);
        if (panel == null) _history.Clear();
        else OpenNext(panel, onReturn);
        return panel;
    }

    /// <summary>Opens a panel over the current one. The callback is called when the player returns from the new panel to the current one.</summary>
    [return: AliveOrNull]
    public MenuPanel? OpenOverAndNotify(PanelType type, Action? onReturn = null)
    {
        if (onReturn is not null && type != CurrentPanel && _history.Count > 0) _history[^1].ReturnCallbacks.Push(onReturn);
        return OpenOver(type);
    }

    /// <summary>Opens a panel in place of the current one, which opens again when the new one is closed.</summary>
    [return: AliveOrNull]
    public MenuPanel? OpenInPlace(PanelType type, Action? onReturn = null)
    {
        var panel = GetOrCreatePanel(type);
        if (panel == null || type == CurrentPanel) return panel;
        StoreFocus();
        if (GetCurrentPanel() is { } current) Hide(current, skipsAnimation: true);
        OpenNext(panel, onReturn);
        return panel;
    }

    /// <summary>Closes all panels and opens another.</summary>
    public void CloseAllAndOpen(PanelType type, Action? onReturn = null)
    {
        if (GetOrCreatePanel(type) is not { } panel || type == CurrentPanel) return;
        CloseAll();
        OpenNext(panel, onReturn);
    }

    /// <summary>Closes the topmost panel and returns to the previous one.</summary>
    public void CloseCurrent()
    {
        if (GetOrCreatePanel(CurrentPanel) is not { } current)
        {
            CloseAll();
            return;
        }
        if (!current.CanClose) return;
        var previous = GetOrCreatePanel(PreviousPanel);
        // If the previous panel was hidden, the current one disappears without an animation, and only the previous one is animated.
        Hide(current, skipsAnimation: previous != null && !previous.IsOpened);
        _history.RemoveAt(_history.Count - 1);
        Log.Guard(() => ReturnTo(previous), "returning to a panel");
        MainMenuCanvas.Instance?.UpdateTopBar();
        RestoreFocus();
        Log.Guard(current.OnAfterClose, "closing a panel");
    }

    /// <summary>Closes this panel wherever it is in the panel history. Panels that were opened over it stay open.</summary>
    public void Close(MenuPanel panel)
    {
        if (panel.WindowType == CurrentPanel) CloseCurrent();
        else if (panel.IsOpened)
        {
            _history.RemoveAll(entry => entry.Type == panel.WindowType);
            Hide(panel, skipsAnimation: true);
            panel.OnAfterClose();
        }
    }

    /// <summary>Called by the back button, and usually by the back key.</summary>
    public void GoBack()
    {
        if (PopupManager.Instance.IsInputLocked) return;
        if (CurrentPanel == PanelType.MainScreen)
        {
            QuitQuestion.AskQuit();
            return;
        }
        // In the hub, going back always ends at the home screen.
        if (_history.Count == 1 && SceneManager.Instance.CurrentScene == SceneName.SceneDemo) _history.Insert(0, new Entry(PanelType.MainScreen));
        // A notification is drawn over panels that were opened later.
        var topPanel = GetOpenPanel(PanelType.Dialog) ?? GetCurrentPanel();
        if (topPanel.OrNull() is not { } panel) AppSignals.BackKeyPressed.Post();
        else if (!panel.IgnoresBackKey) panel.Close();
    }

    /// <summary>Returns the latest entry of the panel history that has one of these types; None if there is none.</summary>
    internal PanelType FindLatest(ICollection<PanelType> types) => _history.FindLast(entry => types.Contains(entry.Type))?.Type ?? default;

    /// <summary>Draws all panels in front that were opened after this one.</summary>
    internal void DrawLaterPanelsInFront(PanelType type)
    {
        for (var i = _history.FindIndex(entry => entry.Type == type) + 1; i < _history.Count; i++)
            FindCreatedPanel(_history[i].Type)?.Transform.SetAsLastSibling();
    }

    /// <summary>Lets open panels update themselves, because the parts of the account that they show were replaced.</summary>
    protected override void OnCreated() => AccountSignals.PartsRequestAnswered.Listen(this, answer =>
    {
        if (!answer.IsSuccess) return;
        foreach (var panel in _panels.Values.ToArray())
            if (panel != null && panel.IsOpened)
                Log.Guard(panel.OnAccountReloaded, $"{panel.WindowType} after the account was reloaded");
    });

    /// <summary>Opens a panel and moves it to the top of the panel history.</summary>
    private void OpenNext(MenuPanel panel, Action? onReturn)
    {
        if (panel.WindowType != CurrentPanel)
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
        if (!ReferenceEquals(focused, focus.Control)) focus.SetInvisibly(focused);
    }

    private void ReturnTo(MenuPanel? previous)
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

    private void Hide(MenuPanel panel, bool skipsAnimation)
    {
        // The panel is destroyed after its closing animation. Until then, opening this type again has to create a new panel.
        if (panel.DestroysOnClose) _panels.Remove(panel.WindowType);
        if (skipsAnimation) panel.CloseInstantly();
        else panel.HideWithAnimation();
    }

    private MenuPanel CreatePanel(PanelType type)
    {
        var template = SceneAssetCache.Instance.Load<Template>(PanelFolder, type.ToString())
            ?? World.Assets.Template(PanelFolder + "placeholder")!;
        var panel = template.CreateInactive(Transform).Get<MenuPanel>()!;
        panel.WindowType = type;
        if (panel.BlocksPressesBelow && panel.Object.Get<Graphic>() == null) panel.Object.Add<Image>(static background => background.Color = default);
        return panel;
    }

    /// <summary>Entry of the panel history.</summary>
    private sealed record Entry(PanelType Type)
    {
        /// <summary>Callbacks for returning to this panel. Each return calls and removes the latest one.</summary>
        public Stack<Action> ReturnCallbacks { get; } = new();

        /// <summary>Control that had the focus when the player left the panel. Direction keys continue from there on return.</summary>
        public Control? LastFocused { get; set; }
    }
}
