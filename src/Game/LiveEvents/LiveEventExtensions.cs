namespace Eightfold;

/// <summary>State of the live events for the local player.</summary>
public static class LiveEventExtensions
{
    extension(LiveEvent liveEvent)
    {
        /// <summary>Whether the event is running and has a page that the player hasn't opened yet.</summary>
        public bool HasNewPage => liveEvent.MarksNewPages && Array.Exists(liveEvent.Pages, liveEvent.IsNewPage);

        /// <summary>
        /// Number of actions that are available to the player now: claiming rewards, taking free packs, and spending
        /// the event's currency.
        /// </summary>
        public int AvailableActionCount
        {
            get
            {
                if (liveEvent.ActiveContext is not { } context || liveEvent.Progress is not { } progress) return 0;
                var player = PlayerContext.Local;
                var areQuestsOver = liveEvent.Leveling?.AreQuestsOver((IPass)progress, context) == true;
                var count = liveEvent.Claims.Where(claim => !areQuestsOver || claim is not QuestClaim).Sum(claim => claim.ReadySteps(progress, context).Count())
                    + liveEvent.Shops.Sum(shop => shop.Packs.OnSale(player).Count(pack => shop.IsClaimable(pack, player, liveEvent.EventCurrency)));
                if (liveEvent.HasAvailableAction?.Invoke(progress, context, player) == true
                    || liveEvent.PrizeWheel?.HasAvailableSpin(progress, player, liveEvent.EventCurrency, context) == true)
                    count++;
                // The server has reported that a reward is ready, but not which one.
                return count == 0 && !areQuestsOver && progress is ServerCountedProgress { HasNewClaimableReward: true } ? 1 : count;
            }
        }

        /// <summary>Whether the event is running and the player hasn't opened the page yet.</summary>
        public bool IsNewPage(string page) => liveEvent.ActiveContext is { } context && PlayerLocalData.Instance.IsEventPageUnseen(page, context.Run.StartTime);

        /// <summary>Marks a page of the event as seen.</summary>
        public void MarkPageSeen(string page)
        {
            if (liveEvent.ActiveContext is { } context) PlayerLocalData.Instance.SaveSeenTime(page, context.Run.StartTime);
        }

        /// <summary>
        /// Updates the event if this notification from the server concerns it. While its screen is open, the new progress
        /// is requested at once: rewards that the player claims there can count for the same event.
        /// </summary>
        public void HandleNotification(NotificationType notification)
        {
            var isOutdated = false;
            if (liveEvent.Progress is ServerCountedProgress progress)
            {
                progress.HasNewProgress |= notification == liveEvent.ProgressNotification;
                progress.HasNewClaimableReward |= notification == liveEvent.ClaimableNotification;
                isOutdated = notification == liveEvent.ProgressNotification || notification == liveEvent.ClaimableNotification;
            }
            if (liveEvent.RefreshNotifications.Contains(notification)
                || isOutdated && MainMenuCanvas.Instance?.Panels.GetOpenPanel(liveEvent.Screen) != null)
                LiveEventRequests.RequestProgress(liveEvent.Type);
        }

        /// <summary>
        /// Posted when the player has claimed a reward of this event. Passes the id of the claimed step, or 0 if
        /// several were claimed together.
        /// </summary>
        public Signal<int> Claimed => LiveEventSignals.Claimed(liveEvent.Type);
    }

    extension(PlayerEventBossTrial trial)
    {
        /// <summary>Fastest win in the current season, in seconds; -1 for none.</summary>
        public long GetSeasonBestTime() =>
            DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.EVENT_BOSS_TRIAL) is { } run
                ? trial.SeasonBestTimes.GetValueOrDefault(run.Season, -1)
                : -1;
    }

    /// <summary>Returns the events that have a page on this screen, in the order of <see cref="LiveEvents.All"/>.</summary>
    public static IEnumerable<LiveEvent> WithPageOn(PanelType screen) =>
        LiveEvents.All.Values.Where(liveEvent => liveEvent.Screen == screen && World.Assets.GetOptional<Template>($"ui/ui_event/{liveEvent.Name}") is not null);

    /// <summary>Counts an action of the local player in all running events. The server counts it too.</summary>
    public static void CountAction(QuestType action, long amount, int target)
    {
        foreach (var liveEvent in LiveEvents.All.Values)
        {
            if (liveEvent is { ScoredActions.Length: > 0, ActiveContext: { } eventContext, Progress: { } progress }) liveEvent.CountAction(progress, action,
                amount, target,
                eventContext);
            if (liveEvent.Leveling is { } leveling && action == QuestType.EARN_MONEY && target == (int)leveling.ExpCurrency
                && liveEvent is { ActiveContext: { } context, Progress: IPass pass })
                leveling.AddExperience(pass, amount, context);
        }
    }
}
