using System.Net.Sockets;

namespace Eightfold.Engine;

/// <summary>Requests over HTTP whose answers arrive on the main thread.</summary>
public sealed class HttpService
{
    private const long LargestAnswer = 256 << 20;
    private const int PieceSize = 64 << 10;

    /// <summary>What is asked lies on this machine or beside it, where no proxy leads that the user has for the web.</summary>
    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        UseProxy = false,
        ConnectCallback = static async (place, cancel) =>
            new NetworkStream(await Dialer.Connect(place.DnsEndPoint.Host, place.DnsEndPoint.Port, Open, cancel), ownsSocket: true),
    })
    {
        Timeout = Timeout.InfiniteTimeSpan,
        // What is asked for here changes without notice: no cache on the way may answer.
        DefaultRequestHeaders = { CacheControl = new() { NoCache = true, NoStore = true, MaxAge = TimeSpan.Zero } },
    };

    private static Socket Open(AddressFamily family) => new(family, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };

    /// <summary>Calls <paramref name="done"/> once, on a later frame, whatever happens. Disposing the result drops the answer.</summary>
    /// <param name="body">Sent as a POST; without it, the address is fetched.</param>
    /// <param name="timeout">Seconds until it gives up.</param>
    /// <param name="arriving">Hears how many bytes have come so far.</param>
    public IDisposable Send(string address, Action<HttpAnswer> done, HttpContent? body = null, float timeout = 10, Action<long>? arriving = null)
    {
        var request = new Request(done, arriving, World.Mailbox);
        _ = request.Run(address, body, timeout);
        return request;
    }

    private sealed class Request(Action<HttpAnswer> done, Action<long>? arriving, Mailbox mailbox) : IDisposable
    {
        private readonly CancellationTokenSource _cancel = new();

        public void Dispose() => _cancel.Cancel();

        public async Task Run(string address, HttpContent? body, float timeout)
        {
            var answer = await Task.Run(() => Ask(address, body, timeout));
            Tell(done, answer);
        }

        private void Tell<T>(Action<T> listener, T news) => mailbox.Post(() =>
        {
            if (!_cancel.IsCancellationRequested) listener(news);
        });

        private async Task<HttpAnswer> Ask(string address, HttpContent? body, float timeout)
        {
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(_cancel.Token);
            limit.CancelAfter(TimeSpan.FromSeconds(timeout));
            try
            {
                using var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, address) { Content = body };
                using var response = await Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token);
                var content = await Receive(response.Content, limit.Token);
                var status = (int)response.StatusCode;
                return new HttpAnswer(status, content, response.IsSuccessStatusCode ? null : $"{status} {response.ReasonPhrase}");
            }
            catch (OperationCanceledException)
            {
                return new HttpAnswer(0, [], $"no answer within {timeout} s");
            }
            catch (Exception error)
            {
                return new HttpAnswer(0, [], error.Message);
            }
        }

        private async Task<byte[]> Receive(HttpContent content, CancellationToken cancel)
        {
            await using var stream = await content.ReadAsStreamAsync(cancel);
            using var received = new MemoryStream();
            var piece = new byte[PieceSize];
            while (await stream.ReadAsync(piece, cancel) is > 0 and var count)
            {
                if (received.Length + count > LargestAnswer) throw new IOException("the answer is too long");
                received.Write(piece, 0, count);
                if (arriving is not null) Tell(arriving, received.Length);
            }
            return received.ToArray();
        }
    }
}

/// <summary>What came back.</summary>
/// <param name="Status">As the server gave it; 0 when none answered.</param>
/// <param name="Error">Why there is no good answer; null when there is one.</param>
public sealed record HttpAnswer(int Status, byte[] Body, string? Error)
{
    public bool IsGood => Error is null;

    public string Text => System.Text.Encoding.UTF8.GetString(Body);
}
