namespace Eightfold;

/// <summary>Popup that converts an item into others. The player selects the amount.</summary>
public abstract class ItemCountPopup : AnimatorUGUIPanel
{
    protected const int MostAtOnce = 10;

    private Action? _onSuccess;
    private int _timesOpened;

    protected Resource Item { get; private set; } = Resource.None;

    [FromTemplate] protected Text TitleName { get; set; } = null!;
    [FromTemplate] protected Text Description { get; set; } = null!;
    [FromTemplate] protected ItemCount Count { get; set; } = null!;

    /// <summary>Controls that are disabled during the request.</summary>
    [FromTemplate] private Group Choice { get; set; } = null!;

    public void OnClickCombine()
    {
        // Disabled during the request, so that the amount can't change until the response.
        Choice.Interactable = false;
        var (asked, onSuccess, item) = (_timesOpened, _onSuccess, Item);
        Send(item, Count.Value, reward =>
        {
            // In the meantime, the popup may have been closed or opened for another item. Then it isn't closed here.
            var isPresented = asked == _timesOpened && IsOpened && Present(reward);
            if (asked == _timesOpened && !isPresented) Withdraw();
            onSuccess?.Invoke();
            if (!isPresented) PopupManager_uGUI.Instance.ShowRewardPopup(reward.Items, reward.Rewards, wrapping: IconHelper.GetSpriteResource(item));
        }, () =>
        {
            if (asked == _timesOpened) Choice.Interactable = true;
        });
    }

    /// <param name="most">Maximum amount; 0 if the player doesn't have enough for one.</param>
    protected void Init(Resource item, long most, Action? onSuccess)
    {
        (Item, _onSuccess) = (item, onSuccess);
        _timesOpened++;
        Count.Init((int)Math.Clamp(most, 1, MostAtOnce));
        Choice.Interactable = most > 0;
    }

    /// <param name="done">Called with the rewards. If the request fails, <paramref name="refused"/> is called instead.</param>
    protected abstract void Send(Resource item, int count, Action<FullReward> done, Action refused);

    /// <summary>Shows the rewards in this popup. Returns false to have them shown on the normal reward screen.</summary>
    protected internal virtual bool Present(FullReward reward) => false;
}
