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
    private const int MostWaitingRequests = 1024;

    private readonly Channel<(Session, Message)> _requests = Channel.CreateBounded<(Session, Message)>(MostWaitingRequests);
    private readonly Dictionary<int, Operation> _operations;
    private readonly AccountStore _store;
    private readonly Accounts _accounts;
    private readonly TcpListener _listener;
    private readonly Task _answering;

    public GameServer(ServerOptions options)
    {
        Directory.CreateDirectory(options.DataFolder);
        _store = new AccountStore(Path.Combine(options.DataFolder, "accounts.db"));
        _accounts = new Accounts(_store);
        _operations = Features().SelectMany(feature => feature.Operations).ToDictionary();
        _listener = new TcpListener(options.IsPublic ? IPAddress.Any : IPAddress.Loopback, options.Port);
        _listener.Start();
        _answering = Task.Run(AnswerAll);
        _ = Task.Run(Accept);
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public void Dispose()
    {
        _listener.Dispose();
        _requests.Writer.TryComplete();
        _answering.Wait();
        _store.Dispose();
    }

    private static IEnumerable<Feature> Features() => [new ConnectionFeature()];

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                var socket = await _listener.AcceptSocketAsync();
                socket.NoDelay = true;
                _ = new Session(socket).Run(_requests.Writer);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The listener was closed: no more clients.
        }
    }

    private async Task AnswerAll()
    {
        var request = new Request();
        await foreach (var (session, message) in _requests.Reader.ReadAllAsync())
        {
            request.Session = session;
            message.ReadBody(request.Body);
            Answer(request, message.OpCode);
            message.Release();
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
            _accounts.Change(() => Handle(request, opCode, operation));
            request.Session.Send(request.Answer);
        }
        catch (Exception error)
        {
            Log.Error($"{(OpCode)opCode}: {error}");
            if (operation.HasLogicCode) Refuse(request, opCode, LogicCode.SERVER_ERROR);
        }
    }

    private static void Handle(Request request, int opCode, Operation operation)
    {
        request.Session.Begin(request.Answer, opCode);
        if (!operation.HasLogicCode)
        {
            operation.Handle(request);
            return;
        }
        var place = request.Answer.WritePos;
        request.Answer.PutShort(0);
        request.Answer.Patch(place, (short)operation.Handle(request));
    }

    private static void Refuse(Request request, int opCode, LogicCode reason)
    {
        request.Session.Begin(request.Answer, opCode);
        request.Answer.PutShort((short)reason);
        request.Session.Send(request.Answer);
    }
}
