using System.Net.Sockets;
using System.Threading.Channels;

namespace Eightfold.Server;

/// <summary>
/// The game server. It answers requests one at a time, each in a transaction of its own. It runs inside the game or
/// alone, and shares nothing with a client except the socket.
/// </summary>
public sealed class GameServer : IDisposable
{
    private const int MaxQueuedItems = 1024;

    private readonly Channel<QueueItem> _queue = Channel.CreateBounded<QueueItem>(MaxQueuedItems);
    private readonly List<Feature> _features =
    [
        new ConnectionFeature(), new LoginFeature(), new AccountFeature(), new ChatFeature(), new GuildFeature(), new GuildWarFeature(),
        new StatisticsFeature(), new SeasonFeature(), new OfferFeature(), new DailyLoginFeature(), new GiftCodeFeature(), new RankingFeature(),
        new ItemFeature(), new ForgeFeature(), new HeroFeature(), new TrainingFeature(), new PetFeature(), new QuestFeature(), new MailFeature(),
        new FriendFeature(), new VipFeature(), new BattleFeature(), new DungeonFeature(), new CampaignFeature(), new PurchaseFeature(),
        new SubscriptionFeature(), new MilestoneFeature(), new ChestFeature(), new HomeAdsFeature(), new BossTrialFeature(), new ExpeditionFeature(),
        new LiveEventFeature(), new EventGameFeature(), new DropRateFeature(), new PetBingoFeature(), new DeraZududedFeature(), new ArenaFeature(),
        new SurvivalFeature(), new DeveloperFeature(),
    ];
    private readonly Dictionary<int, Operation> _operations;
    private readonly HashSet<Session> _sessions = [];
    private readonly Dictionary<long, Session> _sessionsByAccount = [];

    /// <summary>Notifications of the current request, by account.</summary>
    private readonly Dictionary<Account, PlayerDataMask> _notifications = [];
    private readonly ServerOptions _options;
    private readonly DataFolderLock _folderLock;
    private readonly AccountStore _store;
    private readonly PortListener _listener;
    private readonly ConnectionLimiter _connectionLimiter = new();
    private readonly DiscoveryService _discovery;
    private readonly Task _worker;

    /// <summary>Counts the sessions that still read requests, plus one for the server itself.</summary>
    private readonly CountdownEvent _activeReaders = new(1);
    private readonly CancellationTokenSource _shutdown = new();
    private volatile AssetStore _content;
    private long _skippedSeconds;

    /// <exception cref="DataFolderInUseException">Another server uses this folder.</exception>
    /// <exception cref="DamagedFileException">The accounts or the secrets can't be read.</exception>
    public GameServer(ServerOptions options)
    {
        Directory.CreateDirectory(options.DataFolder);
        _folderLock = new DataFolderLock(options.DataFolder);
        _options = options;
        _content = new AssetStore(options.ContentFolder);
        try
        {
            Secrets = SharedSecrets.LoadOrCreate(options.DataFolder);
            _store = new AccountStore(Path.Combine(options.DataFolder, "accounts.db"));
        }
        catch
        {
            _folderLock.Dispose();
            throw;
        }
        Accounts = new Accounts(_store) { RequestEnded = SendNotifications };
        Treasury = new Treasury(this);
        Rewards = new Rewards(this);
        ArenaLeaderboard = new ArenaLeaderboard(this);
        foreach (var feature in _features) feature.Server = this;
        _operations = _features.SelectMany(feature => feature.Operations).ToDictionary();
        AccountParts = new(_features.SelectMany(feature => feature.AccountParts).ToDictionary());
        try
        {
            _listener = new PortListener(options.Address, options.GamePort);
            _discovery = new DiscoveryService(_connectionLimiter, options.Address, options.ConfigurationPort, GamePort,
                new Publisher(options.ContentFolder, ReloadContent),
                options.DataFolder);
            _folderLock.PublishPorts(ConfigurationPort, GamePort);
        }
        catch
        {
            // A port is taken, or the disk is full. The folder is released, so that the caller can try again.
            _discovery?.Dispose();
            _listener?.Dispose();
            _connectionLimiter.Dispose();
            _store.Dispose();
            _folderLock.Dispose();
            throw;
        }
        _worker = Task.Run(ProcessAll);
        _listener.Accept(_connectionLimiter, connection => new Session(connection).Run(_queue.Writer, _activeReaders, _shutdown.Token));
    }

