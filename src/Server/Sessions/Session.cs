using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Eightfold.Server;

/// <summary>One connected client.</summary>
public sealed class Session
{
    /// <summary>Bytes that wait for a client that doesn't read them; more, and it is gone.</summary>
    private const int MostUnread = 8 << 20;

    /// <summary>Room for the longest text and some more.</summary>
    private const int LargestPush = 40_000;

    private readonly Channel<byte[]> _outgoing = Channel.CreateUnbounded<byte[]>();

    /// <summary>One request of each client waits at a time: between two of his, all others have their turn.</summary>
    private readonly SemaphoreSlim _turn = new(1);
    private readonly Visitor _visitor;
    private readonly MessagePacker _packer = new(headerSize: 4);
    private readonly ByteBuf _pushed = new(LargestPush);
    private int _unread;

    /// <summary>Bytes that had come when the server began to end, and aren't read yet; null until then.</summary>
    private int? _last;

    internal Session(Visitor visitor) => _visitor = visitor;

    /// <summary>Null before the login.</summary>
    public Account? Account { get; internal set; }

    internal Handshake? Handshake { get; set; }

    /// <inheritdoc cref="Visitor.Address"/>
    internal IPAddress? Address => _visitor.Address;

    /// <summary>A message that nobody asked for.</summary>
    public void Push(OpCode opCode, Action<ByteBuf> write)
    {
        _packer.Begin(_pushed, (int)opCode);
        write(_pushed);
        Send(_pushed);
    }

    /// <summary>Ends the connection once what waits has gone out.</summary>
    public void Close() => _outgoing.Writer.TryComplete();

    /// <summary>The client is one of ours; nobody plays there yet.</summary>
    internal void Greet() => _visitor.Greet();

    /// <summary>Somebody plays there.</summary>
    internal void Trust() => _visitor.Trust();

    /// <summary>A request is dealt with: the client may ask the next.</summary>
    internal void EndTurn() => _turn.Release();

    internal void Begin(ByteBuf answer, int opCode) => _packer.Begin(answer, opCode);

    /// <exception cref="InvalidDataException">It is too long to travel.</exception>
    internal void Send(ByteBuf answer)
    {
        if (answer.HasOverflowed) throw new InvalidDataException("a text, a list or the whole message is too long");
        _packer.End(answer);
        if (Interlocked.Add(ref _unread, answer.WritePos) > MostUnread) _visitor.Dispose();
        else _outgoing.Writer.TryWrite(answer.Written.ToArray());
    }

    /// <summary>Reads and writes until either side ends it.</summary>
    /// <param name="readers">Counts it while it reads.</param>
    /// <param name="end">From then on, only what has come before is read.</param>
    internal async Task Run(ChannelWriter<Incoming> incoming, CountdownEvent readers, CancellationToken end)
    {
        if (!readers.TryAddCount()) return;
        var writing = Write();
        try
        {
            await incoming.WriteAsync(new(this, Moment.Connected));
            await Read(incoming, end);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidDataException or ChannelClosedException)
        {
            if (error is InvalidDataException) Log.Warning($"client dropped: {error.Message}");
        }
        finally
        {
            readers.Signal();
        }
        // A server that ends closes it by itself, once it has answered.
        if (!end.IsCancellationRequested) Close();
        await writing;
        try
        {
            await incoming.WriteAsync(new(this, Moment.Gone));
        }
        catch (ChannelClosedException)
        {
            // The server has ended before its clients.
        }
    }

    private async Task Read(ChannelWriter<Incoming> incoming, CancellationToken end)
    {
        var buffer = new byte[16 * 1024];
        var complete = new List<Message>();
        var number = 0L;
        while (await Receive(buffer, end) is > 0 and var read)
        {
            _packer.Receive(buffer.AsSpan(0, read), complete.Add);
            foreach (var message in complete)
            {
                if (message.OpCode == (short)OpCode.REQUEST_NUMBER)
                {
                    number = message.ReadLong();
                    message.Release();
                    continue;
                }
                await _turn.WaitAsync();
                await incoming.WriteAsync(new(this, Moment.Asked, message, number));
                number = 0;
            }
            complete.Clear();
        }
    }

    private async Task<int> Receive(byte[] buffer, CancellationToken end)
    {
        try
        {
            if (_last is null) return await _visitor.Socket.ReceiveAsync(buffer, end);
        }
        catch (OperationCanceledException)
        {
            _last = _visitor.Socket.Available;
        }
        var read = _last > 0 ? await _visitor.Socket.ReceiveAsync(buffer, CancellationToken.None) : 0;
        _last -= read;
        return read;
    }

    private async Task Write()
    {
        try
        {
            await foreach (var frame in _outgoing.Reader.ReadAllAsync())
            {
                await _visitor.Send(frame);
                Interlocked.Add(ref _unread, -frame.Length);
            }
            // Closed at once, it would take back what he hasn't read yet.
            _visitor.Socket.Shutdown(SocketShutdown.Send);
            _visitor.Wait();
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // He has left. What he asked before is still read.
        }
    }
}
