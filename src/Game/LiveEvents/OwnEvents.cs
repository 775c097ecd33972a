namespace Eightfold;

/// <summary>How live events stand for the player now.</summary>
public static class OwnEvents
{
    extension(LiveEvent live)
    {
        /// <summary>It runs, and there is a page that he hasn't looked at.</summary>
        public bool IsNew => live.MarksNewPages && Array.Exists(live.Pages, live.IsNewPage);

        /// <summary>How much waits for the player: what he can claim, what is given away, and what he can buy for <see cref="Money"/>.</summary>
        public int Waiting
        {
            get
            {
                if (live.Now is not { } now || live.Standing is not { } standing) return 0;
                var player = PlayerContext.Local;
                // At the top of a pass there is nothing left to do its quests for.
                var isAtTop = live.Leveling is { } ladder && ((IPass)standing).Level >= ladder.MaxLevelOf(now);
                var known = live.Claims.Where(claim => !isAtTop || claim is not QuestClaim).Sum(claim => claim.ReadySteps(standing, now).Count())
                    + live.Shops.Sum(shop => shop.Packs.OnSale(player).Count(pack => shop.IsClaimable(pack, player, live.Money)));
                if (live.HasAffordableMove?.Invoke(standing, now, player) == true || live.Draw?.IsClaimable(standing, player, live.Money, now) == true) known++;
                // The server has told that there is something, not yet what.
                return known == 0 && !isAtTop && standing is ServerCountedProgress { IsComplete: true } ? 1 : known;
            }
        }

        public bool IsNewPage(string page) => live.Now is { } now && PlayerLocalData.Instance.IsNew(page, now.Run.StartTime);

        /// <summary>The player looks at one of its pages.</summary>
        public void See(string page)
        {
            if (live.Now is { } now) PlayerLocalData.Instance.MarkSeen(page, now.Run.StartTime);
        }

        /// <summary>There is news, of it or of something else.</summary>
        public void Hear(NotificationType news)
        {
            if (live.Standing is ServerCountedProgress standing)
            {
                standing.IsUpdate |= news == live.ProgressNotification;
                standing.IsComplete |= news == live.ClaimableNotification;
            }
            if (live.RefreshNotifications.Contains(news)) GameEventHandler.GetPlayerEventData(live.Type);
        }

        /// <summary>Somebody claimed a step: its id.</summary>
        public Signal<int> Claimed => LiveEventSignals.Claimed(live.Type);
    }

    extension(PlayerEventBossTrial trial)
    {
        /// <summary>In seconds; -1 for who hasn't won in this season.</summary>
        public long GetCurrentBestScore() =>
            DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.EVENT_BOSS_TRIAL) is { } run
                ? trial.SeasonHighestScoreMap.GetValueOrDefault(run.Season, -1)
                : -1;
    }

    /// <summary>Those that have their page on a screen, in the order of this table.</summary>
    public static IEnumerable<LiveEvent> On(MainMenuPanelType screen) =>
        LiveEvents.All.Values.Where(live => live.Screen == screen && World.Assets.GetOptional<Template>($"ui/ui_event/{live.Name}") is not null);

    /// <summary>The player of this client has done something; the server counts it too.</summary>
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
