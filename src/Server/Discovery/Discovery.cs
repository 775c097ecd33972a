using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Web;
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Tells clients over HTTP where to connect. A real installation has a configuration service, a load balancer and a
/// health check on each host, content lies on a host of its own, and makers have a tracker; here all are this server.
/// </summary>
internal sealed class Discovery : IDisposable
{
    private const int LastPort = 18800;
    private const int PieceSize = 64 << 10;

    private readonly Entrance _entrance;
    private readonly int _gamePort;
    private readonly Publisher _publisher;
    private readonly Reports _errors;
    private readonly Reports _feedback;

    /// <param name="reports">The folder for what comes in.</param>
    public Discovery(Door door, IPAddress address, int port, int gamePort, Publisher publisher, string reports)
    {
        (_publisher, _gamePort) = (publisher, gamePort);
        (_errors, _feedback) = (new Reports(Path.Combine(reports, "errors.jsonl")), new Reports(Path.Combine(reports, "feedback.jsonl")));
        _entrance = Open(address, port);
        _entrance.LetIn(door, Receive);
    }

    public int Port => _entrance.Port;

    public void Dispose() => _entrance.Dispose();

    private static Entrance Open(IPAddress address, int port)
    {
        for (var tried = port > 0 ? port : ServerOptions.UsualPort; ; tried++)
        {
            try
            {
                return new Entrance(address, tried);
            }
            catch (SocketException) when (port == 0 && tried < LastPort)
            {
                // Taken: the next one.
            }
        }
    }

    private async Task Receive(Visitor visitor)
    {
        if (await WebRequest.Read(visitor) is not { } request)
        {
            await Send(visitor, "400 Bad Request", "text/plain", []);
            return;
        }
        var (kind, answer) = Answer(request);
        await Send(visitor, answer is null ? "404 Not Found" : "200 OK", kind, answer ?? []);
    }

    private (string Kind, byte[]? Answer) Answer(WebRequest request)
    {
        // By the name under which the client found us it finds the game too. Where a router or a tunnel leads here from another port,
        // it does so from the next one as well.
        var (host, port) = (request.Address.Host, request.Address.Port);
        switch (request.Address.AbsolutePath)
        {
            case "/remote/config":
                return Write(new RemoteDataSnapshot { ServerList = [new ServerInfo
                {
                    LoadBalancerHost = host,
                    LoadBalancerPort = $"{port}",
                    ServerBalancerPort = $"{port}",
                    GamePort = _gamePort + port - Port,
                }] });
            case "/balancer/health":
                return Write(new LoadBalancerSnapshot { ServerHostList = { ["AS"] = host }, CachedSnapshotDuration = 60, MyContinentId = "AS" });
            case "/server/health":
                return Write(new ServerHealthResponse { ServerAddress = host });
            case "/policy":
                return ("text/html", _publisher.Policy);
            case "/error/report":
                if (ReadError(request.Body) is { } error) _errors.Keep(error);
                return ("text/plain", []);
            case "/feedback":
                var said = HttpUtility.ParseQueryString(Encoding.UTF8.GetString(request.Body));
                _feedback.Keep(new { title = said["title"], description = said["description"] });
                return ("text/plain", []);
            case var path when path.StartsWith("/content/"):
                return ("application/octet-stream", _publisher.Find(Uri.UnescapeDataString(path)));
            default:
                return ("text/plain", null);
        }
    }

    /// <summary>Null when it isn't from a client of ours.</summary>
    private static GameLog? ReadError(byte[] sent)
    {
        try
        {
            return Json.Read<GameLog>(Encoding.ASCII.GetString(sent));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static (string, byte[]?) Write(object answer) => ("application/json", Encoding.UTF8.GetBytes(Json.Write(answer)));

    private static async Task Send(Visitor visitor, string status, string kind, byte[] answer)
    {
        var head = $"HTTP/1.1 {status}\r\nContent-Type: {kind}\r\nContent-Length: {answer.Length}\r\nConnection: close\r\n\r\n";
        await visitor.Send(Encoding.ASCII.GetBytes(head));
        for (var sent = 0; sent < answer.Length; sent += PieceSize)
        {
            // Who takes one piece after the other may take all.
            visitor.Wait();
            await visitor.Send(answer.AsMemory(sent, Math.Min(PieceSize, answer.Length - sent)));
        }
        visitor.Socket.Shutdown(SocketShutdown.Send);
    }
}
