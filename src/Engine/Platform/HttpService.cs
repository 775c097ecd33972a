namespace Eightfold.Engine;

/// <summary>Requests over HTTP whose answers arrive on the main thread.</summary>
public sealed class HttpService
{
    /// <summary>Calls <paramref name="done"/> once, on a later frame, whatever happens. Disposing the result drops the answer.</summary>
    /// <param name="body">Sent as a POST; without it, the address is fetched.</param>
    public IDisposable Send(string address, Action<HttpAnswer> done, HttpContent? body = null, float timeout = 10) =>
        throw new NotSupportedException();
}

/// <summary>What came back.</summary>
/// <param name="Status">As the server gave it; 0 when none answered.</param>
/// <param name="Error">Why there is no good answer; null when there is one.</param>
public sealed record HttpAnswer(int Status, byte[] Body, string? Error)
{
    public bool IsGood => Error is null;

    public string Text => System.Text.Encoding.UTF8.GetString(Body);
}
