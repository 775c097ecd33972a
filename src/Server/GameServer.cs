using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Eightfold.Server;

/// <summary>
/// The game server: listens, and answers requests one at a time, each in a transaction of its own. It runs inside
/// the game or alone and shares nothing with a client but the socket.
/// </summary>
public sealed class GameServer : IDisposable
{
    private const int MostWaiting = 1024;

    private readonly Channel<Incoming> _incoming = Channel.CreateBounded<Incoming>(MostWaiting);
    private readonly List<Feature> _features =
    [
        new ConnectionFeature(), new LoginFeature(), new AccountFeature(), new ChatFeature(), new GuildFeature(), new GuildWarFeature(),
        new StatisticsFeature(), new SeasonFeature(),
        new OfferFeature(), new DailyLoginFeature(), new GiftCodeFeature(), new RankingFeature(), new ItemFeature(), new ForgeFeature(), new HeroFeature(),
        new TrainingFeature(), new PetFeature(),
        new QuestFeature(), new MailFeature(), new FriendFeature(), new VipFeature(), new BattleFeature(), new DungeonFeature(),
        new CampaignFeature(), new PurchaseFeature(),
        new SubscriptionFeature(), new MilestoneFeature(), new ChestFeature(), new AdsFeature(), new BossTrialFeature(), new ExpeditionFeature(),
        new LiveEventFeature(), new EventGameFeature(), new EventTrialFeature(), new PetBingoFeature(), new DeraZududedFeature(),
        new ArenaFeature(), new SurvivalFeature(), new DeveloperFeature(),
    ];
    private readonly Dictionary<int, Operation> _operations;
    private readonly HashSet<Session> _sessions = [];
    private readonly Dictionary<long, Session> _online = [];
    private readonly ServerOptions _options;
    private readonly Occupancy _occupancy;
    private readonly AccountStore _store;
    private readonly Entrance _entrance;
    private readonly Door _door = new();
    private readonly Discovery _discovery;
    private readonly Task _answering;

    /// <summary>Sessions that read, and one for the server itself.</summary>
    private readonly CountdownEvent _readers = new(1);
    private readonly CancellationTokenSource _end = new();
    private volatile AssetStore _content;
    private long _passed;

    /// <exception cref="OccupiedException">Another server keeps the accounts of this folder.</exception>
    /// <exception cref="DamagedFileException">The accounts or the secrets can't be read.</exception>
    public GameServer(ServerOptions options)
    {
        Directory.CreateDirectory(options.DataFolder);
        _occupancy = new Occupancy(options.DataFolder);
        _options = options;
        _content = new AssetStore(options.Content);
        try
        {
            Secrets = SharedSecrets.Of(options.DataFolder);
            _store = new AccountStore(Path.Combine(options.DataFolder, "accounts.db"));
        }
        catch
        {
            _occupancy.Dispose();
            throw;
        }
        Accounts = new Accounts(_store);
        Treasury = new Treasury(this);
        Rewards = new Rewards(this);
        Ladder = new Ladder(this);
        foreach (var feature in _features) feature.Server = this;
        _operations = _features.SelectMany(feature => feature.Operations).ToDictionary();
        Blocks = new(_features.SelectMany(feature => feature.Blocks).ToDictionary());
        try
        {
            _entrance = new Entrance(options.Address, options.Port);
            _discovery = new Discovery(_door, options.Address, options.ConfigurationPort, Port, new Publisher(options.Content, ReadAnew),
                options.DataFolder);
            _occupancy.Tell(ConfigurationPort, Port);
        }
        catch
        {
            // A port is taken, or the disk is full. Whoever tries again finds the folder free.
            _discovery?.Dispose();
            _entrance?.Dispose();
            _door.Dispose();
            _store.Dispose();
            _occupancy.Dispose();
            throw;
        }
        _answering = Task.Run(AnswerAll);
        _entrance.LetIn(_door, visitor => new Session(visitor).Run(_incoming.Writer, _readers, _end.Token));
    }

