namespace Eightfold;

/// <summary>A screen or popup of the menus. <see cref="PanelUGUIControl"/> opens it by its type, and closes it again.</summary>
public abstract class MainMenuUGUIBase : BaseSceneBehaviour
{
    public MainMenuPanelType WindowType { get; internal set; }

    public PanelKind WindowKind { get; set; }

    /// <summary>The back key never closes it.</summary>
    public bool IgnoreBackGlobal { get; set; }

    /// <summary>It is made anew each time, instead of being kept for the next.</summary>
    public bool IsCanDestroyOnClose { get; set; }

    /// <summary>From opening to closing; on its way out it may still be seen.</summary>
    public bool IsOpened
    {
        get;
        private protected set
        {
            field = value;
            MenuSignals.PanelTurned.Post(this);
        }
    }

    /// <summary>What was opened in its place has led back to it: it goes on where it was left.</summary>
    protected internal bool IsBack { get; internal set; }

    /// <summary>Without, neither the back key nor a button closes it.</summary>
    public virtual bool CanClose => true;

    /// <summary>Without, presses beside what stands on it reach what lies below.</summary>
    protected internal virtual bool TakesAllPresses => true;

    /// <summary>Shows it. To open a panel by its type, ask <see cref="PanelUGUIControl"/>.</summary>
    public abstract void Open();

    /// <summary>Closes the panel on top, this one as a rule, and leads back to where it was opened from.</summary>
    public abstract void Close();

    /// <summary>Hides it and changes nothing else.</summary>
    public abstract void ClosePanelOnly();

    /// <summary>The same without motion or sound.</summary>
    public void CloseNotPlayAnimation()
    {
        IsOpened = false;
        Object.ActiveSelf = false;
        HasLeft();
    }

    /// <summary>Where on it something is done: the place of an element below it, or a word that the screen knows. Null while it isn't there.</summary>
    public virtual UiTransform? WayTo(string what) => Find(Object, what)?.Transform as UiTransform;

    /// <summary>Closes it wherever it stands on the way; what was opened over it stays.</summary>
    protected void Withdraw() => MainMenuCanvas.Instance?.ControllerPanel.Close(this);

    /// <summary>The same for a screen that is over: what lies over it is about it.</summary>
    protected void WithdrawWithPopups()
    {
        MainMenuCanvas.Instance?.ClosePopups();
        Withdraw();
    }

    /// <summary>Closes it once that is over which it is about.</summary>
    protected void WithdrawAt(long end) => After(Wait.For(() => GameManager.GetCurrentTime() >= end), Withdraw);

    /// <summary>Each time it is opened.</summary>
    protected virtual void OnShow() { }

    /// <summary>Each time it has left the screen.</summary>
    protected virtual void OnHide() { }

    /// <summary>Each time it was closed and what lay below is back.</summary>
    protected internal virtual void OnAfterClose() { }

    /// <summary>By names from above, however deep each lies; lists have places instead: "cards/0" is the first card.</summary>
    [return: AliveOrNull]
    internal static SceneObject? Find(SceneObject below, ReadOnlySpan<char> path)
    {
        foreach (var part in path.Split('/'))
        {
            var name = path[part];
            var found = !int.TryParse(name, out var place) ? FindName(below.Transform, name)
                : place < below.Transform.ChildCount ? below.Transform.Child(place).Object
                : null;
            if (found == null) return null;
            below = found;
        }
        return below;
    }

    [return: AliveOrNull]
    private static SceneObject? FindName(Transform below, ReadOnlySpan<char> name)
    {
        if (below.Object.Child(name) is { } near) return near;
        for (var i = 0; i < below.ChildCount; i++)
            if (FindName(below.Child(i), name) is { } deeper)
                return deeper;
        return null;
    }

    /// <summary>Takes a stored callback out: it runs once, and may store the next one.</summary>
    private protected static Action? Take(ref Action? callback)
    {
        var taken = callback;
        callback = null;
        return taken;
    }

    private protected void Appear()
    {
        IsOpened = true;
        Transform.SetAsLastSibling();
        Object.ActiveSelf = true;
        OnShow();
    }

    private protected void HasLeft()
    {
        OnHide();
        if (IsCanDestroyOnClose) Object.Destroy();
    }
}
