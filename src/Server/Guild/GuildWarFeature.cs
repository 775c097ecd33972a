using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>The war of the guilds: members give their shares to one stage after the other. Made-up ones do their part, by the clock.</summary>
public sealed class GuildWarFeature : Feature
{
    /// <summary>So often a made-up member fights.</summary>
    private const int SecondsBetweenFights = 8 * 3600;

    /// <summary>The record of the season that runs.</summary>
    private const int Season = 2;

    /// <summary>Others are answered in between.</summary>
    private const double SecondsBetweenGuilds = 0.02;

    private bool _isPaying;

    public GuildWarFeature()
    {
        On(OpCode.GUILD_WAR_STAGE_PLAY, Begin);
        // Its answer says within the record how it went, also where the report can't be read.
        Operations.Add((int)OpCode.GUILD_WAR_STAGE_COMPLETE, new Operation(request =>
        {
            var (outcome, result) = Read(request) is { } report ? End(request, report) : (LogicCode.INVALID_INPUT_DATA, new());
            result.LogicCode = outcome;
            request.Answer.PutJson(result);
            return outcome;
        }, NeedsLogin: true, HasLogicCode: false));
        On(OpCode.GUILD_WAR_STAGE_REWARD_CLAIM, Claim);
        On(OpCode.GUILD_WAR_START_TIME_SELECT, ChooseTime);
    }

    private EventTime? Run => EventCalendar.Of(Server).Running(GameEventType.GUILD_WAR, Server.Now);

    private GuildFeature Guilds => Server.Feature<GuildFeature>();

    private List<Standing> Unpaid => Server.Accounts.Shared(Season).Get<UnpaidGuilds>().Guilds;

    /// <summary>Beside the player's own part clients ask whether there is more: what the whole guild has done.</summary>
    internal void Tell(Request request)
    {
        var guild = Guilds.GuildOf(request.Account);
        request.Answer.PutBool(guild is not null);
        if (guild is null) return;
        Renew(guild);
        request.Answer.PutJson(guild.War);
    }

    /// <summary>A guild that was founded while a season runs takes part in the rest of it.</summary>
    internal void Join(GuildRecord guild) => (guild.War, guild.FoughtUntil) = (new GuildWar { GuildId = guild.Id, Season = Run?.Season ?? 0 }, 0);

    /// <summary>Chests are for who has fought there: what he did for another guild doesn't count here, and what he once did for this one does.</summary>
    internal void Join(GuildRecord guild, Account account)
    {
        Renew(guild);
        if (Own(account) is { } own) own.PlayedStageIds = [.. guild.War.PlayerDonations.GetValueOrDefault(account.Id, []).Keys];
    }

    private void Renew(GuildRecord guild)
    {
        if (Run is not null) FightOn(guild);
    }

    private GuildWarConfigData Config(EventTime run) => Server.Rules(Loaders.GuildWarConfigData, run.DataId);

    private GuildWarStartTimeConfig Times(EventTime run) => Server.Rules(Loaders.GuildWarStartTimeConfig, run.DataId);

    private RewardTrack Chests(EventTime run) => Server.Rules(Loaders.GuildWarStageRewardData, run.DataId);

    private PlayerEventGuildWar? Own(Account account) => (PlayerEventGuildWar?)Server.Feature<LiveEventFeature>().Find(account, LiveEvents.GuildWar).Standing;

    private void FightOn(GuildRecord guild)
    {
        BeginSeason(Run!);
        FightOn(guild, Run!, Server.Now);
    }

    /// <summary>What made-up members have done since somebody last looked.</summary>
    private void FightOn(GuildRecord guild, EventTime run, long until)
    {
        var since = Math.Max(guild.FoughtUntil, Times(run).StartOf(guild.War, run));
        guild.FoughtUntil = until;
        var stages = Chests(run).Steps.Count;
        var (share, most) = (Config(run).BattleDonationOf(guild.Members.Count), Config(run).PlayerMaxDonationOf(guild.Members.Count));
        var fights = from belongs in guild.Members
                     let member = belongs.Key
                     where PlayerFriend.IsMadeUp(member)
                     let first = -member * 7919 % SecondsBetweenFights
                     from number in Enumerable.Range(0, (int)Math.Max(0, (until - since) / SecondsBetweenFights + 2))
                     let time = since - since % SecondsBetweenFights + first + (long)number * SecondsBetweenFights
                     // Who joined while the clock was ahead belongs to it, too.
                     where time >= since && (time >= belongs.Value || belongs.Value > Server.Now) && time < until
                     orderby time
                     select (member, time);
        foreach (var (member, time) in fights.ToList())
        {
            if (guild.War.CurrentGuildStageId > stages) break;
            // Nobody wins each time.
            var luck = new Random(HashCode.Combine(member, time)).NextSingle();
            guild.War.Give(member, guild.War.CurrentGuildStageId, share * (0.4f + 0.6f * luck), most);
        }
    }

