using R3;

namespace Eightfold;

/// <summary>Shows popups that come together one after another, each when the screen is free for it.</summary>
public sealed class QueueShowPopup : SceneComponent
{
    private readonly List<(MainMenuPanelType Type, Action? Show)> _waiting = [];

    /// <summary>While one of these is open, all others wait, whatever the player looks at over it.</summary>
    public List<MainMenuPanelType> AllPopupMustWait { get; } = [];

    /// <summary>These come after all others, in this order.</summary>
    public List<MainMenuPanelType> AllPopupMustLast { get; } = [];

    /// <summary>
    /// These lead elsewhere, or claim something. Nobody is called away from a battle and from what it has brought, nor from the title: they come in the hub.
    /// </summary>
    public List<MainMenuPanelType> AllPopupOnlyInHub { get; } = [];

    /// <summary>An animation plays that nothing may cover.</summary>
    public ReactiveProperty<bool> MustWaitAnim { get; } = new();

    /// <summary>Called each time the last one has been shown.</summary>
    public Action? QueueEmpty { get; set; }

    public bool HaveAnyQueuePopup => Next >= 0;

    /// <summary>The place of the first whose time has come; -1 for none.</summary>
    private int Next
    {
        get
        {
            var isInHub = MainMenuCanvas.Instance?.TopBar.OrNull() is not null;
            for (var i = 0; i < _waiting.Count; i++)
                if (isInHub || !AllPopupOnlyInHub.Contains(_waiting[i].Type))
                    return i;
            return -1;
        }
    }

    /// <param name="menuPanelType">The panel that the action opens.</param>
    public void ShowPopupQueue(MainMenuPanelType menuPanelType, Action? action)
    {
        var place = Place(menuPanelType);
        var before = _waiting.FindLastIndex(waiting => Place(waiting.Type) <= place);
        _waiting.Insert(before + 1, (menuPanelType, action));
    }

    protected override void OnEveryFrame()
    {
        var place = Next;
        if (place < 0 || MustWaitPopup(_waiting[place].Type)) return;
        var next = _waiting[place];
        try
        {
            next.Show?.Invoke();
        }
        finally
        {
            // It counts as waiting while it runs; others may have come before it meanwhile.
            _waiting.Remove(next);
        }
        if (!HaveAnyQueuePopup) QueueEmpty?.Invoke();
    }

    private bool MustWaitPopup(MainMenuPanelType type)
    {
        if (MustWaitAnim.Value) return true;
        if (MainMenuCanvas.Instance is not { } canvas) return true;
        return AllPopupMustWait.Exists(static open => MainMenuCanvas.Instance.ControllerPanel.GetOpenPanel(open) is not null)
            || canvas.ControllerPanel.GetPanelPopupActive(type) is { IsActive: true };
    }

    private int Place(MainMenuPanelType type) => AllPopupMustLast.LastIndexOf(type);
}