    public int GamePort => _listener.Port;

    /// <summary>Port at which clients ask for the addresses of all other services.</summary>
    public int ConfigurationPort => _discovery.Port;

    /// <summary>Damaged file of the accounts that was replaced with its backup; null if the file was intact.</summary>
    public DamagedFile? RestoredFile => _store.RestoredFile;

    public Accounts Accounts { get; }

    public Treasury Treasury { get; }

    public Rewards Rewards { get; }

    public MailFeature Mails => Feature<MailFeature>();

    /// <summary>Leaderboard and matchmaking of the arena.</summary>
    public ArenaLeaderboard ArenaLeaderboard { get; }

    /// <summary>Current time in seconds since 1970, UTC, including any time that developers have skipped.</summary>
    public long Now => _options.Clock.GetUtcNow().ToUnixTimeSeconds() + _skippedSeconds;

    /// <summary>Source of random results. Not thread-safe: only for code that changes accounts, which runs one at a time.</summary>
    internal Random Random => _options.Random;

    /// <summary>The game's rules at this moment. Clients use the same ones.</summary>
    public RuleBook RuleBook => new(_content, Now);

    public EventCalendar Calendar => _options.Calendar ?? GetTable<EventCalendar>("conf/event/event_times");

    /// <summary>Returns the account together with the rules and event times that apply to it.</summary>
    public PlayerContext ContextOf(Account account) => new(account, RuleBook, EventCalendar.Of(this, account));

    /// <summary>For developers: advances the server's clock.</summary>
    internal void SkipTime(int seconds) => _skippedSeconds += seconds;

    /// <summary>Events that developers have started, regardless of the calendar.</summary>
    internal Dictionary<GameEventType, EventRun> DeveloperEvents { get; } = [];

    /// <summary>Whether cheats are enabled, with which players can change their accounts.</summary>
    internal bool IsForDevelopers => _options.IsForDevelopers;

    internal SharedSecrets Secrets { get; }

    internal string? RedirectHost => _options.RedirectHost;

    /// <summary>Operations that need a login.</summary>
    internal IEnumerable<OpCode> LoginOperations => _operations.Where(operation => operation.Value.NeedsLogin).Select(operation => (OpCode)operation.Key);

    /// <summary>Writers for the parts of an account, in the order in which they are sent.</summary>
    internal SortedDictionary<PlayerDataType, Action<Request>> AccountParts { get; }

    /// <summary>Tables and texts that clients use too.</summary>
    internal AssetStore Content => _content;

    /// <summary>Returns a table that clients use too.</summary>
    public T GetTable<T>(AssetPath<T> table, int firstId = 0, int secondId = 0) where T : class, IAsset<T> => RuleBook.Get(table, firstId, secondId);

    /// <summary>Returns a table that a client has selected by number; null if there is none with this number.</summary>
    public T? FindTable<T>(AssetPath<T> table, int firstId = 0, int secondId = 0) where T : class, IAsset<T> => RuleBook.GetOptional(table, firstId, secondId);

    /// <summary>Returns a table by name, if only the server uses it.</summary>
    public T GetTable<T>(string name) where T : class, IAsset<T> => RuleBook.Get<T>(name);

    /// <summary>Returns a feature for use by another one, for example to send a mail.</summary>
    public T Feature<T>() where T : Feature => _features.OfType<T>().Single();

    /// <summary>Sends a message without a request, if the player is online.</summary>
    public void Push(Account account, OpCode opCode, Action<ByteBuf> write)
    {
        if (_sessionsByAccount.TryGetValue(account.Id, out var session)) session.Push(opCode, write);
    }

    /// <summary>
    /// Notifies a player, if online, of a change to the account. The player gets one message for all notifications of a
    /// request, once its changes are saved and its answer is sent.
    /// </summary>
    public void Notify(Account account, NotificationType notification) =>
        _notifications[account] = _notifications.GetValueOrDefault(account).With((int)notification);

    internal bool IsOnline(Account account) => _sessionsByAccount.ContainsKey(account.Id);