    /// <summary>The first one who looks in a new season ends the old one, for all. Where the guilds stood is settled by that; their letters follow.</summary>
    private void BeginSeason(EventTime run)
    {
        var season = Server.Accounts.Shared(Season).Get<SeasonRecord>();
        if (season.Number != run.Season)
        {
            var before = season.Number;
            season.Number = run.Season;
            var guilds = Guilds.All.ToList();
            if (before > 0)
            {
                // Nobody may have looked for months.
                var length = run.EndTime - run.StartTime;
                var end = run.StartTime - (run.Season - before - 1L) * length;
                var old = new EventTime { EventType = run.EventType, StartTime = end - length, EndTime = end, DataId = run.DataId, Season = before };
                foreach (var guild in guilds) FightOn(guild, old, old.EndTime);
                Unpaid.AddRange(Rank(guilds, old));
            }
            foreach (var guild in guilds) (guild.War, guild.FoughtUntil) = (new GuildWar { GuildId = guild.Id, Season = run.Season }, run.StartTime);
        }
        PayOn();
    }

    /// <summary>Those in which somebody has fought who can be paid.</summary>
    private static IEnumerable<Standing> Rank(List<GuildRecord> guilds, EventTime run) =>
        from ranked in guilds.OrderByDescending(guild => guild.War.CurrentGuildStageId)
            .ThenByDescending(guild => guild.War.GetStageCompletePercent(guild.War.CurrentGuildStageId)).Index()
        let fighters = ranked.Item.Members.Keys.Where(id => id > 0 && ranked.Item.War.PlayerDonations.ContainsKey(id)).ToList()
        where fighters.Count > 0
        let place = ranked.Index + 1
        select new Standing
        {
            Guild = ranked.Item.Name, Place = place, Percent = (place * 100 + guilds.Count - 1) / guilds.Count, Fighters = fighters,
            DataId = run.DataId, Season = run.Season, War = ranked.Item.War,
        };

    /// <summary>
    /// One guild after the other, so that nobody waits for all their letters. What a server has left undone that ended meanwhile, the next one does.
    /// </summary>
    private void PayOn()
    {
        if (_isPaying || Unpaid.Count == 0) return;
        _isPaying = true;
        Server.Later(SecondsBetweenGuilds, () =>
        {
            _isPaying = false;
            if (Unpaid is not [var first, ..]) return;
            Unpaid.RemoveAt(0);
            Pay(first);
            PayOn();
        });
    }

    private void Pay(Standing guild)
    {
        var rank = Server.Rules(Loaders.GuildWarRankConfigData, guild.DataId).Find(guild.Place, guild.Percent);
        foreach (var account in guild.Fighters.Select(Server.Accounts.Open).OfType<Account>())
        {
            SendChests(account, guild);
            if (rank is not null) Server.Mails.Send(account, new PlayerMail
            {
                Subject = "mail_guild_war", Content = "mail_guild_war_content", SenderName = "Eightfold", SenderType = PlayerMail.Formatted,
                ContentMetadata = [guild.Guild, $"{guild.Place}"], ResourcesRewards = rank.Rewards.ConvertAll(reward => Reward.Of(reward)),
            });
        }
    }

    /// <summary>Those that he hasn't fetched: a stage may have fallen while he slept.</summary>
    private void SendChests(Account account, Standing guild)
    {
        var events = Server.Feature<LiveEventFeature>();
        if (events.FindLast(account, LiveEvents.GuildWar, guild.Season) is not PlayerEventGuildWar own) return;
        own.War = guild.War;
        events.SendRest(account, LiveEvents.GuildWar,
            [.. Server.Rules(Loaders.GuildWarStageRewardData, guild.DataId).Steps.Where(chest => own.CanClaimReward(chest.Id)).SelectMany(chest => chest.Rewards)]);
    }

    private LogicCode Begin(Request request)
    {
        var (account, stage) = (request.Account, request.Body.GetInt());
        if (Guilds.GuildOf(account) is not { } guild) return LogicCode.GUILD_NOT_FOUND;
        if (Run is not { } run) return LogicCode.EVENT_OVER;
        BeginSeason(run);
        if (Server.Now < Times(run).StartOf(guild.War, run)) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        FightOn(guild);
        if (stage < guild.War.CurrentGuildStageId) return LogicCode.GUILD_WAR_STAGE_FALLEN;
        if (stage > guild.War.CurrentGuildStageId || stage > Chests(run).Steps.Count) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        if (guild.War.Given(account.Id, stage) >= Config(run).PlayerMaxDonationOf(guild.Members.Count))
            return LogicCode.GUILD_WAR_STAGE_ID_CONTRIBUTION_LIMIT_REACHED;
        var battle = account.Get<GuildBattle>();
        (battle.Guild, battle.Stage, battle.Season) = (guild.Id, stage, run.Season);
        return LogicCode.SUCCESS;
    }

