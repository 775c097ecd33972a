using System.Net.Sockets;
using System.Threading.Channels;

namespace Eightfold.Server;

/// <summary>One connected client.</summary>
public sealed class Session(Socket socket)
{
    /// <summary>Frames that wait for a client that doesn't read them; more, and it is gone.</summary>
    private const int MostWaiting = 1024;

    /// <summary>Room for the longest text and some more.</summary>
    private const int LargestPush = 40_000;

    private readonly Channel<byte[]> _outgoing = Channel.CreateBounded<byte[]>(MostWaiting);
    private readonly MessagePacker _packer = new(headerSize: 4);
    private readonly ByteBuf _pushed = new(LargestPush);

    /// <summary>Null before the login.</summary>
    public Account? Account { get; internal set; }

    internal Handshake? Handshake { get; set; }

    /// <summary>A message that nobody asked for.</summary>
    public void Push(OpCode opCode, Action<ByteBuf> write)
    {
        _packer.Begin(_pushed, (int)opCode);
        write(_pushed);
        Send(_pushed);
    }

    /// <summary>Ends the connection once what waits has gone out.</summary>
    public void Close() => _outgoing.Writer.TryComplete();

    internal void Begin(ByteBuf answer, int opCode) => _packer.Begin(answer, opCode);

    /// <exception cref="InvalidDataException">It is too long to travel.</exception>
    internal void Send(ByteBuf answer)
    {
        if (answer.HasOverflowed) throw new InvalidDataException("a text, a list or the whole message is too long");
        _packer.End(answer);
        if (!_outgoing.Writer.TryWrite(answer.Written.ToArray())) socket.Dispose();
    }

    /// <summary>Reads and writes until either side ends it.</summary>
    internal async Task Run(ChannelWriter<Incoming> incoming)
    {
        var writing = Write();
        try
        {
            await incoming.WriteAsync(new(this, Moment.Connected));
            await Read(incoming);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidDataException or ChannelClosedException)
        {
            if (error is InvalidDataException) Log.Warning($"client dropped: {error.Message}");
        }
        Close();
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

    private async Task Read(ChannelWriter<Incoming> incoming)
    {
        var buffer = new byte[16 * 1024];
        var complete = new List<Message>();
        var number = 0L;
        while (await socket.ReceiveAsync(buffer) is > 0 and var read)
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
                await incoming.WriteAsync(new(this, Moment.Asked, message, number));
                number = 0;
            }
            complete.Clear();
        }
    }

    private async Task Write()
    {
        try
        {
            await foreach (var frame in _outgoing.Reader.ReadAllAsync())
                for (var sent = 0; sent < frame.Length;)
                    sent += await socket.SendAsync(frame.AsMemory(sent));
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The reading side notices and ends the session.
        }
        socket.Dispose();
    }
}
