namespace Eightfold;

/// <summary>A screen or popup of the menus. <see cref="PanelUGUIControl"/> opens it by its type, and closes it again.</summary>
public abstract class MainMenuUGUIBase : BaseSceneBehaviour
{
    public MainMenuPanelType WindowType { get; internal set; }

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
            SceneDemo.ShowBackgroundScene(WindowType, !value);
        }
    }

    /// <summary>Without, neither the back key nor a button closes it.</summary>
    public virtual bool CanClose => true;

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

    /// <summary>Closes it wherever it stands on the way; what was opened over it stays.</summary>
    protected void Withdraw() => MainMenuCanvas.Instance?.ControllerPanel.Close(this);

    /// <summary>Each time it is opened.</summary>
    protected virtual void OnShow() { }

    /// <summary>Each time it has left the screen.</summary>
    protected virtual void OnHide() { }

    /// <summary>Each time it was closed and what lay below is back.</summary>
    protected internal virtual void OnAfterClose() { }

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