    private static CompleteCampaignMessage? Read(Request request)
    {
        try
        {
            return request.Body.GetJson<CompleteCampaignMessage>();
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Also who comes too late for the stage has fought for it: its chest is for him too.</summary>
    private (LogicCode Outcome, GuildWarBattleComplete Result) End(Request request, CompleteCampaignMessage result)
    {
        var (account, battle) = (request.Account, request.Account.Get<GuildBattle>());
        var stage = battle.Stage;
        if (stage == 0 || result.StageId != stage) return (LogicCode.BATTLE_NOT_FOUND, new());
        if (!account.Heroes.IsTeam(result.ListHero)) return (LogicCode.INVALID_INPUT_DATA, new());
        battle.Stage = 0;
        if (Guilds.GuildOf(account) is not { } guild || guild.Id != battle.Guild) return (LogicCode.GUILD_NOT_FOUND, new());
        if (Run is not { } run || run.Season != battle.Season || Own(account) is not { } own) return (LogicCode.INVALID_INPUT_DATA, new());
        FightOn(guild);
        Deeds.Count(Server, account, result.EnemyKilled, result.HighestCombo, result.InGameStatisticsMessage);
        var enemies = Server.Rules(Loaders.GuildSpawn, run.DataId, stage).SpawnPoints.Sum(zone => zone.CountEnemy());
        var fallen = Math.Clamp(result.EnemyKilled.Values.Sum(number => (long)Math.Max(0, number)) / (float)Math.Max(1, enemies), 0, 1);
        var members = guild.Members.Count;
        var share = guild.War.Give(account.Id, stage, fallen * Config(run).BattleDonationOf(members), Config(run).PlayerMaxDonationOf(members));
        if (!own.PlayedStageIds.Contains(stage)) own.PlayedStageIds.Add(stage);
        Guilds.Notify(guild, NotificationType.GUILD_UPDATE);
        return (LogicCode.SUCCESS, new()
        {
            StageId = stage, PlayerDonations = guild.War.PlayerDonations, Share = share, CurrentStageId = guild.War.CurrentGuildStageId
        });
    }

    private LogicCode Claim(Request request)
    {
        var (account, stage) = (request.Account, request.Body.GetInt());
        if (Guilds.GuildOf(account) is not { } guild) return LogicCode.GUILD_NOT_FOUND;
        if (Run is not { } run || Own(account) is not { } own || Chests(run)[stage] is not { } chest) return LogicCode.INVALID_INPUT_DATA;
        own.War = guild.War;
        if (!own.CanClaimReward(stage)) return LogicCode.INVALID_INPUT_DATA;
        own.ClaimedStageIds.Add(stage);
        request.Answer.PutJson(Server.Rewards.Grant(account, chest.Rewards));
        request.Answer.PutInt(stage);
        return LogicCode.SUCCESS;
    }

    private LogicCode ChooseTime(Request request)
    {
        var id = request.Body.GetByte();
        request.Answer.PutByte(id);
        if (Guilds.GuildOf(request.Account) is not { } guild || guild.Master != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
        if (Run is not { } run || Times(run).StartTimeOptions.Find(option => option.Id == id) is not { } option) return LogicCode.INVALID_INPUT_DATA;
        BeginSeason(run);
        if (guild.War.StartTimePicked || Server.Now >= run.StartTime + Times(run).SetupTimeDeadLine) return LogicCode.INVALID_INPUT_DATA;
        (guild.War.StartTime, guild.War.StartTimePicked) = (run.StartTime + option.StartTime, true);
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

    /// <summary>Whose letters for a season that is over are still to be written, the best first.</summary>
    [StoredAs("GuildWarUnpaid")]
    private sealed class UnpaidGuilds
    {
        [JsonProperty("0")]
        public List<Standing> Guilds { get; set; } = [];
    }

    /// <summary>How a guild stood at the end of a season.</summary>
    private sealed class Standing
    {
        [JsonProperty("0")]
        public string Guild { get; set; } = "";

        [JsonProperty("1")]
        public int Place { get; set; }

        /// <summary>The same among a hundred.</summary>
        [JsonProperty("2")]
        public int Percent { get; set; }

        /// <summary>Its members who have done something for it.</summary>
        [JsonProperty("3")]
        public List<long> Fighters { get; set; } = [];

        /// <summary>Of the rewards that count.</summary>
        [JsonProperty("4")]
        public int DataId { get; set; }

        [JsonProperty("5")]
        public int Season { get; set; }

        [JsonProperty("6")]
        public GuildWar War { get; set; } = new();
    }

    /// <summary>The battle that a member was let into last.</summary>
    [StoredAs("GuildBattle")]
    private sealed class GuildBattle
    {
        [JsonProperty("0")]
        public int Guild { get; set; }

        /// <summary>0 once it is over.</summary>
        [JsonProperty("1")]
        public int Stage { get; set; }

        [JsonProperty("2")]
        public int Season { get; set; }
    }
}