    public int Port => _entrance.Port;

    /// <summary>The one that a client has to know.</summary>
    public int ConfigurationPort => _discovery.Port;

    /// <inheritdoc cref="AccountFile.Restored"/>
    public DamagedFile? Restored => _store.Restored;

    public Accounts Accounts { get; }

    public Treasury Treasury { get; }

    public Rewards Rewards { get; }

    public MailFeature Mails => Feature<MailFeature>();

    /// <summary>Of the arena.</summary>
    public Ladder Ladder { get; }

    /// <summary>Seconds since 1970.</summary>
    public long Now => _options.Clock.GetUtcNow().ToUnixTimeSeconds() + _passed;

    /// <summary>For whoever changes accounts: one at a time.</summary>
    internal Random Random => _options.Random;

    /// <summary>The rules as they are now, for clients too.</summary>
    public RuleBook Book => new(_content, Now);

    public EventCalendar Calendar => _options.Calendar ?? Rules<EventCalendar>("conf/event/event_times");

    /// <summary>As whom the shop sees a player.</summary>
    public Buyer BuyerOf(Account account) => new(account, Book, EventCalendar.Of(this, account));

    /// <summary>Lets developers see what the next hours bring.</summary>
    internal void Pass(int seconds) => _passed += seconds;

    /// <summary>Events that developers want to see, whatever the calendar says.</summary>
    internal Dictionary<GameEventType, EventTime> Staged { get; } = [];

    /// <inheritdoc cref="ServerOptions.IsForDevelopers"/>
    internal bool IsForDevelopers => _options.IsForDevelopers;

    internal SharedSecrets Secrets { get; }

    internal string? MovedTo => _options.MovedTo;

    /// <summary>What only players can ask for.</summary>
    internal IEnumerable<OpCode> ForPlayers => _operations.Where(operation => operation.Value.NeedsLogin).Select(operation => (OpCode)operation.Key);

    /// <summary>What writes each part of an account, in the order in which they travel.</summary>
    internal SortedDictionary<PlayerDataType, Action<Request>> Blocks { get; }

    /// <summary>The tables by which clients count too.</summary>
    internal AssetStore Content => _content;

    /// <summary>A table by which the client counts too.</summary>
    public T Rules<T>(Loader<T> table, int first = 0, int second = 0) where T : class, IAsset<T> => Book.Get(table, first, second);

    /// <summary>The same where the client names the table: null when there is none.</summary>
    public T? TryRules<T>(Loader<T> table, int first = 0, int second = 0) where T : class, IAsset<T> => Book.Try(table, first, second);

    /// <summary>The same for what only the server knows.</summary>
    public T Rules<T>(string name) where T : class, IAsset<T> => Book.Get<T>(name);

    /// <summary>For what one feature has another do, as sending a mail.</summary>
    public T Feature<T>() where T : Feature => _features.OfType<T>().Single();

    /// <summary>Tells a player something unasked, if he is there.</summary>
    public void Push(Account account, OpCode opCode, Action<ByteBuf> write)
    {
        if (_online.TryGetValue(account.Id, out var session)) session.Push(opCode, write);
    }

    /// <summary>Tells a player that something of his changed without him.</summary>
    public void Notify(Account account, NotificationType news) =>
        Push(account, OpCode.SERVER_NOTICE, push => new PlayerDataMask().With((int)news).Serialize(push));

    internal bool IsOnline(Account account) => _online.ContainsKey(account.Id);

    /// <summary>Does something in a while, between two requests. When the server ends before, it is left undone.</summary>
    internal void Later(double seconds, Action work) => InTurn(seconds, () => Accounts.Change(work));

    /// <summary>The same for what changes no account.</summary>
    internal void InTurn(double seconds, Action work) => _ = Task.Delay(TimeSpan.FromSeconds(seconds))
        .ContinueWith(_ => _incoming.Writer.WriteAsync(new Incoming(null!, Moment.Due, Work: work)).AsTask(), TaskScheduler.Default);

