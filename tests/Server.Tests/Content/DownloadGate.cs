/*
 * Forwards HTTP requests from a free local port to the address behind it, so that a test decides
 * when a download may finish. Listen accepts requests and leaves each to its own HandOn task.
 * Paths ending in .json pass at once, while others wait for Open and may then be lost or damaged.
 */
using System.Net;

namespace Eightfold.Server.Tests;

/// <summary>Proxy for the server's published content. Holds back the content files until it is opened.</summary>
internal sealed class DownloadGate : IDisposable
{
    private static readonly HttpClient Client = new();

    private readonly HttpListener _listener = new();
    /// <summary>
    /// Waiting requests continue on other threads instead of running inside the caller's Open.
    /// </summary>
    private readonly TaskCompletionSource _opened = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly string _behind;

    public DownloadGate(string behind)
    {
        _behind = behind;
        Address = $"http://127.0.0.1:{OwnPort.Next()}";
        _listener.Prefixes.Add(Address + "/");
        _listener.Start();
        _ = Listen();
    }

    public string Address { get; }

    /// <summary>Whether content files arrive damaged.</summary>
    public bool IsDamaging { get; set; }

    /// <summary>Whether content files are missing, although the list contains them.</summary>
    public bool IsLosing { get; set; }

    public void Open() => _opened.TrySetResult();

    public void Dispose()
    {
        // Releases requests that still wait, which would otherwise never complete.
        Open();
        _listener.Close();
    }

    private async Task Listen()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext request;
            try
            {
                request = await _listener.GetContextAsync();
            }
            catch (Exception end) when (end is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            // Not awaited, since one held-back file would block the requests after it.
            _ = HandOn(request);
        }
    }

    private async Task HandOn(HttpListenerContext request)
    {
        var path = request.Request.Url!.AbsolutePath;
        if (!path.EndsWith(".json")) await _opened.Task;
        if (IsLosing && !path.EndsWith(".json"))
        {
            request.Response.StatusCode = 404;
            request.Response.Close();
            return;
        }
        var file = await Client.GetByteArrayAsync(_behind + path);
        // Flips the lowest bit of the last byte, so the length stays right and only the content
        // differs.
        if (IsDamaging && !path.EndsWith(".json")) file[^1] ^= 1;
        await request.Response.OutputStream.WriteAsync(file);
        request.Response.Close();
    }
}
