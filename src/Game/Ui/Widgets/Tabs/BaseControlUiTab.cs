namespace Eightfold;

/// <summary>Tab bar with one page per tab, of which one is open.</summary>
public class BaseControlUiTab : SceneComponent
{
    [FromTemplate] protected BaseTabNoel[] AllTabButton { get; private set; } = [];

    public virtual void Init()
    {
        foreach (var tab in AllTabButton) tab.Init(this);
    }

    /// <summary>Updates all pages.</summary>
    public void Refresh()
    {
        foreach (var tab in AllTabButton) tab.Content.OrNull()?.Refresh();
    }

    public virtual void Focus(BaseTabNoel tab)
    {
        foreach (var other in AllTabButton)
            if (other == tab) other.Focus();
            else other.UnFocus();
    }
}

/// <summary>Tab of a <see cref="BaseControlUiTab"/>. Subclasses define its appearance.</summary>
public abstract class BaseTabNoel : SceneComponent
{
    private BaseControlUiTab _controlTab = null!;

    [FromTemplate] public BaseTabContent? Content { get; private set; }

    public void Init(BaseControlUiTab control) => _controlTab = control;

    public void ClickButton()
    {
        _controlTab.Focus(this);
        Content.OrNull()?.Refresh();
    }

    public abstract void Focus();

    public abstract void UnFocus();

    /// <summary>Shows or hides the red dot on the tab.</summary>
    public abstract void SetNotification(bool isActive);
}

/// <summary>Page of a tab.</summary>
public abstract class BaseTabContent : SceneComponent
{
    /// <summary>Whether the tab needs a red dot.</summary>
    public abstract bool IsNotification { get; }

    public abstract void Refresh();

    public abstract void TryShowNoti();

    protected abstract void Init();

    protected override void OnCreated() => Init();
}