    /// <summary>
    /// Does what a newcomer asks for, and undoes it. Much is read and compiled when it is first done: the first player needn't wait for that.
    /// </summary>
    internal void Rehearse()
    {
        if (_online.Count > 0) return;
        Accounts.Rehearse(() =>
        {
            using var nobody = new Visitor(new Socket(SocketType.Stream, ProtocolType.Tcp), _door);
            var request = new Request { Session = new Session(nobody) { Account = CreateAccount() } };
            var all = new ByteBuf();
            new PlayerDataMask(-1, -1).Serialize(all);
            foreach (var opCode in (OpCode[])[OpCode.PLAYER_GET_DATA, OpCode.EVENT_DATA_GET])
            {
                request.Body.Read(all.Data, 0, all.WritePos);
                Handle(request, (int)opCode, _operations[(int)opCode]);
            }
        });
    }

    /// <summary>Says what a player has done: quests and the like count it.</summary>
    /// <param name="target">Which hero, enemy, stage or currency.</param>
    public void Count(Account account, QuestType done, long amount = 1, int target = BaseQuestData.AnyTarget)
    {
        foreach (var feature in _features) feature.Count(account, done, amount, target);
    }

    internal void Start(Account account)
    {
        foreach (var feature in _features) feature.Start(account);
    }

    /// <summary>What is counted by the day begins anew at midnight UTC, also for who plays through it.</summary>
    internal void BeginDay(Account account, bool isForced = false)
    {
        var today = Now / TimeHelper.SecondsInDay;
        var last = account.Get<LastDay>();
        if (!last.IsOver(today) && !isForced) return;
        // On the day on which the clock goes back nobody knows yet when it was wrong.
        if (today > last.Day) Beginnings.PutRight(BuyerOf(account));
        last.Begin(today);
        EndSeasons(account, Feature<BattleFeature>().ModeOf(account));
        foreach (var feature in _features) feature.BeginDay(account);
        Count(account, QuestType.ACCOUNT_LOGIN_ACCUMULATIVE);
    }

    /// <inheritdoc cref="Server.Feature.EndSeasons"/>
    internal void EndSeasons(Account account, TypeMode? fighting = null)
    {
        foreach (var feature in _features) feature.EndSeasons(account, fighting);
    }

    public void Dispose()
    {
        _entrance.Dispose();
        _discovery.Dispose();
        _door.Dispose();
        // What players did last is still done, however much of it waits.
        _end.Cancel();
        _readers.Signal();
        _readers.Wait();
        _incoming.Writer.TryComplete();
        _answering.Wait();
        _store.Dispose();
        _occupancy.Dispose();
    }

    /// <summary>What clients are told counts here too: a price is never another one than the player saw.</summary>
    private void ReadAnew() => _content = new AssetStore(_options.Content);

    internal Account CreateAccount()
    {
        var account = Accounts.Create();
        foreach (var feature in _features) feature.Prepare(account);
        return account;
    }

    internal void DeleteAccount(Account account)
    {
        foreach (var feature in _features) feature.Vanish(account);
        Accounts.Delete(account);
    }

    private async Task AnswerAll()
    {
        var request = new Request();
        await foreach (var incoming in _incoming.Reader.ReadAllAsync())
            // One client's trouble must not end the server for the others.
            Log.Guard(() => Deal(incoming, request), "session");
        foreach (var session in _sessions)
        {
            Log.Guard(() => Leave(session), "session");
            session.Close();
        }
    }

