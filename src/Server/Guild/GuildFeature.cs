namespace Eightfold.Server;

/// <summary>
/// Guilds: who belongs to which, and who may do what there. Some belong to the game, with people in them, so that nobody has
/// to found one to be in one.
/// </summary>
public sealed class GuildFeature : Feature
{
    /// <summary>Their records are shared accounts from this number on.</summary>
    private const int FirstNumber = 1000;

    private const int MostFound = 20;

    /// <summary>Made-up people are dealt out like this: whose number leaves what no guild takes is free for those that players found.</summary>
    private const int Deal = 10;

    /// <summary>Join a player's guild on a day, and make it no larger than so.</summary>
    private const int NewcomersOfDay = 3, MostNewcomers = 18;

    /// <summary>The first ones hear of a new guild.</summary>
    private const int SecondsBetweenNewcomers = 50;

    private const string Names = "guild";

    public GuildFeature()
    {
        Sends(PlayerDataType.GUILD_BASIC_INFO, Tell);
        Sends(PlayerDataType.GUILD_APPLICATION, request => Put(request.Answer, heroesOf =>
            GuildOf(request.Account) is { } guild && guild.Master == request.Account.Id ? guild.Applications
                .Take(Config.GuildMaxMember)
                .Select(asked => Introduce(guild, asked.Key, asked.Value, heroesOf))
                .OfType<GuildVerifyApplication>().ToList() : []));
        On(OpCode.GUILD_SEARCH, Search);
        On(OpCode.GUILD_SEARCH_RECOMMENDATION, request =>
            Tell(request, All.OrderBy(guild => guild.Members.Count >= Config.GuildMaxMember).ThenByDescending(guild => guild.Members.Count).Take(MostFound)));
        On(OpCode.GUILD_REQUEST_JOIN, Ask);
        On(OpCode.GUILD_AUTO_JOIN, JoinAny);
        On(OpCode.GUILD_CREATE, Found);
        On(OpCode.GUILD_LEAVE, Leave);
        On(OpCode.GUILD_MEMBER_KICK, request => AsMaster(request, (guild, id) => Remove(guild, id, isOwnWish: false)));
        On(OpCode.GUILD_MEMBER_PROMOTE, request => AsMaster(request, (guild, id) => guild.Master = id));
        On(OpCode.GUILD_INFO_CHANGE, ChangeInfo);
        On(OpCode.GUILD_APPLICATION_MANAGE, Decide);
        On(OpCode.GUILD_ALL_APPLICATION_REJECT, request =>
        {
            if (GuildOf(request.Account) is not { } guild || guild.Master != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
            var refused = guild.Applications.Keys.ToList();
            guild.Applications.Clear();
            foreach (var id in refused) Notify(id, NotificationType.GUILD_UPDATE);
            return LogicCode.SUCCESS;
        });
    }

    internal GuildConfigData Config => Server.Rules(Loaders.GuildConfigData);

    internal IEnumerable<GuildRecord> All => (Known is { Count: > 0 } known ? known : FoundFirst()).Select(Read);

    /// <summary>The records of those that were founded.</summary>
    private List<long> Known => Server.Accounts.Store.FindAll(Names, "", int.MaxValue);

    private People People => Server.Feature<FriendFeature>().People;

    /// <summary>
    /// A guild whose master has left it without a word doesn't wait for ever. But where all were away, nobody loses it to whoever is
    /// back first: the master was missed already when this member came last.
    /// </summary>
    protected internal override void BeginDay(Account account)
    {
        if (GuildOf(account) is { } own && !IsThere(own.Master, account.Get<LastDay>().Passed))
        {
            own.Master = HeirOf(own);
            Notify(own, NotificationType.GUILD_UPDATE);
        }
        Grow(account, NewcomersOfDay);
    }

    /// <summary>What he has asked of made-up masters is decided, also when the server ended meanwhile.</summary>
    protected internal override void Enter(Account account)
    {
        foreach (var guild in AskedBy(account))
            if (guild.Master < 0) LetDecide(guild.Id, account);
    }

    protected internal override void Vanish(Account account)
    {
        if (GuildOf(account) is { } guild) Remove(guild, account.Id, isOwnWish: true);
        Withdraw(account);
    }

    /// <summary>Null for who has none.</summary>
    internal GuildRecord? GuildOf(Account account) =>
        account.Get<PlayerGuild>() is { IsHaveGuild: true } own && Find(own.GuildId) is { } guild && guild.Members.ContainsKey(account.Id) ? guild : null;

    internal void Notify(GuildRecord guild, NotificationType news)
    {
        foreach (var id in guild.Members.Keys) Notify(id, news);
    }

    private void Notify(long id, NotificationType news)
    {
        if (id > 0 && Server.Accounts.Open(id) is { } account) Server.Notify(account, news);
    }

    /// <summary>Some come of themselves to a guild that its player founded.</summary>
    private void Grow(Account account, int newcomers)
    {
        if (GuildOf(account) is not { } guild || guild.Master != account.Id || guild.Members.Count + guild.Applications.Count >= MostNewcomers) return;
        var taken = All.SelectMany(other => other.Members.Keys.Concat(other.Applications.Keys)).ToHashSet();
        foreach (var person in People.MadeUp.Where(person => IsFree(person) && !taken.Contains(person.PlayerId))
            .OrderBy(person => Math.Abs(person.PlayerLevel - account.Info.Level)).Take(newcomers))
            if (guild.IsPublic) guild.Members[person.PlayerId] = Server.Now;
            else guild.Applications[person.PlayerId] = Server.Now;
        Notify(guild, guild.IsPublic ? NotificationType.GUILD_UPDATE : NotificationType.GUILD_APPLICATION_UPDATE);
    }

    /// <summary>Where he waits for the master's answer. There can be thousands of guilds: nobody looks through all of them whenever somebody comes.</summary>
    private IEnumerable<GuildRecord> AskedBy(Account account) =>
        account.Get<GuildRequests>().Guilds.Select(Find).OfType<GuildRecord>().Where(guild => guild.Applications.ContainsKey(account.Id));

    private static bool IsFree(PlayerCard person) => -person.PlayerId % Deal >= Deal - 2;

    private GuildRecord? Find(int id) => id > 0 && Server.Accounts.Shared(FirstNumber + id).Get<GuildRecord>() is { Id: > 0 } guild ? guild : null;

    private GuildRecord Read(long id) => Server.Accounts.Shared(-id).Get<GuildRecord>();

    private static string Key(string name) => name.ToUpperInvariant();

    private GuildRecord Begin(string name, int emblem, bool isPublic, string description, long master)
    {
        var last = Known.Select(id => (int)-id - FirstNumber).DefaultIfEmpty(0).Max();
        var shared = Server.Accounts.Shared(FirstNumber + last + 1);
        var guild = shared.Get<GuildRecord>();
        (guild.Id, guild.Created, guild.Master) = (last + 1, Server.Now, master);
        (guild.Name, guild.Avatar, guild.IsPublic, guild.Description) = (name, emblem, isPublic, description);
        (guild.Members, guild.Applications) = (new() { [master] = Server.Now }, []);
        Server.Feature<GuildWarFeature>().Join(guild);
        Server.Accounts.Mark(Names, Key(name), shared);
        return guild;
    }

    private List<long> FoundFirst()
    {
        foreach (var (number, row) in Server.Rules<FirstGuilds>("conf/guild/common/guilds").Rows.Index())
        {
            // The strongest of them leads.
            var members = People.MadeUp
                .Where(person => -person.PlayerId % Deal == number)
                .OrderByDescending(person => person.PlayerLevel)
                .Take(row.Members).ToList();
            var guild = Begin(row.Name, row.Emblem, row.IsPublic, row.Text, members[0].PlayerId);
            // They have been in it all along, in its war as well.
            foreach (var member in members) guild.Members[member.PlayerId] = 0;
        }
        return Known;
    }

    private void Tell(Request request)
    {
        var own = request.Account.Get<PlayerGuild>();
        var guild = GuildOf(request.Account);
        // Somebody has sent him away.
        if (guild is null && own.IsHaveGuild) own.OnLeaveGuild(own.LastQuitGuild);
        request.Answer.PutJson(own);
        if (guild is null) return;
        Put(request.Answer, heroesOf => new GuildDetail
        {
            GuildId = guild.Id, GuildName = guild.Name, IsPublic = guild.IsPublic, Avatar = guild.Avatar,
            GuildDescription = guild.Description, LeaderId = guild.Master,
            CreatedTime = guild.Created,
            AllMembers = guild.Members.Keys.Select(id => Introduce(id, heroesOf)).OfType<GuildMember>().ToDictionary(member => member.PlayerId),
        });
    }

    /// <summary>With heroes as strong as they are; where all that they wear doesn't fit into one answer, as others see them.</summary>
    private static void Put(ByteBuf answer, Func<Func<CompactPlayerInfo, List<PlayerHero>>, object> tell)
    {
        var place = answer.WritePos;
        answer.PutJson(tell(card => card.Heroes!));
        if (!answer.HasOverflowed) return;
        answer.GoTo(place);
        answer.PutJson(tell(card => Ladder.AsShown(card.Heroes!)));
    }

    private GuildMember? Introduce(long id, Func<CompactPlayerInfo, List<PlayerHero>> heroesOf) => People.Find(id) is not { } card ? null : new GuildMember
    {
        PlayerId = id, PlayerName = card.PlayerName, Avatar = card.PlayerAvatar, PlayerLevel = card.PlayerLevel,
        LastOnlineTime = People.LastSeen(id), Heroes = heroesOf(card),
    };

    private GuildVerifyApplication? Introduce(GuildRecord guild, long id, long since, Func<CompactPlayerInfo, List<PlayerHero>> heroesOf) =>
        People.Find(id) is not { } card ? null : new GuildVerifyApplication
        {
            GuildId = guild.Id, PlayerId = id, PlayerName = card.PlayerName, PlayerAvatar = card.PlayerAvatar, PlayerLevel = card.PlayerLevel,
            ApplyTime = since, Heroes = heroesOf(card),
        };

    /// <summary>By the beginning of its name, or by its number.</summary>
    private LogicCode Search(Request request)
    {
        var (text, isByName) = (request.Body.GetString(isShortString: true).Trim(), request.Body.GetBool());
        _ = All;
        return Tell(request, !isByName ? int.TryParse(text, out var id) && Find(id) is { } guild ? [guild] : []
            : text.Length == 0 ? [] : Server.Accounts.Store.FindAll(Names, Key(text), MostFound).Select(Read));
    }

    private LogicCode Tell(Request request, IEnumerable<GuildRecord> guilds)
    {
        request.Answer.PutJson(guilds.Select(guild => new GuildSearchInfo
        {
            GuildId = guild.Id, Server = ConnectionFeature.ServerId, IsFull = IsFull(guild), MemberNumber = guild.Members.Count, GuildName = guild.Name,
            GuildDescription = guild.Description,
            Avatar = guild.Avatar, LastTimeActive = guild.Members.Keys.Max(People.LastSeen),
            GuildMasterName = People.Find(guild.Master)?.PlayerName ?? "", IsPublic = guild.IsPublic,
            IsApplied = HasAsked(request.Account, guild),
        }).Order().ToList());
        return LogicCode.SUCCESS;
    }

    /// <summary>He may have asked when that wasn't noted yet with his account. Then it is now, and a made-up master still owes him the answer.</summary>
    private bool HasAsked(Account account, GuildRecord guild)
    {
        if (!guild.Applications.ContainsKey(account.Id)) return false;
        if (account.Get<GuildRequests>().Guilds.Add(guild.Id) && guild.Master < 0) LetDecide(guild.Id, account);
        return true;
    }

    private bool IsFull(GuildRecord guild) => guild.Members.Count >= Config.GuildMaxMember;

    private LogicCode CheckFree(Account account) =>
        !Server.Rules(Loaders.FeatureRequiredConfigAsset).IsReached(FeatureType.GUILD, account) ? LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK
            : GuildOf(account) is not null ? LogicCode.GUILD_ALREADY_JOINED
            : Config.WaitOf(account.Get<PlayerGuild>(), Server.Now) > 0 ? LogicCode.GUILD_LEFT_JUST_NOW
            : LogicCode.SUCCESS;

    private LogicCode Ask(Request request)
    {
        var (account, id) = (request.Account, request.Body.GetInt());
        if (CheckFree(account) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (Find(id) is not { } guild) return LogicCode.GUILD_NOT_FOUND;
        if (IsFull(guild)) return LogicCode.GUILD_FULL;
        if (guild.IsPublic) Join(guild, account);
        else
        {
            guild.Applications[account.Id] = Server.Now;
            account.Get<GuildRequests>().Guilds.Add(id);
            if (guild.Master > 0) Notify(guild.Master, NotificationType.GUILD_APPLICATION_UPDATE);
            else LetDecide(id, account);
        }
        request.Answer.PutBool(guild.IsPublic);
        request.Answer.PutInt(id);
        return LogicCode.SUCCESS;
    }

    /// <summary>A made-up master takes everybody for whom there is room.</summary>
    private void LetDecide(int id, Account account) => Server.Later(Server.Random.Next(10, 40), () =>
    {
        if (Find(id) is { } guild && guild.Applications.ContainsKey(account.Id) && !IsFull(guild) && GuildOf(account) is null) Join(guild, account);
    });

    private LogicCode JoinAny(Request request)
    {
        if (CheckFree(request.Account) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (All.Where(guild => guild.IsPublic && !IsFull(guild)).MaxBy(guild => guild.Members.Count) is not { } fitting) return LogicCode.GUILD_NOT_FOUND;
        Join(fitting, request.Account);
        return LogicCode.SUCCESS;
    }

    /// <summary>Nobody has to decide any more what he has asked for.</summary>
    private void Withdraw(Account account)
    {
        foreach (var guild in AskedBy(account))
        {
            guild.Applications.Remove(account.Id);
            Notify(guild.Master, NotificationType.GUILD_APPLICATION_UPDATE);
        }
        account.Get<GuildRequests>().Guilds.Clear();
    }

    private void Join(GuildRecord guild, Account account)
    {
        Withdraw(account);
        guild.Members[account.Id] = Server.Now;
        account.Get<PlayerGuild>().GuildId = guild.Id;
        Server.Feature<GuildWarFeature>().Join(guild, account);
        Notify(guild, NotificationType.GUILD_UPDATE);
    }

    private LogicCode Found(Request request)
    {
        var (account, name, emblem, isPublic) =
            (request.Account, request.Body.GetString(isShortString: true).Trim(), request.Body.GetInt(), request.Body.GetBool());
        var description = request.Body.GetBool() ? request.Body.GetString(isShortString: true).Trim() : "";
        if (CheckFree(account) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (name.Length < Config.GuildNameMinChar || name.Length > Config.GuildNameMaxChar || !BasicInfoConfig.IsClean(name) || IsTaken(name))
            return LogicCode.GUILD_NAME_INVALID;
        if (!IsEmblem(emblem) || !IsDescription(description)) return LogicCode.INVALID_INPUT_DATA;
        if (!Server.Treasury.TryPay(account, Config.CreateGuildCost)) return LogicCode.NOT_ENOUGH_RESOURCES;
        Join(Begin(name, emblem, isPublic, description, account.Id), account);
        for (var newcomer = 0; newcomer < NewcomersOfDay; newcomer++)
            Server.Later(newcomer * SecondsBetweenNewcomers + Server.Random.Next(15, SecondsBetweenNewcomers), () => Grow(account, newcomers: 1));
        return LogicCode.SUCCESS;
    }

    /// <summary>Another guild is called so, or almost.</summary>
    private bool IsTaken(string name)
    {
        var look = NameLook.Of(name);
        return All.Any(guild => NameLook.Of(guild.Name) == look);
    }

    private bool IsEmblem(int emblem) => Server.Rules(Loaders.GuildAvatarData)[emblem] is not null;

    private bool IsDescription(string text) => text.Length <= Config.GuildDesMaxChar && !text.Any(char.IsControl);

    private LogicCode Leave(Request request)
    {
        if (GuildOf(request.Account) is not { } guild) return LogicCode.GUILD_NOT_FOUND;
        Remove(guild, request.Account.Id, isOwnWish: true);
        return LogicCode.SUCCESS;
    }

    /// <summary>A real player rather than a made-up one, one who still comes rather than another, and then who has belonged to it longest.</summary>
    private long HeirOf(GuildRecord guild) =>
        guild.Members.OrderBy(member => member.Key < 0).ThenByDescending(member => IsThere(member.Key)).ThenBy(member => member.Value).First().Key;

    private bool IsThere(long id, long daysAgo = 0) =>
        People.LastSeen(id) > Server.Now - daysAgo * TimeHelper.SecondsInDay - Config.GuildLeaderInactiveDuration;

    /// <summary>When the master goes, another leads. Without anybody it ends.</summary>
    /// <param name="isOwnWish">Who was sent away may join another one at once.</param>
    private void Remove(GuildRecord guild, long id, bool isOwnWish)
    {
        guild.Members.Remove(id);
        if (id > 0 && Server.Accounts.Open(id) is { } account)
        {
            var own = account.Get<PlayerGuild>();
            own.OnLeaveGuild(isOwnWish ? Server.Now : own.LastQuitGuild);
            Server.Notify(account, NotificationType.GUILD_UPDATE);
        }
        if (guild.Members.Count == 0)
        {
            Server.Accounts.Unmark(Names, Key(guild.Name));
            guild.Id = 0;
        }
        else if (guild.Master == id) guild.Master = HeirOf(guild);
        Notify(guild, NotificationType.GUILD_UPDATE);
    }

    private LogicCode AsMaster(Request request, Action<GuildRecord, long> change)
    {
        var id = request.Body.GetLong();
        if (GuildOf(request.Account) is not { } guild || guild.Master != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
        if (id == request.Account.Id || !guild.Members.ContainsKey(id)) return LogicCode.PLAYER_NOT_FOUND;
        change(guild, id);
        Notify(guild, NotificationType.GUILD_UPDATE);
        request.Answer.PutLong(id);
        return LogicCode.SUCCESS;
    }

    private LogicCode ChangeInfo(Request request)
    {
        var (emblem, description) = (request.Body.GetInt(), request.Body.GetString(isShortString: true).Trim());
        if (GuildOf(request.Account) is not { } guild || guild.Master != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
        if (!IsEmblem(emblem) || !IsDescription(description)) return LogicCode.INVALID_INPUT_DATA;
        (guild.Avatar, guild.Description) = (emblem, description);
        Notify(guild, NotificationType.GUILD_UPDATE);
        request.Answer.PutInt(emblem);
        request.Answer.PutString(description, isShortString: true);
        return LogicCode.SUCCESS;
    }

    private LogicCode Decide(Request request)
    {
        var (id, isAccepted) = (request.Body.GetLong(), request.Body.GetBool());
        request.Answer.PutLong(id);
        request.Answer.PutBool(isAccepted);
        if (GuildOf(request.Account) is not { } guild || guild.Master != request.Account.Id) return LogicCode.GUILD_FORBIDDEN;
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
