namespace Eightfold;

/// <summary>State of the live events for the local player.</summary>
public static class OwnEvents
{
    extension(LiveEvent live)
    {
        /// <summary>Whether the event is running and has a page that the player hasn't opened yet.</summary>
        public bool IsNew => live.MarksNewPages && Array.Exists(live.Pages, live.IsNewPage);

        /// <summary>
        /// Number of things that the player can do now: claim rewards, take free packs, and spend the event's own
        /// <see cref="Money"/>.
        /// </summary>
        public int Waiting
        {
            get
            {
                if (live.Now is not { } now || live.Standing is not { } standing) return 0;
                var player = PlayerContext.Local;
                // At the maximum level of a pass, its quests have no more use.
                var isAtTop = live.Leveling is { } ladder && ((IPass)standing).Level >= ladder.MaxLevelOf(now);
                var known = live.Claims.Where(claim => !isAtTop || claim is not QuestClaim).Sum(claim => claim.ReadySteps(standing, now).Count())
                    + live.Shops.Sum(shop => shop.Packs.OnSale(player).Count(pack => shop.IsClaimable(pack, player, live.Money)));
                if (live.HasAffordableMove?.Invoke(standing, now, player) == true || live.Draw?.IsClaimable(standing, player, live.Money, now) == true) known++;
                // The server has reported that a reward is ready, but not which one.
                return known == 0 && !isAtTop && standing is ServerCountedProgress { IsComplete: true } ? 1 : known;
            }
        }

        public bool IsNewPage(string page) => live.Now is { } now && PlayerLocalData.Instance.IsNew(page, now.Run.StartTime);

        /// <summary>Marks a page of the event as seen.</summary>
        public void See(string page)
        {
            if (live.Now is { } now) PlayerLocalData.Instance.MarkSeen(page, now.Run.StartTime);
        }

        /// <summary>Updates the event after a notification from the server, which may concern any feature.</summary>
        public void Hear(NotificationType news)
        {
            if (live.Standing is ServerCountedProgress standing)
            {
                standing.IsUpdate |= news == live.ProgressNotification;
                standing.IsComplete |= news == live.ClaimableNotification;
            }
            if (live.RefreshNotifications.Contains(news)) GameEventHandler.GetPlayerEventData(live.Type);
        }

        /// <summary>The player has claimed a reward of this event. Passes the id of the event step, or 0 after claiming all at once.</summary>
        public Signal<int> Claimed => LiveEventSignals.Claimed(live.Type);
    }

    extension(PlayerEventBossTrial trial)
    {
        /// <summary>Fastest win in the current season, in seconds; -1 for none.</summary>
        public long GetCurrentBestScore() =>
            DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.EVENT_BOSS_TRIAL) is { } run
                ? trial.SeasonHighestScoreMap.GetValueOrDefault(run.Season, -1)
                : -1;
    }

    /// <summary>Returns the events that have a page on this screen, in the order of <see cref="LiveEvents.All"/>.</summary>
    public static IEnumerable<LiveEvent> On(MainMenuPanelType screen) =>
        LiveEvents.All.Values.Where(live => live.Screen == screen && World.Assets.GetOptional<Template>($"ui/ui_event/{live.Name}") is not null);

    /// <summary>Counts an action of the local player in all running events. The server counts it too.</summary>
    public static void Count(QuestType done, long amount, int target)
    {
        foreach (var live in LiveEvents.All.Values)
        {
            if (live is { ScoredActions.Length: > 0, Now: { } moment, Standing: { } record }) live.Count(record, done, amount, target, moment);
            if (live.Leveling is { } ladder && done == QuestType.EARN_MONEY && target == (int)ladder.Experience
                && live is { Now: { } now, Standing: IPass pass })
                ladder.Earn(pass, amount, now);
        }
    }
}
