namespace Eightfold.Engine;

/// <summary>Requests over HTTP whose answers arrive on the main thread.</summary>
public sealed class HttpService
{
    private const long LargestAnswer = 256 << 20;

    private static readonly HttpClient Client = new()
    {
        Timeout = Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = LargestAnswer,
        // What is asked for here changes without notice: no cache on the way may answer.
        DefaultRequestHeaders = { CacheControl = new() { NoCache = true, NoStore = true, MaxAge = TimeSpan.Zero } },
    };

    /// <summary>Calls <paramref name="done"/> once, on a later frame, whatever happens. Disposing the result drops the answer.</summary>
    /// <param name="body">Sent as a POST; without it, the address is fetched.</param>
    /// <param name="timeout">Seconds until it gives up.</param>
    public IDisposable Send(string address, Action<HttpAnswer> done, HttpContent? body = null, float timeout = 10)
    {
        var request = new Request(done, World.Mailbox);
        _ = request.Run(address, body, timeout);
        return request;
    }

    private sealed class Request(Action<HttpAnswer> done, Mailbox mailbox) : IDisposable
    {
        private readonly CancellationTokenSource _cancel = new();

        public void Dispose() => _cancel.Cancel();

        public async Task Run(string address, HttpContent? body, float timeout)
        {
            var answer = await Task.Run(() => Ask(address, body, timeout));
            mailbox.Post(() =>
            {
                if (!_cancel.IsCancellationRequested) done(answer);
            });
        }

        private async Task<HttpAnswer> Ask(string address, HttpContent? body, float timeout)
        {
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(_cancel.Token);
            limit.CancelAfter(TimeSpan.FromSeconds(timeout));
            try
            {
                using var response = body is null
                    ? await Client.GetAsync(address, limit.Token)
                    : await Client.PostAsync(address, body, limit.Token);
                var content = await response.Content.ReadAsByteArrayAsync(limit.Token);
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
