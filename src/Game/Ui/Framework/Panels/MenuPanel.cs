using System.Numerics;

namespace Eightfold;

/// <summary>Screen or popup of the menus. <see cref="PanelManager"/> opens it by its type and closes it.</summary>
public abstract class MenuPanel : BaseSceneBehaviour
{
    private double _keysIgnoredUntil;

    public PanelType WindowType { get; internal set; }

    public PanelKind WindowKind { get; set; }

    /// <summary>Whether the back key is ignored.</summary>
    public bool IgnoresBackKey { get => field || World.Time.UnscaledNow < _keysIgnoredUntil; set; }

    /// <summary>Whether the panel is destroyed on closing, and created again for its next use.</summary>
    public bool DestroysOnClose { get; set; }

    /// <summary>False as soon as the panel starts to close, even if its closing animation is still visible.</summary>
    public bool IsOpened
    {
        get;
        private protected set
        {
            field = value;
            MenuSignals.PanelToggled.Post(this);
        }
    }

    /// <summary>Whether the player has returned to this panel from a later one. The panel then keeps its state.</summary>
    protected internal bool IsReturning { get; internal set; }

    /// <summary>Whether the back key and buttons can close the panel.</summary>
    public virtual bool CanClose => true;

    /// <summary>Whether presses beside the panel's elements are blocked. Otherwise, they reach the panels below.</summary>
    protected internal virtual bool BlocksPressesBelow => true;

    /// <summary>Shows the panel. To open a panel by its type, use <see cref="PanelManager"/>.</summary>
    public abstract void Open();

    /// <summary>Closes the topmost panel, which is usually this one, and returns to the previous one.</summary>
    public abstract void Close();

    /// <summary>Hides the panel without changing the panel history.</summary>
    public abstract void HideWithAnimation();

    /// <summary>Hides the panel without animation or sound, and without changing the panel history.</summary>
    public void CloseInstantly()
    {
        IsOpened = false;
        Object.ActiveSelf = false;
        FinishClosing();
    }

    /// <summary>
    /// Finds the element that the tutorial points at: by the path of its object, or by a name that the panel defines.
    /// Null if it doesn't exist now.
    /// </summary>
    public virtual UiTransform? FindTutorialTarget(string target) => Find(Object, target)?.Transform as UiTransform;

    /// <summary>Closes the panel wherever it is in the panel history. Panels that were opened over it stay open.</summary>
    protected void CloseThis() => MainMenuCanvas.Instance?.Panels.Close(this);

    /// <summary>Closes the panel together with the popups over it.</summary>
    protected void CloseWithPopups()
    {
        MainMenuCanvas.Instance?.ClosePopups();
        CloseThis();
    }

    /// <summary>Ignores key presses for some seconds, because the player may have meant them for the battle.</summary>
    protected void IgnoreKeys(float seconds)
    {
        _keysIgnoredUntil = World.Time.UnscaledNow + seconds;
        World.Pointers.Focus.OnWindowShown(Object, seconds);
    }

    /// <summary>Closes the panel at this server time, in seconds.</summary>
    protected void CloseAt(long endTime) => After(Wait.For(() => GameManager.GetCurrentTime() >= endTime), CloseThis);

    /// <summary>Called each time the panel opens.</summary>
    protected virtual void OnShow() { }

    /// <summary>Called each time the panel has disappeared.</summary>
    protected virtual void OnHide() { }

    /// <summary>Called after the panel was closed and the previous one was opened again.</summary>
    protected internal virtual void OnAfterClose() { }

    /// <summary>
    /// Called while the panel is open, whenever the server has sent parts of the account again, for example after a
    /// reconnect. Panels update what they show of the account, and keep the player's selection and input.
    /// </summary>
    protected internal virtual void OnAccountReloaded() { }

    /// <summary>
    /// Finds a descendant by a path of object names, each of them at any depth below the previous one. A number is a
    /// child index: "cards/0" is the first card.
    /// </summary>
    [return: AliveOrNull]
    internal static SceneObject? Find(SceneObject parent, ReadOnlySpan<char> path)
    {
        foreach (var range in path.Split('/'))
        {
            var name = path[range];
            var found = !int.TryParse(name, out var index) ? FindName(parent.Transform, name)
                : index < parent.Transform.ChildCount ? parent.Transform.Child(index).Object
                : null;
            if (found == null) return null;
            parent = found;
        }
        return parent;
    }

    [return: AliveOrNull]
    private static SceneObject? FindName(Transform parent, ReadOnlySpan<char> name)
    {
        if (parent.Object.Child(name) is { } child) return child;
        for (var i = 0; i < parent.ChildCount; i++)
            if (FindName(parent.Child(i), name) is { } descendant)
                return descendant;
        return null;
    }

    /// <summary>Returns a stored callback and clears it first, so that it runs only once and may store a new one.</summary>
    private protected static Action? TakeCallback(ref Action? callback)
    {
        var result = callback;
        callback = null;
        return result;
    }

    private protected void Activate()
    {
        IsOpened = true;
        Transform.SetAsLastSibling();
        if (!IsReturning) ScrollToStart();
        Object.ActiveSelf = true;
        World.Painter.WaitForImagesInNextFrame();
        OnShow();
    }

    private protected void FinishClosing()
    {
        OnHide();
        if (DestroysOnClose) Object.Destroy();
    }

    private void ScrollToStart()
    {
        var views = new List<ScrollView>();
        Object.GetAllInChildren(views, includeInactive: true);
        foreach (var view in views) view.ScrollTo(Vector2.Zero);
    }
}
