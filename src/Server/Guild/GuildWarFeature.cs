using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>The guild war: the members of a guild complete one stage after the other together. Contributions of bots are simulated.</summary>
public sealed class GuildWarFeature : Feature
{
    /// <summary>Interval between the fights of a bot.</summary>
    private const int FightIntervalSeconds = 8 * 3600;

    /// <summary>Number of the shared account that holds the current season.</summary>
    private const int SeasonAccountNumber = 2;

    /// <summary>Delay between two guilds when rewards are mailed, so that other requests are answered in between.</summary>
    private const double MailIntervalSeconds = 0.02;

    private bool _isMailingRewards;

    public GuildWarFeature()
    {
        On(OpCode.GUILD_WAR_STAGE_PLAY, BeginBattle);
        // The result code is part of the record in the answer, even if the request can't be parsed.
        Operations.Add((int)OpCode.GUILD_WAR_STAGE_COMPLETE, new Operation(request =>
        {
            var (code, result) = ReadResult(request) is { } report ? EndBattle(request, report) : (LogicCode.INVALID_INPUT_DATA, new());
            result.LogicCode = code;
            request.Answer.PutJson(result);
            return code;
        }, NeedsLogin: true, HasLogicCode: false));
        On(OpCode.GUILD_WAR_STAGE_REWARD_CLAIM, Claim);
        On(OpCode.GUILD_WAR_START_TIME_SELECT, ChooseStartTime);
    }

    private EventRun? CurrentRun => EventCalendar.Of(Server).GetActiveRun(GameEventType.GUILD_WAR, Server.Now);

    private GuildFeature Guilds => Server.Feature<GuildFeature>();

    private List<GuildResult> UnrewardedGuilds => Server.Accounts.GetShared(SeasonAccountNumber).Get<UnrewardedGuildsRecord>().Guilds;

    /// <summary>Writes whether the player has a guild, followed by the guild's progress.</summary>
    internal void SendGuildProgress(Request request)
    {
        var guild = Guilds.GuildOf(request.Account);
        request.Answer.PutBool(guild is not null);
        if (guild is null) return;
        Update(guild);
        request.Answer.PutJson(guild.War);
    }

    /// <summary>Adds a new guild to the current season, if one is running.</summary>
    internal void JoinSeason(GuildRecord guild) =>
        (guild.War, guild.FightsSimulatedUntil) = (new GuildWar { GuildId = guild.Id, Season = CurrentRun?.Season ?? 0 }, 0);

    /// <summary>
    /// Sets the stages whose reward chests a new member can claim: only those in which the player has fought for this
    /// guild before.
    /// </summary>
    internal void AddMember(GuildRecord guild, Account account)
    {
        Update(guild);
        if (FindPlayerProgress(account) is { } progress) progress.PlayedStageIds = [.. guild.War.ContributionsByPlayer.GetValueOrDefault(account.Id, []).Keys];
    }

    /// <summary>Mails the chests that a member who leaves the guild has earned but not claimed.</summary>
    internal void RemoveMember(GuildRecord guild, Account account)
    {
        Update(guild);
        if (CurrentRun is { } run && FindPlayerProgress(account) is { } progress) MailUnclaimedChests(account, progress, guild.War, run.DataId);
    }

    /// <summary>Brings the guild's progress up to date, if a season is running.</summary>
    private void Update(GuildRecord guild)
    {
        if (CurrentRun is not null) SimulateFights(guild);
    }

    private GuildWarConfigData ConfigOf(EventRun run) => Server.GetTable(AssetPaths.GuildWarConfigData, run.DataId);

    private GuildWarStartTimeConfig StartTimesOf(EventRun run) => Server.GetTable(AssetPaths.GuildWarStartTimeConfig, run.DataId);

    private RewardTrack StageRewardsOf(EventRun run) => Server.GetTable(AssetPaths.GuildWarStageRewardData, run.DataId);

