/*
 * Stands between the client and the server's content address and delays downloads until a test
 * calls Open. The constructor starts the Listen loop, which hands each request to a separate
 * Forward task. Both flags are read after the wait, so a test can set them until it opens the
 * proxy. Paths ending in .json are neither delayed nor altered.
 */
using System.Net;

namespace Eightfold.Server.Tests;

/// <summary>Proxy for the server's published content. Holds back the content files until it is opened.</summary>
internal sealed class DownloadProxy : IDisposable
{
    private static readonly HttpClient Client = new();

    private readonly HttpListener _listener = new();
    private readonly TaskCompletionSource _opened = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly string _target;

    public DownloadProxy(string target)
    {
        _target = target;
        Address = $"http://127.0.0.1:{PortAllocator.Next()}";
        _listener.Prefixes.Add(Address + "/");
        _listener.Start();
        _ = Listen();
    }

    public string Address { get; }

    /// <summary>Whether content files arrive damaged.</summary>
    public bool DamagesFiles { get; set; }

    /// <summary>Whether content files are missing, although the list contains them.</summary>
    public bool LosesFiles { get; set; }

    /// <summary>
    /// Can be called repeatedly, as Dispose does after a test has opened the proxy; later calls
    /// have no effect.
    /// </summary>
    public void Open() => _opened.TrySetResult();

    public void Dispose()
    {
        Open();
        _listener.Close();
    }

    private async Task Listen()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext context;
            try
            {
                // Closing the listener makes this call throw, which is how the loop ends.
                context = await _listener.GetContextAsync();
            }
            catch (Exception end) when (end is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            _ = Forward(context);
        }
    }

    private async Task Forward(HttpListenerContext context)
    {
        var path = context.Request.Url!.AbsolutePath;
        if (!path.EndsWith(".json")) await _opened.Task;
        if (LosesFiles && !path.EndsWith(".json"))
        {
            // Answers without asking the target, so the file is missing only for the client.
            context.Response.StatusCode = 404;
            context.Response.Close();
            return;
        }
        var file = await Client.GetByteArrayAsync(_target + path);
        if (DamagesFiles && !path.EndsWith(".json")) file[^1] ^= 1;
        // The status stays at its default of 200, even for a damaged file.
        await context.Response.OutputStream.WriteAsync(file);
        context.Response.Close();
    }
}
