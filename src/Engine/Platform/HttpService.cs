using System.Net.Sockets;

namespace Eightfold.Engine;

/// <summary>HTTP requests whose responses arrive on the main thread.</summary>
public sealed class HttpService
{
    private const long MaxResponseSize = 256 << 20;
    private const int BufferSize = 64 << 10;

    /// <summary>Bypasses the user's web proxy: the servers run on this machine or in the local network, which a proxy doesn't reach.</summary>
    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        UseProxy = false,
        ConnectCallback = static async (context, cancel) =>
            new NetworkStream(await Dialer.Connect(context.DnsEndPoint.Host, context.DnsEndPoint.Port, CreateSocket, cancel), ownsSocket: true),
    })
    {
        Timeout = Timeout.InfiniteTimeSpan,
        // The responses can change at any time, so proxies must not answer from their caches.
        DefaultRequestHeaders = { CacheControl = new() { NoCache = true, NoStore = true, MaxAge = TimeSpan.Zero } },
    };

    private static Socket CreateSocket(AddressFamily family) => new(family, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };

    /// <summary>
    /// Sends a request. <paramref name="done"/> is called once, on a later frame, whether the request succeeds or
    /// fails. Disposing the returned object cancels the request; <paramref name="done"/> is then never called.
    /// </summary>
    /// <param name="body">Sent as a POST; null for a GET.</param>
    /// <param name="timeout">Timeout in seconds.</param>
    /// <param name="progress">Called with the number of bytes received so far.</param>
    public IDisposable Send(string address, Action<HttpResult> done, HttpContent? body = null, float timeout = 10, Action<long>? progress = null)
    {
        var request = new Request(done, progress, World.MainThread);
        _ = request.Run(address, body, timeout);
        return request;
    }

    private sealed class Request(Action<HttpResult> done, Action<long>? progress, MainThreadDispatcher mainThread) : IDisposable
    {
        private readonly CancellationTokenSource _cancel = new();

        public void Dispose() => _cancel.Cancel();

        public async Task Run(string address, HttpContent? body, float timeout)
        {
            var result = await Task.Run(() => Fetch(address, body, timeout));
            Notify(done, result);
        }

        private void Notify<T>(Action<T> listener, T value) => mainThread.Post(() =>
        {
            if (!_cancel.IsCancellationRequested) listener(value);
        });

        private async Task<HttpResult> Fetch(string address, HttpContent? body, float timeout)
        {
            using var timeoutSource = CancellationTokenSource.CreateLinkedTokenSource(_cancel.Token);
            timeoutSource.CancelAfter(TimeSpan.FromSeconds(timeout));
            try
            {
                using var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, address) { Content = body };
                using var response = await Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, timeoutSource.Token);
                var content = await Receive(response.Content, timeoutSource.Token);
                var status = (int)response.StatusCode;
                return new HttpResult(status, content, response.IsSuccessStatusCode ? null : $"{status} {response.ReasonPhrase}");
            }
            catch (OperationCanceledException)
            {
                return new HttpResult(0, [], $"no answer within {timeout} s");
            }
            catch (Exception error)
            {
                return new HttpResult(0, [], error.Message);
            }
        }

        private async Task<byte[]> Receive(HttpContent content, CancellationToken cancel)
        {
            await using var stream = await content.ReadAsStreamAsync(cancel);
            using var received = new MemoryStream();
            var buffer = new byte[BufferSize];
            while (await stream.ReadAsync(buffer, cancel) is > 0 and var count)
            {
                if (received.Length + count > MaxResponseSize) throw new IOException("the answer is too long");
                received.Write(buffer, 0, count);
                if (progress is not null) Notify(progress, received.Length);
            }
            return received.ToArray();
        }
    }
}

/// <summary>Result of an HTTP request.</summary>
/// <param name="Status">HTTP status code; 0 if no server has responded.</param>
/// <param name="Error">Reason for a failure; null on success.</param>
public sealed record HttpResult(int Status, byte[] Body, string? Error)
{
    public bool IsSuccess => Error is null;

    public string Text => System.Text.Encoding.UTF8.GetString(Body);
}
