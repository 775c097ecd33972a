namespace Eightfold;

/// <summary>
/// Button that replaces the quests of the tavern's board: once a day for free, then for a price. When all quests are
/// completed, it shows the time until there are new ones.
/// </summary>
public sealed class RefreshBlock : EventBlock
{
    private LiveEvent _live = null!;

    public override bool IsTimed => true;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Time { get; set; } = null!;
    [FromTemplate] private PriceButton RefreshButton { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var board = (PlayerEventTavern)standing;
        var hasOthers = board.HasNewQuests(((QuestClaim)live.Claims[0]).Quests(now));
        var isOn = hasOthers && board.HasUnclaimedQuests;
        var isFree = isOn && board.IsCanRefreshFree;
        var wait = hasOthers && !isFree ? IEventClock.ToNextDay(now) : null;
        _live = live;
        Label.Key = isFree ? "event_other_quests" : isOn ? "event_free_exchange" : "event_new_quests";
        Label.Object.ActiveSelf = isFree || wait is not null;
        Time.Object.ActiveSelf = wait is not null;
        Time.WriteTimeSpan(wait.GetValueOrDefault());
        if (board.IsCanRefreshFree) RefreshButton.Show(Keys.FREE.Localize(), null, isOn, isGold: true);
        else RefreshButton.Show(now.Get(Loaders.EventTavern)!.Cost, isOn);
    }

    protected override void OnCreated() => RefreshButton.Clicked.Add(_ =>
    {
        if (_live.Standing is not PlayerEventTavern board) return;
        if (board.HasStartedQuests) PopupManager_uGUI.Instance.OpenNotification("warn_lose_quest_if_refresh".Localize(), TavernHandler.Refresh, isYesNo: true);
        else TavernHandler.Refresh();
    });
}
