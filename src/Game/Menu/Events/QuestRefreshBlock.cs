namespace Eightfold;

/// <summary>
/// Button that replaces the quests of the tavern's board: once a day for free, then for a price. It also shows the time
/// until the next free replacement or, when all quests are claimed, until there are new ones.
/// </summary>
public sealed class QuestRefreshBlock : EventBlock
{
    private LiveEvent _liveEvent = null!;

    public override bool UpdatesEverySecond => true;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Time { get; set; } = null!;
    [FromTemplate] private PriceButton RefreshButton { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var board = (PlayerEventTavern)progress;
        var hasNewQuests = board.HasNewQuests(((QuestClaim)liveEvent.Claims[0]).Quests(context));
        var canRefresh = hasNewQuests && board.HasUnclaimedQuests;
        var isFree = canRefresh && board.IsRefreshFree;
        var secondsLeft = hasNewQuests && !isFree ? IEventCountdown.SecondsToNextDay(context) : null;
        _liveEvent = liveEvent;
        Label.Key = isFree ? "event_other_quests" : canRefresh ? "event_free_exchange" : "event_new_quests";
        Label.Object.ActiveSelf = isFree || secondsLeft is not null;
        Time.Object.ActiveSelf = secondsLeft is not null;
        Time.WriteTimeSpan(secondsLeft.GetValueOrDefault());
        if (board.IsRefreshFree) RefreshButton.Show(TextKeys.FREE.Localize(), null, canRefresh, isGold: true);
        else RefreshButton.Show(context.Get(AssetPaths.TavernQuests)!.Cost, canRefresh);
    }

    protected override void OnCreated() => RefreshButton.Clicked.Add(_ =>
    {
        if (_liveEvent.Progress is not PlayerEventTavern board) return;
        if (board.HasStartedQuests)
            PopupManager.Instance.OpenNotification("warn_lose_quest_if_refresh".Localize(), TavernHandler.ReplaceQuests, isYesNo: true);
        else TavernHandler.ReplaceQuests();
    });
}
