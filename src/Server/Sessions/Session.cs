using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Eightfold.Server;

/// <summary>One connected client.</summary>
public sealed class Session
{
    /// <summary>Maximum bytes queued for a client that doesn't read them. Beyond that, it is disconnected.</summary>
    private const int MaxUnsentBytes = 8 << 20;

    /// <summary>Buffer size for pushed messages: the longest possible text, and some reserve.</summary>
    private const int PushBufferSize = 40_000;

    private readonly Channel<byte[]> _outgoing = Channel.CreateUnbounded<byte[]>();

    /// <summary>Limits each client to one queued request, so that no client delays the others.</summary>
    private readonly SemaphoreSlim _requestSlot = new(1);
    private readonly ClientConnection _connection;
    private readonly MessagePacker _packer = new(headerSize: 4);
    private readonly ByteBuf _pushBuffer = new(PushBufferSize);
    private int _unsentBytes;

    /// <summary>Unread bytes that had already arrived when the server began to shut down; null until then.</summary>
    private int? _remainingBytes;

    internal Session(ClientConnection connection) => _connection = connection;

    /// <summary>Null before the login.</summary>
    public Account? Account { get; internal set; }

    internal Handshake? Handshake { get; set; }

    /// <summary>IP address of the client, which several players can share.</summary>
    internal IPAddress? Address => _connection.Address;

    /// <summary>Sends a message that isn't the answer to a request.</summary>
    public void Push(OpCode opCode, Action<ByteBuf> write)
    {
        _packer.BeginFrame(_pushBuffer, (int)opCode);
        write(_pushBuffer);
        Send(_pushBuffer);
    }

    /// <summary>Closes the connection after all queued messages are sent.</summary>
    public void Close() => _outgoing.Writer.TryComplete();

    /// <summary>Marks the client as verified, but not logged in yet.</summary>
    internal void MarkVerified() => _connection.MarkVerified();

    /// <summary>Marks the client as logged in.</summary>
    internal void MarkLoggedIn() => _connection.MarkLoggedIn();

    /// <summary>Ends the current request: the client's next one can be queued.</summary>
    internal void EndRequest() => _requestSlot.Release();

    internal void BeginMessage(ByteBuf answer, int opCode) => _packer.BeginFrame(answer, opCode);

    /// <exception cref="InvalidDataException">The message is too long.</exception>
    internal void Send(ByteBuf answer)
    {
        if (answer.HasOverflowed) throw new InvalidDataException("a text, a list or the whole message is too long");
        _packer.EndFrame(answer);
        if (Interlocked.Add(ref _unsentBytes, answer.WritePosition) > MaxUnsentBytes) _connection.Dispose();
        else _outgoing.Writer.TryWrite(answer.Written.ToArray());
    }

    /// <summary>Reads and writes until either side closes the connection.</summary>
    /// <param name="readers">Counts the sessions that still read, including this one.</param>
    /// <param name="shutdown">Signals that the server shuts down. From then on, only data that has already arrived is read.</param>
    internal async Task Run(ChannelWriter<QueueItem> queue, CountdownEvent readers, CancellationToken shutdown)
    {
        if (!readers.TryAddCount()) return;
        var writeTask = Write();
        try
        {
            await queue.WriteAsync(new(this, QueueItemKind.Connected));
            await Read(queue, shutdown);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidDataException or ChannelClosedException)
        {
            if (error is InvalidDataException) Log.Warning($"disconnected a client: {error.Message}");
        }
        finally
        {
            readers.Signal();
        }
        // During a shutdown, the server itself closes the session after the last answer.
        if (!shutdown.IsCancellationRequested) Close();
        await writeTask;
        try
        {
            await queue.WriteAsync(new(this, QueueItemKind.Disconnected));
        }
        catch (ChannelClosedException)
        {
            // The server has ended before its clients.
        }
    }

    private async Task Read(ChannelWriter<QueueItem> queue, CancellationToken shutdown)
    {
        var buffer = new byte[16 * 1024];
        var messages = new List<Message>();
        var number = 0L;
        while (await Receive(buffer, shutdown) is > 0 and var read)
        {
            _packer.Receive(buffer.AsSpan(0, read), messages.Add);
            foreach (var message in messages)
            {
                if (message.OpCode == (short)OpCode.REQUEST_NUMBER)
                {
                    number = message.ReadLong();
                    message.Release();
                    continue;
                }
                await _requestSlot.WaitAsync();
                await queue.WriteAsync(new(this, QueueItemKind.Requested, message, number));
                number = 0;
            }
            messages.Clear();
        }
    }

    private async Task<int> Receive(byte[] buffer, CancellationToken shutdown)
    {
        try
        {
            if (_remainingBytes is null) return await _connection.Socket.ReceiveAsync(buffer, shutdown);
        }
        catch (OperationCanceledException)
        {
            _remainingBytes = _connection.Socket.Available;
        }
        var read = _remainingBytes > 0 ? await _connection.Socket.ReceiveAsync(buffer, CancellationToken.None) : 0;
        _remainingBytes -= read;
        return read;
    }

    private async Task Write()
    {
        try
        {
            await foreach (var frame in _outgoing.Reader.ReadAllAsync())
            {
                await _connection.Send(frame);
                Interlocked.Add(ref _unsentBytes, -frame.Length);
            }
            // Only ends the sending direction: if the socket were closed at once, data that the client hasn't read yet would be lost.
            _connection.Socket.Shutdown(SocketShutdown.Send);
            _connection.RestartTimeout();
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The client has disconnected. Its earlier requests are still read.
        }
    }
}