    /// <summary>Changes accounts after a delay, between two requests. If the server shuts down before, the change isn't made.</summary>
    internal void Schedule(double seconds, Action work) => ScheduleWithoutTransaction(seconds, () => Accounts.RunAndSave(work));

    /// <summary>Runs an action after a delay, between two requests, without a transaction of its own.</summary>
    internal void ScheduleWithoutTransaction(double seconds, Action work) => _ = Task.Delay(TimeSpan.FromSeconds(seconds))
        .ContinueWith(_ => _queue.Writer.WriteAsync(new QueueItem(null!, QueueItemKind.Scheduled, Work: work)).AsTask(), TaskScheduler.Default);

    /// <summary>
    /// Warms up the server: handles the first requests of a new player, and rolls them back. This reads tables and
    /// compiles code for which the first player would otherwise have to wait.
    /// </summary>
    internal void WarmUp()
    {
        if (_sessionsByAccount.Count > 0) return;
        Accounts.RunAndRollBack(() =>
        {
            using var connection = new ClientConnection(new Socket(SocketType.Stream, ProtocolType.Tcp), _connectionLimiter);
            var request = new Request { Session = new Session(connection) { Account = CreateAccount() } };
            var all = new ByteBuf();
            new PlayerDataMask(-1, -1).Serialize(all);
            foreach (var opCode in (OpCode[])[OpCode.PLAYER_GET_DATA, OpCode.EVENT_DATA_GET])
            {
                request.Body.BeginRead(all.Data, 0, all.WritePosition);
                WriteAnswer(request, (int)opCode, _operations[(int)opCode]);
            }
        });
    }

    /// <summary>Reports a player's action to quests, events and statistics.</summary>
    /// <param name="target">Id of the hero, enemy, stage or currency.</param>
    public void CountAction(Account account, QuestType action, long amount = 1, int target = BaseQuestData.AnyTarget)
    {
        foreach (var feature in _features) feature.OnAction(account, action, amount, target);
    }

    /// <summary>Lets all features handle that the player has started the game.</summary>
    internal void StartGame(Account account)
    {
        foreach (var feature in _features) feature.OnGameStarted(account);
    }

    /// <summary>Begins a new day for the account. Daily limits are reset at midnight UTC, even if the player is online.</summary>
    internal void BeginDay(Account account, bool isForced = false)
    {
        var today = Now / TimeHelper.SecondsInDay;
        var last = account.Get<LastDay>();
        if (!last.IsNewDay(today) && !isForced) return;
        // If the clock has gone back, it isn't known yet which of the two times is wrong.
        if (today > last.Day) StartTimeRepair.Repair(ContextOf(account));
        last.Begin(today);
        EndSeasons(account, Feature<BattleFeature>().GetCurrentMode(account));
        foreach (var feature in _features) feature.BeginDay(account);
        CountAction(account, QuestType.ACCOUNT_LOGIN_ACCUMULATIVE);
    }

    /// <inheritdoc cref="Server.Feature.EndSeasons"/>
    internal void EndSeasons(Account account, TypeMode? currentMode = null)
    {
        foreach (var feature in _features) feature.EndSeasons(account, currentMode);
    }

    public void Dispose()
    {
        _listener.Dispose();
        _discovery.Dispose();
        _connectionLimiter.Dispose();
        // Requests that have already arrived are still answered, however many are queued.
        _shutdown.Cancel();
        _activeReaders.Signal();
        _activeReaders.Wait();
        _queue.Writer.TryComplete();
        _worker.Wait();
        _store.Dispose();
        _folderLock.Dispose();
    }

    /// <summary>Reloads the content when a new version is published, so that the server uses the same prices as the clients.</summary>
    private void ReloadContent() => _content = new AssetStore(_options.ContentFolder);

    internal Account CreateAccount()
    {
        var account = Accounts.Create();
        foreach (var feature in _features) feature.InitializeAccount(account);
        return account;
    }

    internal void DeleteAccount(Account account)
    {
        foreach (var feature in _features) feature.OnAccountDeleting(account);
        Accounts.Delete(account);
    }

    private async Task ProcessAll()
    {
        var request = new Request();
        await foreach (var item in _queue.Reader.ReadAllAsync())
            // An error with one client must not stop the server for the others.
            Log.Guard(() => Process(item, request), "session");
        foreach (var session in _sessions)
        {
            Log.Guard(() => LogOut(session), "session");
            session.Close();
        }
    }

