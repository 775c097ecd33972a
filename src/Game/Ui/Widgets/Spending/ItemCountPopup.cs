namespace Eightfold;

/// <summary>Popup that converts an item into others. The player selects the amount.</summary>
public abstract class ItemCountPopup : AnimatedPanel
{
    protected const int MaxPerRequest = 10;

    private Action? _onSuccess;

    /// <summary>Number of times that the popup was opened. Tells whether a response still belongs to the item on screen.</summary>
    private int _openCount;

    protected Resource Item { get; private set; } = Resource.None;

    [FromTemplate] protected Text TitleName { get; set; } = null!;
    [FromTemplate] protected Text Description { get; set; } = null!;
    [FromTemplate] protected CountSelector Count { get; set; } = null!;

    /// <summary>Controls that are disabled during the request.</summary>
    [FromTemplate] private UiGroup Choice { get; set; } = null!;

    /// <summary>Converts the selected amount of the item. Called by the template.</summary>
    public void OnClickCombine()
    {
        // Disabled during the request, so that the amount can't change until the response.
        Choice.Interactable = false;
        var (openCount, onSuccess, item) = (_openCount, _onSuccess, Item);
        Send(item, Count.Value, reward =>
        {
            // If the popup was closed or opened for another item during the request, it isn't closed here.
            var isShownHere = openCount == _openCount && IsOpened && TryShowRewards(reward);
            if (openCount == _openCount && !isShownHere) CloseThis();
            onSuccess?.Invoke();
            if (!isShownHere) PopupManager.Instance.ShowRewardPopup(reward.Equipment, reward.Resources, container: IconHelper.GetIcon(item));
        }, () =>
        {
            if (openCount == _openCount) Choice.Interactable = true;
        });
    }

    /// <param name="max">Maximum amount; 0 if the player doesn't have enough for one.</param>
    protected void Init(Resource item, long max, Action? onSuccess)
    {
        (Item, _onSuccess) = (item, onSuccess);
        _openCount++;
        Count.Init((int)Math.Clamp(max, 1, MaxPerRequest));
        Choice.Interactable = max > 0;
    }

    /// <param name="succeeded">Called with the rewards. If the request fails, <paramref name="refused"/> is called instead.</param>
    protected abstract void Send(Resource item, int count, Action<FullReward> succeeded, Action refused);

    /// <summary>Shows the rewards in this popup. Returns false to have them shown on the normal reward screen.</summary>
    protected internal virtual bool TryShowRewards(FullReward reward) => false;
}
