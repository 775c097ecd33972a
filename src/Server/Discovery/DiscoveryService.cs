using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Web;
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Tells clients over HTTP where to connect. Large installations have a configuration service, a load balancer, health
/// checks, a content host and an issue tracker for this. Here, one server answers all their requests.
/// </summary>
internal sealed class DiscoveryService : IDisposable
{
    private const int MaxPort = 18800;
    private const int ChunkSize = 64 << 10;

    private readonly PortListener _listener;
    private readonly int _gamePort;
    private readonly Publisher _publisher;
    private readonly ReportLog _errorReports;
    private readonly ReportLog _feedbackReports;

    /// <param name="reportFolder">Folder for error reports and feedback.</param>
    public DiscoveryService(ConnectionLimiter limiter, IPAddress address, int port, int gamePort, Publisher publisher, string reportFolder)
    {
        (_publisher, _gamePort) = (publisher, gamePort);
        _errorReports = new ReportLog(Path.Combine(reportFolder, "errors.jsonl"));
        _feedbackReports = new ReportLog(Path.Combine(reportFolder, "feedback.jsonl"));
        _listener = OpenListener(address, port);
        _listener.Accept(limiter, HandleConnection);
    }

    public int Port => _listener.Port;

    public void Dispose() => _listener.Dispose();

    private static PortListener OpenListener(IPAddress address, int port)
    {
        for (var candidate = port > 0 ? port : ServerOptions.DefaultConfigurationPort; ; candidate++)
        {
            try
            {
                return new PortListener(address, candidate);
            }
            catch (SocketException) when (port == 0 && candidate < MaxPort)
            {
                // The port is taken: try the next one.
            }
        }
    }

    private async Task HandleConnection(ClientConnection connection)
    {
        if (await HttpRequest.Read(connection) is not { } request)
        {
            await Send(connection, "400 Bad Request", "text/plain", []);
            return;
        }
        var (contentType, answer) = GetAnswer(request);
        await Send(connection, answer is null ? "404 Not Found" : "200 OK", contentType, answer ?? []);
    }

    private (string ContentType, byte[]? Answer) GetAnswer(HttpRequest request)
    {
        // The client connects to the game server under the same host name. If a router or a tunnel forwards another
        // port to this one, it has to forward the game port with the same offset.
        var (host, port) = (request.Address.Host, request.Address.Port);
        switch (request.Address.AbsolutePath)
        {
            case "/remote/config":
                return ToJson(new ServerEnvironmentList { Environments = [new ServerEnvironment
                {
                    LoadBalancerHost = host,
                    LoadBalancerPort = $"{port}",
                    HealthCheckPort = $"{port}",
                    GamePort = _gamePort + port - Port,
                }] });
            case "/balancer/health":
                return ToJson(new GameHostList { HostsByContinent = { ["AS"] = host }, CacheSeconds = 60, MyContinentId = "AS" });
            case "/server/health":
                return ToJson(new ServerHealthResponse { ServerAddress = host });
            case "/policy":
                return ("text/html", _publisher.PrivacyPolicy);
            case "/error/report":
                if (ReadError(request.Body) is { } error) _errorReports.Append(error);
                return ("text/plain", []);
            case "/feedback":
                var form = HttpUtility.ParseQueryString(Encoding.UTF8.GetString(request.Body));
                _feedbackReports.Append(new { title = form["title"], description = form["description"] });
                return ("text/plain", []);
            case var path when path.StartsWith("/content/"):
                return ("application/octet-stream", _publisher.Find(Uri.UnescapeDataString(path)));
            default:
                return ("text/plain", null);
        }
    }

    /// <summary>Returns null if the report isn't from a client of this game.</summary>
    private static GameLog? ReadError(byte[] sent)
    {
        try
        {
            return Json.Read<GameLog>(Encoding.UTF8.GetString(sent));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static (string, byte[]?) ToJson(object answer) => ("application/json", Encoding.UTF8.GetBytes(Json.Write(answer)));

    private static async Task Send(ClientConnection connection, string status, string contentType, byte[] answer)
    {
        var head = $"HTTP/1.1 {status}\r\nContent-Type: {contentType}\r\nContent-Length: {answer.Length}\r\nConnection: close\r\n\r\n";
        await connection.Send(Encoding.ASCII.GetBytes(head));
        for (var sent = 0; sent < answer.Length; sent += ChunkSize)
        {
            // Each piece restarts the timeout: a slow download can finish as long as it progresses.
            connection.RestartTimeout();
            await connection.Send(answer.AsMemory(sent, Math.Min(ChunkSize, answer.Length - sent)));
        }
        connection.Socket.Shutdown(SocketShutdown.Send);
    }
}