    private void Deal(Incoming incoming, Request request)
    {
        var (session, moment, message, number, work) = incoming;
        switch (moment)
        {
            case Moment.Connected:
                _sessions.Add(session);
                foreach (var feature in _features) feature.Greet(session);
                break;
            case Moment.Asked:
                session.EndTurn();
                (request.Session, request.Number) = (session, number);
                message.ReadBody(request.Body);
                Answer(request, message.OpCode);
                message.Release();
                break;
            case Moment.Due:
                work!();
                break;
            case Moment.Gone:
                _sessions.Remove(session);
                Leave(session);
                break;
        }
    }

    private void Answer(Request request, int opCode)
    {
        if (!_operations.TryGetValue(opCode, out var operation))
        {
            Refuse(request, opCode, LogicCode.FEATURE_NOT_IMPLEMENTED);
            return;
        }
        if (operation.NeedsLogin && request.Session.Account is null)
        {
            Refuse(request, opCode, LogicCode.FAIL);
            return;
        }
        try
        {
            (request.Entered, request.IsOfItsTime) = (null, false);
            Accounts.Change(() =>
            {
                Handle(request, opCode, operation);
                // Nothing is done whose answer can't be told.
                if (request.Answer.HasOverflowed) throw new InvalidDataException("a text, a list or the whole answer is too long");
            }, hasChanged =>
            {
                if (hasChanged || request.IsOfItsTime) Remember(request);
            });
            if (request.Entered is { } account) Enter(request.Session, account);
            request.Session.Send(request.Answer);
        }
        catch (InvalidDataException error) when (operation.HasLogicCode)
        {
            Log.Info($"{(OpCode)opCode}: {error.Message}");
            Refuse(request, opCode, LogicCode.INVALID_INPUT_DATA);
        }
        catch (Exception error)
        {
            Log.Error($"{(OpCode)opCode}: {error}");
            if (operation.HasLogicCode) Refuse(request, opCode, LogicCode.SERVER_ERROR);
        }
    }

    private void Handle(Request request, int opCode, Operation operation)
    {
        if (request.Session.Account is { } account) BeginDay(account);
        request.Session.Begin(request.Answer, opCode);
        request.AnswerBegins = request.Answer.WritePos;
        if (request is { Number: not 0, Session.Account: { } asker } && Accounts.Store.FindAnswer(asker.Id, request.Number) is { } given)
        {
            request.Answer.PutBytes(given);
            return;
        }
        if (!operation.HasLogicCode)
        {
            operation.Handle(request);
            return;
        }
        var place = request.Answer.WritePos;
        request.Answer.PutShort(0);
        request.Answer.Patch(place, (short)operation.Handle(request));
    }

    /// <summary>Who asks the same again, because the answer got lost on its way, is told the same: nothing is paid or given twice.</summary>
    private void Remember(Request request)
    {
        if (request is { Number: not 0, Session.Account: { } asker })
            Accounts.Store.KeepAnswer(asker.Id, request.Number, request.Answer.Written[request.AnswerBegins..].ToArray());
    }

    private static void Refuse(Request request, int opCode, LogicCode reason)
    {
        request.Session.Begin(request.Answer, opCode);
        request.Answer.PutShort((short)reason);
        request.Session.Send(request.Answer);
    }

    /// <summary>An account is played in one place: whoever was there before has to go.</summary>
    private void Enter(Session session, Account account)
    {
        Leave(session);
        if (_online.TryGetValue(account.Id, out var before))
        {
            Leave(before);
            before.Push(OpCode.SERVER_DISCONNECT, push => push.PutByte((byte)DisconnectReason.ANOTHER_DEVICE_LOGIN));
            before.Close();
        }
        session.Account = account;
        _online[account.Id] = session;
        Accounts.Change(() =>
        {
            foreach (var feature in _features) feature.Enter(account);
        });
    }

    internal void Leave(Session session)
    {
        if (session.Account is not { } account) return;
        try
        {
            Accounts.Change(() =>
            {
                foreach (var feature in _features) feature.Leave(account);
            });
        }
        finally
        {
            // On a full disk, too, he is gone.
            _online.Remove(account.Id);
            account.Forget();
            session.Account = null;
        }
    }
}
