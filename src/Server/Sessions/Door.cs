using System.Net.Sockets;

namespace Eightfold.Server;

/// <summary>
/// Lets in whoever comes. Strangers get little time and little room: of too many, or when the system has no room left
/// for one more, the one who keeps us waiting longest has to go. Games in which nobody plays yet may stay until others need their room.
/// </summary>
internal sealed class Door : IDisposable
{
    private const int MostStrangers = 200;

    /// <summary>For this program itself: code that can't be loaded because no file can be opened would end it.</summary>
    private const int FilesInReserve = 100;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    /// <summary>Who waits longest is the first.</summary>
    private readonly LinkedList<Visitor> _strangers = [];

    /// <summary>Games at their title. They connect again by themselves.</summary>
    private readonly LinkedList<Visitor> _guests = [];
    private readonly Lock _gate = new();
    private readonly PeriodicTimer _rounds = new(TimeSpan.FromSeconds(1));
    private readonly int _mostVisitors = Math.Max(1, OpenFiles.Left - FilesInReserve);
    private readonly int _room;
    private int _mostStrangers;
    private int _visitors;

    public Door()
    {
        _mostStrangers = _room = Math.Min(_mostVisitors, MostStrangers);
        _ = SendAwayTheSlow();
    }

    /// <summary>Until the listener is closed.</summary>
    public async Task LetIn(TcpListener listener, Func<Visitor, Task> receive)
    {
        while (true)
        {
            try
            {
                _ = Receive(new Visitor(await listener.AcceptSocketAsync(), this), receive);
            }
            catch (Exception error) when (error is ObjectDisposedException or InvalidOperationException
                or SocketException { SocketErrorCode: SocketError.OperationAborted })
            {
                return;
            }
            catch (Exception error)
            {
                // Mostly: so many play that this program may open no more files.
                _mostStrangers = Math.Max(1, _strangers.Count / 2);
                while (_strangers.Count > _mostStrangers) SendAwayTheFirst(_strangers);
                Log.Warning($"nobody can be let in: {error.Message}");
                await Task.Delay(Pause);
            }
        }
    }

    public void Dispose()
    {
        _rounds.Dispose();
        while (MakeRoom()) { }
    }

    /// <summary>He has to show anew that he doesn't waste our time.</summary>
    internal void Wait(Visitor visitor) => Seat(visitor, _strangers);

    /// <summary>He is one of our games.</summary>
    internal void Greet(Visitor visitor) => Seat(visitor, _guests);

    /// <summary>He is no stranger any more, or gone.</summary>
    internal void Forget(Visitor visitor)
    {
        lock (_gate) Remove(visitor);
    }

    private void Remove(Visitor visitor)
    {
        if (visitor.Place is { } place) place.List!.Remove(place);
        visitor.Place = null;
    }

    private void Seat(Visitor visitor, LinkedList<Visitor> among)
    {
        lock (_gate)
        {
            Remove(visitor);
            visitor.Since = DateTime.UtcNow;
            visitor.Place = among.AddLast(visitor);
            if (among.Count <= _mostStrangers) return;
        }
        SendAwayTheFirst(among);
    }

    private async Task Receive(Visitor visitor, Func<Visitor, Task> receive)
    {
        using (visitor)
        {
            try
            {
                // Players are never sent away: without anybody else, he has to come back later.
                if (Interlocked.Increment(ref _visitors) > _mostVisitors && !MakeRoom()) return;
                Prepare(visitor.Socket);
                visitor.Wait();
                await receive(visitor);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                // He left, or had to.
            }
            catch (Exception error)
            {
                Log.Error($"visitor: {error}");
            }
            finally
            {
                Interlocked.Decrement(ref _visitors);
            }
        }
    }

    /// <summary>Answers leave at once. Who vanishes without a word is noticed after two minutes.</summary>
    private static void Prepare(Socket socket)
    {
        socket.NoDelay = true;
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, 60);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 10);
        // Windows asks ten times, and not every one lets itself be told otherwise.
        if (!OperatingSystem.IsWindows()) socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, 6);
    }

    private async Task SendAwayTheSlow()
    {
        while (await _rounds.WaitForNextTickAsync())
        {
            while (SendAwayTheFirst(_strangers, DateTime.UtcNow - Patience)) { }
            // There may be room again.
            _mostStrangers = Math.Min(_room, _mostStrangers * 2);
        }
    }

    private bool MakeRoom() => SendAwayTheFirst(_strangers) || SendAwayTheFirst(_guests);

    private bool SendAwayTheFirst(LinkedList<Visitor> among, DateTime? waitingSince = null)
    {
        Visitor first;
        lock (_gate)
        {
            if (among.First is not { } place || place.Value.Since > waitingSince) return false;
            first = place.Value;
            Remove(first);
        }
        first.Dispose();
        return true;
    }
}