    private PlayerEventGuildWar? FindPlayerProgress(Account account) =>
        (PlayerEventGuildWar?)Server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.GuildWar).Progress;

    private void SimulateFights(GuildRecord guild)
    {
        BeginSeason(CurrentRun!);
        SimulateFights(guild, CurrentRun!, Server.Now);
    }

    /// <summary>Simulates the fights of bots since the last call.</summary>
    private void SimulateFights(GuildRecord guild, EventRun run, long until)
    {
        var since = Math.Max(guild.FightsSimulatedUntil, StartTimesOf(run).StartOf(guild.War, run));
        guild.FightsSimulatedUntil = until;
        var stageCount = StageRewardsOf(run).Steps.Count;
        var contribution = ConfigOf(run).GetVictoryContribution(guild.Members.Count);
        var maxContribution = ConfigOf(run).GetMaxPlayerContribution(guild.Members.Count);
        var fights = from membership in guild.Members
                     let memberId = membership.Key
                     where PlayerFriend.IsBot(memberId)
                     let firstFightOffset = -memberId * 7919 % FightIntervalSeconds
                     from fightIndex in Enumerable.Range(0, (int)Math.Max(0, (until - since) / FightIntervalSeconds + 2))
                     let time = since - since % FightIntervalSeconds + firstFightOffset + (long)fightIndex * FightIntervalSeconds
                     // A join time in the future means that the clock was ahead. Such members count, too.
                     where time >= since && (time >= membership.Value || membership.Value > Server.Now) && time < until
                     orderby time
                     select memberId;
        foreach (var memberId in fights.ToList())
        {
            if (guild.War.CurrentStageId > stageCount) break;
            // The result of each fight varies.
            guild.War.AddContribution(memberId, guild.War.CurrentStageId, contribution * (0.4f + 0.6f * Server.Random.NextSingle()), maxContribution);
        }
    }

    /// <summary>
    /// Begins a new season for all guilds, with the first request in it. The ranking of the old season is final then,
    /// and its rewards are mailed in the background.
    /// </summary>
    private void BeginSeason(EventRun run)
    {
        var season = Server.Accounts.GetShared(SeasonAccountNumber).Get<SeasonRecord>();
        if (season.Number != run.Season)
        {
            var previous = season.Number;
            season.Number = run.Season;
            var guilds = Guilds.All.ToList();
            if (previous > 0)
            {
                // Seasons may have passed without any request.
                var length = run.EndTime - run.StartTime;
                var end = run.StartTime - (run.Season - previous - 1L) * length;
                var pastRun = new EventRun { EventType = run.EventType, StartTime = end - length, EndTime = end, DataId = run.DataId, Season = previous };
                foreach (var guild in guilds) SimulateFights(guild, pastRun, pastRun.EndTime);
                UnrewardedGuilds.AddRange(RankGuilds(guilds, pastRun));
            }
            foreach (var guild in guilds) (guild.War, guild.FightsSimulatedUntil) = (new GuildWar { GuildId = guild.Id, Season = run.Season }, run.StartTime);
        }
        ScheduleRewards();
    }

    /// <summary>Ranks the guilds, and returns those in which a real player has fought.</summary>
    private static IEnumerable<GuildResult> RankGuilds(List<GuildRecord> guilds, EventRun run) =>
        from ranked in guilds.OrderByDescending(guild => guild.War.CurrentStageId)
            .ThenByDescending(guild => guild.War.GetStagePercent(guild.War.CurrentStageId)).Index()
        let fighters = ranked.Item.Members.Keys.Where(id => id > 0 && ranked.Item.War.ContributionsByPlayer.ContainsKey(id)).ToList()
        where fighters.Count > 0
        let place = ranked.Index + 1
        select new GuildResult
        {
            GuildName = ranked.Item.Name, Position = place, PositionPercent = (place * 100 + guilds.Count - 1) / guilds.Count, ContributorIds = fighters,
            DataId = run.DataId, Season = run.Season, War = ranked.Item.War,
        };

    /// <summary>
    /// Mails the rewards of one guild after the other, so that other requests don't have to wait. If the server shuts
    /// down in between, the rest is mailed after the next start.
    /// </summary>
    private void ScheduleRewards()
    {
        if (_isMailingRewards || UnrewardedGuilds.Count == 0) return;
        _isMailingRewards = true;
        Server.Schedule(MailIntervalSeconds, () =>
        {
            _isMailingRewards = false;
            if (UnrewardedGuilds is not [var first, ..]) return;
            UnrewardedGuilds.RemoveAt(0);
            MailRewards(first);
            ScheduleRewards();
        });
    }

    private void MailRewards(GuildResult guild)
    {
        var rank = Server.GetTable(AssetPaths.GuildWarRankConfigData, guild.DataId).Find(guild.Position, guild.PositionPercent);
        var events = Server.Feature<LiveEventFeature>();
        foreach (var account in guild.ContributorIds.Select(Server.Accounts.Open).OfType<Account>())
        {
            // A stage may have been completed while the player was away.
            if (events.FindPastProgress(account, LiveEvents.GuildWar, guild.Season) is PlayerEventGuildWar progress)
                MailUnclaimedChests(account, progress, guild.War, guild.DataId);
            if (rank is not null) Server.Mails.Send(account, new PlayerMail
            {
                SubjectKey = "mail_guild_war", ContentKey = "mail_guild_war_content", SenderName = "Eightfold", SenderType = PlayerMail.FormattedSenderType,
                ContentArguments = [guild.GuildName, $"{guild.Position}"], ResourceRewards = rank.Rewards.ConvertAll(reward => MailAttachment.Of(reward)),
            });
        }
    }

    private void MailUnclaimedChests(Account account, PlayerEventGuildWar progress, GuildWar war, int dataId)
    {
        progress.War = war;
        var unclaimed = Server.GetTable(AssetPaths.GuildWarStageRewardData, dataId).Steps.Where(chest => progress.CanClaimReward(chest.Id)).ToList();
        progress.ClaimedStageIds.AddRange(unclaimed.Select(chest => chest.Id));
        Server.Feature<LiveEventFeature>().MailUnclaimedRewards(account, LiveEvents.GuildWar, [.. unclaimed.SelectMany(chest => chest.Rewards)]);
    }

    private LogicCode BeginBattle(Request request)
    {
        var (account, stageId) = (request.Account, request.Body.GetInt());
        if (Guilds.GuildOf(account) is not { } guild) return LogicCode.GUILD_NOT_FOUND;
        if (CurrentRun is not { } run) return LogicCode.EVENT_OVER;
        BeginSeason(run);
        if (Server.Now < StartTimesOf(run).StartOf(guild.War, run)) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        SimulateFights(guild);
        if (stageId < guild.War.CurrentStageId) return LogicCode.GUILD_WAR_STAGE_FALLEN;
        if (stageId > guild.War.CurrentStageId || stageId > StageRewardsOf(run).Steps.Count) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        if (guild.War.GetContribution(account.Id, stageId) >= ConfigOf(run).GetMaxPlayerContribution(guild.Members.Count))
            return LogicCode.GUILD_WAR_STAGE_ID_CONTRIBUTION_LIMIT_REACHED;
        var battle = account.Get<GuildBattle>();
        (battle.GuildId, battle.StageId, battle.Season) = (guild.Id, stageId, run.Season);
        return LogicCode.SUCCESS;
    }

    private static BattleResultMessage? ReadResult(Request request)
    {
        try
        {
            return request.Body.GetJson<BattleResultMessage>();
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Ends a battle. If others have completed the stage meanwhile, the player can still claim its chest.</summary>
    private (LogicCode Outcome, GuildWarBattleResponse Result) EndBattle(Request request, BattleResultMessage result)
    {
        var (account, battle) = (request.Account, request.Account.Get<GuildBattle>());
        var stageId = battle.StageId;
        if (stageId == 0 || result.StageId != stageId) return (LogicCode.BATTLE_NOT_FOUND, new());
        if (!account.Heroes.IsValidTeam(result.HeroIds)) return (LogicCode.INVALID_INPUT_DATA, new());
        battle.StageId = 0;
        if (Guilds.GuildOf(account) is not { } guild || guild.Id != battle.GuildId) return (LogicCode.GUILD_NOT_FOUND, new());
        if (CurrentRun is not { } run || run.Season != battle.Season || FindPlayerProgress(account) is not { } progress)
            return (LogicCode.INVALID_INPUT_DATA, new());
        SimulateFights(guild);
        BattleActions.Report(Server, account, result, result.KillsByEnemy);
        var enemyCount = Server.GetTable(AssetPaths.GuildSpawn, run.DataId, stageId).Zones.Sum(zone => zone.CountEnemies());
        var defeatedFraction = Math.Clamp(result.KillsByEnemy.Values.Sum(number => (long)Math.Max(0, number)) / (float)Math.Max(1, enemyCount), 0, 1);
        var memberCount = guild.Members.Count;
        var contribution = guild.War.AddContribution(account.Id, stageId,
            defeatedFraction * ConfigOf(run).GetVictoryContribution(memberCount), ConfigOf(run).GetMaxPlayerContribution(memberCount));
        if (!progress.PlayedStageIds.Contains(stageId)) progress.PlayedStageIds.Add(stageId);
        Guilds.Notify(guild, NotificationType.GUILD_UPDATE);
        return (LogicCode.SUCCESS, new()
        {
            StageId = stageId, ContributionsByPlayer = guild.War.ContributionsByPlayer, Contribution = contribution, CurrentStageId = guild.War.CurrentStageId
        });
    }

    private LogicCode Claim(Request request)
    {
        var (account, stageId) = (request.Account, request.Body.GetInt());
        if (Guilds.GuildOf(account) is not { } guild) return LogicCode.GUILD_NOT_FOUND;
        if (CurrentRun is not { } run || FindPlayerProgress(account) is not { } progress || StageRewardsOf(run)[stageId] is not { } chest)
            return LogicCode.INVALID_INPUT_DATA;
        progress.War = guild.War;
        if (!progress.CanClaimReward(stageId)) return LogicCode.INVALID_INPUT_DATA;
        progress.ClaimedStageIds.Add(stageId);
        request.Answer.PutJson(Server.Rewards.Grant(account, chest.Rewards));
        request.Answer.PutInt(stageId);
        return LogicCode.SUCCESS;
    }

    private LogicCode ChooseStartTime(Request request)
    {
        var id = request.Body.GetByte();
        request.Answer.PutByte(id);
        if (Guilds.GuildOf(request.Account) is not { } guild || guild.MasterId != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
        if (CurrentRun is not { } run || StartTimesOf(run).StartTimeOptions.Find(option => option.Id == id) is not { } option)
            return LogicCode.INVALID_INPUT_DATA;
        BeginSeason(run);
        if (guild.War.IsStartTimeChosen || Server.Now >= run.StartTime + StartTimesOf(run).SetupSeconds) return LogicCode.INVALID_INPUT_DATA;
        (guild.War.StartTime, guild.War.IsStartTimeChosen) = (run.StartTime + option.StartTime, true);
        request.Answer.PutLong(guild.War.StartTime);
        Guilds.Notify(guild, NotificationType.GUILD_WAR_SETUP_TIME_PICK);
        return LogicCode.SUCCESS;
    }

    [StoredAs("GuildWarSeason")]
    private sealed class SeasonRecord
    {
        [JsonProperty("0")]
        public int Number { get; set; }
    }

    /// <summary>Guilds of a past season whose rewards haven't been mailed yet, best first.</summary>
    [StoredAs("GuildWarUnpaid")]
    private sealed class UnrewardedGuildsRecord
    {
        [JsonProperty("0")]
        public List<GuildResult> Guilds { get; set; } = [];
    }

    /// <summary>Final position of a guild in a season.</summary>
    private sealed class GuildResult
    {
        [JsonProperty("0")]
        public string GuildName { get; set; } = "";

        [JsonProperty("1")]
        public int Position { get; set; }

        /// <summary>Position in percent of all guilds.</summary>
        [JsonProperty("2")]
        public int PositionPercent { get; set; }

        /// <summary>Real players who have contributed.</summary>
        [JsonProperty("3")]
        public List<long> ContributorIds { get; set; } = [];

        /// <summary>Id of the season's reward tables.</summary>
        [JsonProperty("4")]
        public int DataId { get; set; }

        [JsonProperty("5")]
        public int Season { get; set; }

        [JsonProperty("6")]
        public GuildWar War { get; set; } = new();
    }

    /// <summary>The player's latest battle in the guild war.</summary>
    [StoredAs("GuildBattle")]
    private sealed class GuildBattle
    {
        [JsonProperty("0")]
        public int GuildId { get; set; }

        /// <summary>Stage; 0 once the battle is over.</summary>
        [JsonProperty("1")]
        public int StageId { get; set; }

        [JsonProperty("2")]
        public int Season { get; set; }
    }
}
