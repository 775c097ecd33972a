namespace Eightfold;

/// <summary>Tab bar with one page per tab, of which one is open.</summary>
public class TabBar : SceneComponent
{
    [FromTemplate] protected BaseTab[] AllTabs { get; private set; } = [];

    public virtual void Init()
    {
        foreach (var tab in AllTabs) tab.Init(this);
    }

    /// <summary>Updates all pages.</summary>
    public void Refresh()
    {
        foreach (var tab in AllTabs) tab.Content.OrNull()?.Refresh();
    }

    /// <summary>Selects a tab.</summary>
    public virtual void Focus(BaseTab tab)
    {
        foreach (var other in AllTabs)
            if (other == tab) other.Focus();
            else other.Unfocus();
    }
}

/// <summary>Tab of a <see cref="TabBar"/>. Subclasses define its appearance.</summary>
public abstract class BaseTab : SceneComponent
{
    private TabBar _tabBar = null!;

    [FromTemplate] public TabPage? Content { get; private set; }

    public void Init(TabBar tabBar) => _tabBar = tabBar;

    public void ClickButton()
    {
        _tabBar.Focus(this);
        Content.OrNull()?.Refresh();
    }

    /// <summary>Shows the tab as selected.</summary>
    public abstract void Focus();

    /// <summary>Shows the tab as not selected.</summary>
    public abstract void Unfocus();

    /// <summary>Shows or hides the red dot on the tab.</summary>
    public abstract void SetBadge(bool isActive);
}

/// <summary>Page of a tab.</summary>
public abstract class TabPage : SceneComponent
{
    /// <summary>Whether the tab needs a red dot.</summary>
    public abstract bool HasBadge { get; }

    public abstract void Refresh();

    public abstract void UpdateBadge();

    protected abstract void Init();

    protected override void OnCreated() => Init();
}
