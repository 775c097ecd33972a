namespace Eightfold;

/// <summary>Has some of one thing turned into others; the player says how many.</summary>
public abstract class ItemCountPopup : AnimatorUGUIPanel
{
    protected const int MostAtOnce = 10;

    private Action? _onSuccess;
    private int _timesOpened;

    protected Resource Item { get; private set; } = Resource.None;

    [FromTemplate] protected Text TitleName { get; set; } = null!;
    [FromTemplate] protected Text Description { get; set; } = null!;
    [FromTemplate] protected ItemCount Count { get; set; } = null!;
    [FromTemplate] private Group Choice { get; set; } = null!;

    public void OnClickCombine()
    {
        // Whatever is pressed from now on, what was asked for is what is paid.
        Choice.Interactable = false;
        var (asked, onSuccess, item) = (_timesOpened, _onSuccess, Item);
        Send(item, Count.Value, reward =>
        {
            // Meanwhile it may have been closed, or opened for something else: then it stays.
            var isPresented = asked == _timesOpened && IsOpened && Present(reward);
            if (asked == _timesOpened && !isPresented) Withdraw();
            onSuccess?.Invoke();
            if (!isPresented) PopupManager_uGUI.Instance.ShowRewardPopup(reward.Items, reward.Rewards, wrapping: IconHelper.GetSpriteResource(item));
        }, () =>
        {
            if (asked == _timesOpened) Choice.Interactable = true;
        });
    }

    /// <param name="most">0 when there isn't enough for a single one.</param>
    protected void Init(Resource item, long most, Action? onSuccess)
    {
        (Item, _onSuccess) = (item, onSuccess);
        _timesOpened++;
        Count.Init((int)Math.Clamp(most, 1, MostAtOnce));
        Choice.Interactable = most > 0;
    }

    /// <param name="done">Told what came of it; <paramref name="refused"/> is called instead when nothing did.</param>
    protected abstract void Send(Resource item, int count, Action<FullReward> done, Action refused);

    /// <summary>Shows here what came of it; false to have it celebrated like everything else.</summary>
    protected internal virtual bool Present(FullReward reward) => false;
}
