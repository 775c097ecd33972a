namespace Eightfold.Server;

/// <summary>
/// Guilds: membership and permissions. Some guilds are predefined and have bots as members, so that players don't have
/// to found one.
/// </summary>
public sealed class GuildFeature : Feature
{
    /// <summary>Guild records are stored in shared accounts, numbered by this offset plus the guild's id.</summary>
    internal const int SharedAccountOffset = 1000;

    private const int MaxSearchResults = 20;

    /// <summary>
    /// Bots are assigned to guilds by their id modulo this number. Bots with a remainder that no guild uses are free
    /// for guilds founded by players.
    /// </summary>
    private const int BotIdModulus = 10;

    /// <summary>Number of bots that join a player's guild each day, and the guild size from which no more bots join.</summary>
    private const int BotsPerDay = 3, MaxSizeForBots = 18;

    /// <summary>Interval at which the first bots join a new guild.</summary>
    private const int BotJoinIntervalSeconds = 50;

    private const string NameKeyKind = "guild";

    public GuildFeature()
    {
        RegisterPart(PlayerDataType.GUILD_BASIC_INFO, SendOwnGuild);
        RegisterPart(PlayerDataType.GUILD_APPLICATION, request => PutWithHeroes(request.Answer, getHeroes =>
            GuildOf(request.Account) is { } guild && guild.MasterId == request.Account.Id ? guild.Applications
                .Take(Config.MaxMembers)
                .Select(application => CreateApplication(guild, application.Key, application.Value, getHeroes))
                .OfType<GuildApplication>().ToList() : []));
        On(OpCode.GUILD_SEARCH, Search);
        On(OpCode.GUILD_SEARCH_RECOMMENDATION, request =>
            SendSearchResults(request, All.OrderBy(guild => guild.Members.Count >= Config.MaxMembers)
                .ThenByDescending(guild => guild.Members.Count).Take(MaxSearchResults)));
        On(OpCode.GUILD_REQUEST_JOIN, Apply);
        On(OpCode.GUILD_AUTO_JOIN, JoinAny);
        On(OpCode.GUILD_CREATE, CreateGuild);
        On(OpCode.GUILD_LEAVE, Leave);
        On(OpCode.GUILD_MEMBER_KICK, request => ChangeMember(request, (guild, id) => Remove(guild, id, isVoluntary: false)));
        On(OpCode.GUILD_MEMBER_PROMOTE, request => ChangeMember(request, (guild, id) => guild.MasterId = id));
        On(OpCode.GUILD_INFO_CHANGE, ChangeInfo);
        On(OpCode.GUILD_APPLICATION_MANAGE, DecideOnApplication);
        On(OpCode.GUILD_ALL_APPLICATION_REJECT, request =>
        {
            if (GuildOf(request.Account) is not { } guild || guild.MasterId != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
            var applicantIds = guild.Applications.Keys.ToList();
            guild.Applications.Clear();
            foreach (var id in applicantIds) Notify(id, NotificationType.GUILD_UPDATE);
            return LogicCode.SUCCESS;
        });
    }

    internal GuildConfigData Config => Server.GetTable(AssetPaths.GuildConfigData);

    internal IEnumerable<GuildRecord> All => (SharedAccountIds is { Count: > 0 } known ? known : CreatePredefinedGuilds()).Select(Read);

    /// <summary>Ids of the shared accounts of all founded guilds.</summary>
    private List<long> SharedAccountIds => Server.Accounts.Store.FindByPrefix(NameKeyKind, "", int.MaxValue);

    private PlayerDirectory Players => Server.Feature<FriendFeature>().Players;

    /// <summary>
    /// Replaces a guild master who has been inactive for too long. The days on which this account's player was away
    /// don't count. Otherwise, if all members were away, the first one to return would take over the guild.
    /// </summary>
    protected internal override void BeginDay(Account account)
    {
        if (GuildOf(account) is { } ownGuild && !IsActive(ownGuild.MasterId, account.Get<LastDay>().DaysPassed))
        {
            ownGuild.MasterId = PickNextMaster(ownGuild);
            Notify(ownGuild, NotificationType.GUILD_UPDATE);
        }
        AddBots(account, BotsPerDay);
    }

    /// <summary>Schedules the decisions of bot masters on open applications again, in case the server was restarted meanwhile.</summary>
    protected internal override void OnLoggedIn(Account account)
    {
        foreach (var guild in GetGuildsAppliedTo(account))
            if (guild.MasterId < 0) ScheduleBotDecision(guild.Id, account);
    }

    protected internal override void OnAccountDeleting(Account account)
    {
        if (GuildOf(account) is { } guild) Remove(guild, account.Id, isVoluntary: true);
        WithdrawApplications(account);
    }

    /// <summary>Returns the account's guild, or null if there is none.</summary>
    internal GuildRecord? GuildOf(Account account) =>
        account.Get<PlayerGuild>() is { HasGuild: true } ownGuild && Find(ownGuild.GuildId) is { } guild && guild.Members.ContainsKey(account.Id) ? guild
            : null;

    internal void Notify(GuildRecord guild, NotificationType notification)
    {
        foreach (var id in guild.Members.Keys) Notify(id, notification);
    }

    private void Notify(long id, NotificationType notification)
    {
        if (id > 0 && Server.Accounts.Open(id) is { } account) Server.Notify(account, notification);
    }

    /// <summary>Lets bots join, or apply to, a guild that this player leads.</summary>
    private void AddBots(Account account, int count)
    {
        if (GuildOf(account) is not { } guild || guild.MasterId != account.Id || guild.Members.Count + guild.Applications.Count >= MaxSizeForBots) return;
        var taken = All.SelectMany(otherGuild => otherGuild.Members.Keys.Concat(otherGuild.Applications.Keys)).ToHashSet();
        var bots = Players.Bots.Where(bot => IsFreeBot(bot) && !taken.Contains(bot.PlayerId))
            .OrderBy(bot => Math.Abs(bot.PlayerLevel - account.Info.Level)).Take(count).ToList();
        if (bots.Count == 0) return;
        foreach (var bot in bots) (guild.IsPublic ? guild.Members : guild.Applications)[bot.PlayerId] = Server.Now;
        Notify(guild, guild.IsPublic ? NotificationType.GUILD_UPDATE : NotificationType.GUILD_APPLICATION_UPDATE);
    }

    /// <summary>
    /// Returns the guilds with an open application of the account. Their ids are stored with the account, since
    /// searching thousands of guilds at each login would be slow.
    /// </summary>
    private IEnumerable<GuildRecord> GetGuildsAppliedTo(Account account) =>
        account.Get<GuildApplications>().GuildIds.Select(Find).OfType<GuildRecord>().Where(guild => guild.Applications.ContainsKey(account.Id));

    private static bool IsFreeBot(PlayerCard bot) => -bot.PlayerId % BotIdModulus >= BotIdModulus - 2;

    private GuildRecord? Find(int id) =>
        id > 0 && Server.Accounts.FindShared(SharedAccountOffset + id)?.Get<GuildRecord>() is { Id: > 0 } guild ? guild : null;

    private GuildRecord Read(long id) => Server.Accounts.GetShared(-id).Get<GuildRecord>();

    private static string GetCaseInsensitiveKey(string name) => name.ToUpperInvariant();

    private GuildRecord CreateRecord(string name, int emblemId, bool isPublic, string description, long masterId)
    {
        var lastId = SharedAccountIds.Select(id => (int)-id - SharedAccountOffset).DefaultIfEmpty(0).Max();
        var shared = Server.Accounts.GetShared(SharedAccountOffset + lastId + 1);
        var guild = shared.Get<GuildRecord>();
        (guild.Id, guild.CreatedTime, guild.MasterId) = (lastId + 1, Server.Now, masterId);
        (guild.Name, guild.EmblemId, guild.IsPublic, guild.Description) = (name, emblemId, isPublic, description);
        (guild.Members, guild.Applications) = (new() { [masterId] = Server.Now }, []);
        Server.Feature<GuildWarFeature>().JoinSeason(guild);
        Server.Accounts.SetKey(NameKeyKind, GetCaseInsensitiveKey(name), shared);
        return guild;
    }

    private List<long> CreatePredefinedGuilds()
    {
        foreach (var (number, row) in Server.GetTable<PredefinedGuilds>("conf/guild/common/guilds").Rows.Index())
        {
            // The bot with the highest level is the master.
            var members = Players.Bots
                .Where(bot => -bot.PlayerId % BotIdModulus == number)
                .OrderByDescending(bot => bot.PlayerLevel)
                .Take(row.MemberCount).ToList();
            var guild = CreateRecord(row.Name, row.Emblem, row.IsPublic, row.Description, members[0].PlayerId);
            // With a join time of 0, the bots take part in the guild war from its beginning.
            foreach (var member in members) guild.Members[member.PlayerId] = 0;
        }
        return SharedAccountIds;
    }

    private void SendOwnGuild(Request request)
    {
        var ownGuild = request.Account.Get<PlayerGuild>();
        var guild = GuildOf(request.Account);
        // The player was removed from the guild.
        if (guild is null && ownGuild.HasGuild) ownGuild.OnLeaveGuild(ownGuild.LastLeaveTime);
        request.Answer.PutJson(ownGuild);
        if (guild is null) return;
        PutWithHeroes(request.Answer, getHeroes => new GuildDetail
        {
            GuildId = guild.Id, GuildName = guild.Name, IsPublic = guild.IsPublic, EmblemId = guild.EmblemId,
            GuildDescription = guild.Description, LeaderId = guild.MasterId,
            CreatedTime = guild.CreatedTime,
            AllMembers = guild.Members.Keys.Select(id => CreateMemberInfo(id, getHeroes)).OfType<GuildMember>().ToDictionary(member => member.PlayerId),
        });
    }

    /// <summary>Writes a record that contains heroes. If it doesn't fit into one answer, their gear is reduced to what other players see.</summary>
    private static void PutWithHeroes(ByteBuf answer, Func<Func<CompactPlayerInfo, List<PlayerHero>>, object> createRecord)
    {
        var position = answer.WritePosition;
        answer.PutJson(createRecord(playerInfo => playerInfo.Heroes!));
        if (!answer.HasOverflowed) return;
        answer.SetWritePosition(position);
        answer.PutJson(createRecord(playerInfo => ArenaLeaderboard.ReduceGear(playerInfo.Heroes!)));
    }

    private GuildMember? CreateMemberInfo(long id, Func<CompactPlayerInfo, List<PlayerHero>> getHeroes) =>
        Players.Find(id) is not { } playerInfo ? null : new GuildMember
        {
            PlayerId = id, PlayerName = playerInfo.PlayerName, AvatarId = playerInfo.AvatarId, PlayerLevel = playerInfo.PlayerLevel,
            LastOnlineTime = Players.GetLastOnlineTime(id), Heroes = getHeroes(playerInfo),
        };

    private GuildApplication? CreateApplication(GuildRecord guild, long id, long applyTime, Func<CompactPlayerInfo, List<PlayerHero>> getHeroes) =>
        Players.Find(id) is not { } playerInfo ? null : new GuildApplication
        {
            GuildId = guild.Id, PlayerId = id, PlayerName = playerInfo.PlayerName, AvatarId = playerInfo.AvatarId, PlayerLevel = playerInfo.PlayerLevel,
            ApplyTime = applyTime, Heroes = getHeroes(playerInfo),
        };

    /// <summary>Searches for guilds by the beginning of their name, or by id.</summary>
    private LogicCode Search(Request request)
    {
        var (text, isByName) = (request.Body.GetString(isShortString: true).Trim(), request.Body.GetBool());
        // Creates the predefined guilds, if they don't exist yet.
        _ = All;
        var found = text.Length == 0 ? [] : Server.Accounts.Store.FindByPrefix(NameKeyKind, GetCaseInsensitiveKey(text), MaxSearchResults).Select(Read);
        // A number can also be the beginning of a name.
        if (!isByName && int.TryParse(text, out var id) && Find(id) is { } guild) found = found.Prepend(guild).DistinctBy(result => result.Id);
        return SendSearchResults(request, found);
    }

    private LogicCode SendSearchResults(Request request, IEnumerable<GuildRecord> guilds)
    {
        request.Answer.PutJson(guilds.Select(guild => new GuildSearchInfo
        {
            GuildId = guild.Id, ServerId = ConnectionFeature.ServerId, IsFull = IsFull(guild), MemberCount = guild.Members.Count, GuildName = guild.Name,
            GuildDescription = guild.Description,
            EmblemId = guild.EmblemId, LastActiveTime = guild.Members.Keys.Max(Players.GetLastOnlineTime),
            GuildMasterName = Players.Find(guild.MasterId)?.PlayerName ?? "", IsPublic = guild.IsPublic,
            HasApplied = HasApplied(request.Account, guild),
        }).Order().ToList());
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Whether the account has applied to the guild. Older applications are stored only with the guild: they are added
    /// to the account here, and a bot master still decides on them.
    /// </summary>
    private bool HasApplied(Account account, GuildRecord guild)
    {
        if (!guild.Applications.ContainsKey(account.Id)) return false;
        if (account.Get<GuildApplications>().GuildIds.Add(guild.Id) && guild.MasterId < 0) ScheduleBotDecision(guild.Id, account);
        return true;
    }

    private bool IsFull(GuildRecord guild) => guild.Members.Count >= Config.MaxMembers;

    private LogicCode CheckCanJoin(Account account) =>
        !Server.GetTable(AssetPaths.FeatureRequirements).IsUnlocked(FeatureType.GUILD, account) ? LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK
            : GuildOf(account) is not null ? LogicCode.GUILD_ALREADY_JOINED
            : Config.JoinCooldownOf(account.Get<PlayerGuild>(), Server.Now) > 0 ? LogicCode.GUILD_LEFT_JUST_NOW
            : LogicCode.SUCCESS;

    private LogicCode Apply(Request request)
    {
        var (account, id) = (request.Account, request.Body.GetInt());
        if (CheckCanJoin(account) is var code and not LogicCode.SUCCESS) return code;
        if (Find(id) is not { } guild) return LogicCode.GUILD_NOT_FOUND;
        if (IsFull(guild)) return LogicCode.GUILD_FULL;
        if (guild.IsPublic) Join(guild, account);
        else
        {
            guild.Applications[account.Id] = Server.Now;
            account.Get<GuildApplications>().GuildIds.Add(id);
            if (guild.MasterId > 0) Notify(guild.MasterId, NotificationType.GUILD_APPLICATION_UPDATE);
            else ScheduleBotDecision(id, account);
        }
        request.Answer.PutBool(guild.IsPublic);
        request.Answer.PutInt(id);
        return LogicCode.SUCCESS;
    }

    /// <summary>Lets a bot master decide on an application after a delay. The bot accepts every applicant while there is space.</summary>
    private void ScheduleBotDecision(int id, Account account) => Server.Schedule(Server.Random.Next(10, 40), () =>
    {
        if (Find(id) is { } guild && guild.Applications.ContainsKey(account.Id) && !IsFull(guild) && GuildOf(account) is null) Join(guild, account);
    });

    private LogicCode JoinAny(Request request)
    {
        if (CheckCanJoin(request.Account) is var code and not LogicCode.SUCCESS) return code;
        if (All.Where(guild => guild.IsPublic && !IsFull(guild)).MaxBy(guild => guild.Members.Count) is not { } largestGuild) return LogicCode.GUILD_NOT_FOUND;
        Join(largestGuild, request.Account);
        return LogicCode.SUCCESS;
    }

    /// <summary>Withdraws all open applications of the account.</summary>
    private void WithdrawApplications(Account account)
    {
        foreach (var guild in GetGuildsAppliedTo(account))
        {
            guild.Applications.Remove(account.Id);
            Notify(guild.MasterId, NotificationType.GUILD_APPLICATION_UPDATE);
        }
        account.Get<GuildApplications>().GuildIds.Clear();
    }

    private void Join(GuildRecord guild, Account account)
    {
        WithdrawApplications(account);
        guild.Members[account.Id] = Server.Now;
        account.Get<PlayerGuild>().GuildId = guild.Id;
        Server.Feature<GuildWarFeature>().AddMember(guild, account);
        Notify(guild, NotificationType.GUILD_UPDATE);
    }

    private LogicCode CreateGuild(Request request)
    {
        var (account, name, emblemId, isPublic) =
            (request.Account, request.Body.GetString(isShortString: true).Trim(), request.Body.GetInt(), request.Body.GetBool());
        var description = request.Body.GetBool() ? request.Body.GetString(isShortString: true).Trim() : "";
        if (CheckCanJoin(account) is var code and not LogicCode.SUCCESS) return code;
        if (name.Length < Config.MinNameLength || name.Length > Config.MaxNameLength || !BasicInfoConfig.HasValidCharacters(name) || IsTaken(name))
            return LogicCode.GUILD_NAME_INVALID;
        if (!IsValidEmblem(emblemId) || !IsValidDescription(description)) return LogicCode.INVALID_INPUT_DATA;
        if (!Server.Treasury.TryPay(account, Config.CreationCost)) return LogicCode.NOT_ENOUGH_RESOURCES;
        Join(CreateRecord(name, emblemId, isPublic, description, account.Id), account);
        for (var bot = 0; bot < BotsPerDay; bot++)
            Server.Schedule(bot * BotJoinIntervalSeconds + Server.Random.Next(15, BotJoinIntervalSeconds), () => AddBots(account, count: 1));
        return LogicCode.SUCCESS;
    }

    /// <summary>Whether another guild has this name, or one that looks like it.</summary>
    private bool IsTaken(string name)
    {
        var normalized = NameNormalizer.Normalize(name);
        return All.Any(guild => NameNormalizer.Normalize(guild.Name) == normalized);
    }

    private bool IsValidEmblem(int emblemId) => Server.GetTable(AssetPaths.GuildAvatarData)[emblemId] is not null;

    private bool IsValidDescription(string text) => text.Length <= Config.MaxDescriptionLength && !text.Any(char.IsControl);

    private LogicCode Leave(Request request)
    {
        if (GuildOf(request.Account) is not { } guild) return LogicCode.GUILD_NOT_FOUND;
        Remove(guild, request.Account.Id, isVoluntary: true);
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Returns the member who becomes the next master: real players before bots, active members before inactive ones,
    /// then the longest-standing member.
    /// </summary>
    private long PickNextMaster(GuildRecord guild) =>
        guild.Members.OrderBy(member => member.Key < 0).ThenByDescending(member => IsActive(member.Key)).ThenBy(member => member.Value).First().Key;

    private bool IsActive(long id, long ignoredDays = 0) =>
        Players.GetLastOnlineTime(id) > Server.Now - ignoredDays * TimeHelper.SecondsInDay - Config.MaxMasterInactiveSeconds;

    /// <summary>Removes a member. If that was the master, another member takes over. Without members, the guild is dissolved.</summary>
    /// <param name="isVoluntary">False if the member was removed by the master, and may join another guild at once.</param>
    private void Remove(GuildRecord guild, long id, bool isVoluntary)
    {
        var account = id > 0 ? Server.Accounts.Open(id) : null;
        if (account is not null) Server.Feature<GuildWarFeature>().RemoveMember(guild, account);
        guild.Members.Remove(id);
        if (account is not null)
        {
            var ownGuild = account.Get<PlayerGuild>();
            ownGuild.OnLeaveGuild(isVoluntary ? Server.Now : ownGuild.LastLeaveTime);
            Server.Notify(account, NotificationType.GUILD_UPDATE);
        }
        if (guild.Members.Count == 0)
        {
            Server.Accounts.RemoveKey(NameKeyKind, GetCaseInsensitiveKey(guild.Name));
            guild.Id = 0;
        }
        else if (guild.MasterId == id) guild.MasterId = PickNextMaster(guild);
        Notify(guild, NotificationType.GUILD_UPDATE);
    }

    private LogicCode ChangeMember(Request request, Action<GuildRecord, long> change)
    {
        var id = request.Body.GetLong();
        if (GuildOf(request.Account) is not { } guild || guild.MasterId != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
        if (id == request.Account.Id || !guild.Members.ContainsKey(id)) return LogicCode.PLAYER_NOT_FOUND;
        change(guild, id);
        Notify(guild, NotificationType.GUILD_UPDATE);
        request.Answer.PutLong(id);
        return LogicCode.SUCCESS;
    }

    private LogicCode ChangeInfo(Request request)
    {
        var (emblemId, description) = (request.Body.GetInt(), request.Body.GetString(isShortString: true).Trim());
        if (GuildOf(request.Account) is not { } guild || guild.MasterId != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
        if (!IsValidEmblem(emblemId) || !IsValidDescription(description)) return LogicCode.INVALID_INPUT_DATA;
        (guild.EmblemId, guild.Description) = (emblemId, description);
        Notify(guild, NotificationType.GUILD_UPDATE);
        request.Answer.PutInt(emblemId);
        request.Answer.PutString(description, isShortString: true);
        return LogicCode.SUCCESS;
    }

    private LogicCode DecideOnApplication(Request request)
    {
        var (id, isAccepted) = (request.Body.GetLong(), request.Body.GetBool());
        request.Answer.PutLong(id);
        request.Answer.PutBool(isAccepted);
        if (GuildOf(request.Account) is not { } guild || guild.MasterId != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
        if (isAccepted && IsFull(guild)) return LogicCode.GUILD_FULL;
        if (!guild.Applications.Remove(id)) return LogicCode.GUILD_ALREADY_JOINED;
        if (!isAccepted) Notify(id, NotificationType.GUILD_UPDATE);
        else if (id < 0)
        {
            guild.Members[id] = Server.Now;
            Notify(guild, NotificationType.GUILD_UPDATE);
        }
        else if (Server.Accounts.Open(id) is { } account && GuildOf(account) is null) Join(guild, account);
        else return LogicCode.GUILD_ALREADY_JOINED;
        return LogicCode.SUCCESS;
    }
}
