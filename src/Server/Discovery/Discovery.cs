using System.Net;
using System.Text;

namespace Eightfold.Server;

/// <summary>
/// Tells clients over HTTP where to connect. A real installation has a configuration service, a load balancer and a
/// health check on each host, and content lies on a host of its own; here all are this server.
/// </summary>
internal sealed class Discovery : IDisposable
{
    private const int FirstPort = 17800;
    private const int LastPort = 18800;
    private const string ContentPath = "/content/";
    private const string PolicyPath = "/policy";
    private const string ReportPath = "/error/report";

    private readonly HttpListener _listener;
    private readonly int _gamePort;
    private readonly Publisher _publisher;
    private readonly ErrorReports _reports;

    public Discovery(IPAddress address, int port, int gamePort, Publisher publisher, ErrorReports reports)
    {
        (_publisher, _reports) = (publisher, reports);
        _gamePort = gamePort;
        (_listener, Port) = Open(address.Equals(IPAddress.Any) ? "*" : address.ToString(), port);
        _ = Task.Run(AnswerAll);
    }

    public int Port { get; }

    public void Dispose() => _listener.Close();

    private static (HttpListener, int) Open(string host, int port)
    {
        for (var tried = port > 0 ? port : FirstPort; ; tried++)
        {
            var listener = new HttpListener { Prefixes = { $"http://{host}:{tried}/" } };
            try
            {
                listener.Start();
                return (listener, tried);
            }
            catch (HttpListenerException) when (port == 0 && tried < LastPort)
            {
                // Taken: the next one.
            }
        }
    }

    private async Task AnswerAll()
    {
        try
        {
            while (true) Answer(await _listener.GetContextAsync());
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
        {
            // Closed.
        }
    }

    private void Answer(HttpListenerContext context)
    {
        // By the name under which the client found us it finds the game too.
        var host = context.Request.Url!.Host;
        var path = context.Request.Url.AbsolutePath;
        if (path.StartsWith(ContentPath))
        {
            Log.Guard(() => Send(context.Response, _publisher.Find(path), "application/octet-stream"), "content");
            return;
        }
        if (path == PolicyPath)
        {
            Log.Guard(() => Send(context.Response, _publisher.Policy, "text/html"), "page");
            return;
        }
        if (path == ReportPath)
        {
            // It arrives as slowly as its sender likes.
            _ = Task.Run(() => Log.Guard(() => Receive(context), "error report"));
            return;
        }
        object? answer = path switch
        {
            "/remote/config" => new RemoteDataSnapshot { ServerList = [new ServerInfo
            {
                LoadBalancerHost = host,
                LoadBalancerPort = Port.ToString(),
                ServerBalancerPort = Port.ToString(),
                GamePort = _gamePort,
            }] },
            "/balancer/health" => new LoadBalancerSnapshot { ServerHostList = { ["AS"] = host }, CachedSnapshotDuration = 60, MyContinentId = "AS" },
            "/server/health" => new ServerHealthResponse { ServerAddress = host },
            _ => null,
        };
        var text = answer is null ? null : Encoding.UTF8.GetBytes(Json.Write(answer));
        Log.Guard(() => Send(context.Response, text, "application/json"), "configuration");
    }

    private void Receive(HttpListenerContext context)
    {
        _reports.Take(context.Request.InputStream);
        Send(context.Response, [], "text/plain");
    }

    private static void Send(HttpListenerResponse response, byte[]? answer, string kind)
    {
        response.StatusCode = answer is null ? 404 : 200;
        response.ContentType = kind;
        // A listener that closes leaves its open connections without an answer.
        response.KeepAlive = false;
        response.Close(answer ?? [], willBlock: false);
    }
}
