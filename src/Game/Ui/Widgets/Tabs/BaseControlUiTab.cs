namespace Eightfold;

/// <summary>Tabs with a page each, of which one is in front.</summary>
public class BaseControlUiTab : SceneComponent
{
    [FromTemplate] protected BaseTabNoel[] AllTabButton { get; private set; } = [];

    public virtual void Init()
    {
        foreach (var tab in AllTabButton) tab.Init(this);
    }

    /// <summary>Every page shows what is true now.</summary>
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

/// <summary>A tab of a <see cref="BaseControlUiTab"/>; how it looks is up to its screen.</summary>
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

    /// <summary>Says that there is something to do on its page.</summary>
    public abstract void SetNotification(bool isActive);
}

/// <summary>The page of a tab.</summary>
public abstract class BaseTabContent : SceneComponent
{
    public abstract bool IsNotification { get; }

    public abstract void Refresh();

    public abstract void TryShowNoti();

    protected abstract void Init();

    protected override void OnCreated() => Init();
}