    private void Process(QueueItem item, Request request)
    {
        var (session, kind, message, number, work) = item;
        switch (kind)
        {
            case QueueItemKind.Connected:
                _sessions.Add(session);
                foreach (var feature in _features) feature.OnConnected(session);
                break;
            case QueueItemKind.Requested:
                session.EndRequest();
                (request.Session, request.Number) = (session, number);
                message.ReadBody(request.Body);
                HandleRequest(request, message.OpCode);
                message.Release();
                break;
            case QueueItemKind.Scheduled:
                work!();
                break;
            case QueueItemKind.Disconnected:
                _sessions.Remove(session);
                LogOut(session);
                break;
        }
    }

    private void HandleRequest(Request request, int opCode)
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
            (request.LoginAccount, request.ContainsState) = (null, false);
            Accounts.RunAndSave(() =>
            {
                WriteAnswer(request, opCode, operation);
                // If the answer can't be sent, the request is rolled back.
                if (request.Answer.HasOverflowed) throw new InvalidDataException("a text, a list or the whole answer is too long");
            }, hasChanged =>
            {
                if (hasChanged || request.ContainsState) StoreAnswer(request);
            }, () =>
            {
                if (request.LoginAccount is { } account) LogIn(request.Session, account);
                // Sent before the notifications: an answer with account data may lack the changes that they announce.
                request.Session.Send(request.Answer);
            });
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

    /// <summary>Executes a request and writes the answer. A repeated request isn't executed again, but gets its stored answer.</summary>
    private void WriteAnswer(Request request, int opCode, Operation operation)
    {
        if (request.Session.Account is { } account) BeginDay(account);
        request.Session.BeginMessage(request.Answer, opCode);
        request.AnswerStart = request.Answer.WritePosition;
        if (request is { Number: not 0, Session.Account: { } player } && Accounts.Store.FindAnswer(player.Id, request.Number) is { } storedAnswer)
        {
            request.Answer.PutBytes(storedAnswer);
            return;
        }
        if (!operation.HasLogicCode)
        {
            operation.Handle(request);
            return;
        }
        var position = request.Answer.WritePosition;
        request.Answer.PutShort(0);
        request.Answer.Patch(position, (short)operation.Handle(request));
    }

    /// <summary>
    /// Stores the answer, in case it gets lost and the client repeats the request. The client then gets the same
    /// answer: nothing is charged or granted twice.
    /// </summary>
    private void StoreAnswer(Request request)
    {
        if (request is { Number: not 0, Session.Account: { } player })
            Accounts.Store.StoreAnswer(player.Id, request.Number, request.Answer.Written[request.AnswerStart..].ToArray());
    }

    private static void Refuse(Request request, int opCode, LogicCode reason)
    {
        request.Session.BeginMessage(request.Answer, opCode);
        request.Answer.PutShort((short)reason);
        request.Session.Send(request.Answer);
    }

    private void SendNotifications(bool isSaved)
    {
        if (isSaved)
            foreach (var (account, types) in _notifications) Push(account, OpCode.SERVER_NOTICE, types.Serialize);
        _notifications.Clear();
    }

    /// <summary>Logs a session in to an account, and disconnects any other session of the same account.</summary>
    private void LogIn(Session session, Account account)
    {
        LogOut(session);
        if (_sessionsByAccount.TryGetValue(account.Id, out var previous))
        {
            LogOut(previous);
            previous.Push(OpCode.SERVER_DISCONNECT, push => push.PutByte((byte)DisconnectReason.ANOTHER_DEVICE_LOGIN));
            previous.Close();
        }
        session.Account = account;
        _sessionsByAccount[account.Id] = session;
        Accounts.RunAndSave(() =>
        {
            foreach (var feature in _features) feature.OnLoggedIn(account);
        });
    }

    internal void LogOut(Session session)
    {
        if (session.Account is not { } account) return;
        try
        {
            Accounts.RunAndSave(() =>
            {
                foreach (var feature in _features) feature.OnLoggedOut(account);
            });
        }
        finally
        {
            // The player has left, even if a full disk keeps that from being saved.
            _sessionsByAccount.Remove(account.Id);
            account.ClearCache();
            session.Account = null;
        }
    }
}
