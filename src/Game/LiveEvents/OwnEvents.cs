namespace Eightfold;

/// <summary>How live events stand for the player now.</summary>
public static class OwnEvents
{
    extension(LiveEvent live)
    {
        /// <summary>It runs, and there is a page that he hasn't looked at.</summary>
        public bool IsNew => live.IsAnnounced && Array.Exists(live.Pages, live.IsNewPage);

        /// <summary>How much waits for the player: what he can claim, what is given away, and what he can buy for <see cref="Money"/>.</summary>
        public int Waiting
        {
            get
            {
                if (live.Now is not { } now || live.Standing is not { } standing) return 0;
                var buyer = Buyer.Player;
                // At the top of a pass there is nothing left to do its quests for.
                var isAtTop = live.Ladder is { } ladder && ((IPass)standing).Level >= ladder.LastOf(now);
                var known = live.Claims.Where(claim => !isAtTop || claim is not QuestClaim).Sum(claim => claim.Ready(standing, now).Count())
                    + live.Shops.Sum(shop => shop.Packs.Sold(buyer).Count(pack => shop.IsWaiting(pack, buyer, live.Money)));
                if (live.HasMove?.Invoke(standing, now, buyer) == true || live.Draw?.IsWaiting(standing, buyer, live.Money, now) == true) known++;
                // The server has told that there is something, not yet what.
                return known == 0 && !isAtTop && standing is EventWithNews { IsComplete: true } ? 1 : known;
            }
        }

        public bool IsNewPage(string page) => live.Now is { } now && PlayerLocalData.Instance.IsNew(page, now.Run.StartTime);

        /// <summary>The player looks at one of its pages.</summary>
        public void See(string page)
        {
            if (live.Now is { } now) PlayerLocalData.Instance.See(page, now.Run.StartTime);
        }

        /// <summary>There is news, of it or of something else.</summary>
        public void Hear(NotificationType news)
        {
            if (live.Standing is EventWithNews standing)
            {
                standing.IsUpdate |= news == live.Moved;
                standing.IsComplete |= news == live.Complete;
            }
            if (live.Renewing.Contains(news)) GameEventHandler.GetPlayerEventData(live.Type);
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
        LiveEvents.All.Values.Where(live => live.Screen == screen && World.Assets.Try<Template>($"ui/ui_event/{live.Name}") is not null);

    /// <summary>The player of this client has done something; the server counts it too.</summary>
    public static void Count(QuestType done, long amount, int target)
    {
        foreach (var live in LiveEvents.All.Values)
        {
            if (live is { Counts.Length: > 0, Now: { } moment, Standing: { } record }) live.Count(record, done, amount, target, moment);
            if (live.Ladder is { } ladder && done == QuestType.EARN_MONEY && target == (int)ladder.Experience && live is { Now: { } now, Standing: IPass pass })
                ladder.Earn(pass, amount, now);
        }
    }
}
