using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server;

/// <summary>Somebody who connected; a stranger until he is trusted.</summary>
internal sealed class Visitor(Socket socket, Door door) : IDisposable
{
    public Socket Socket => socket;

    /// <summary>Whoever sits behind it.</summary>
    public IPAddress? Address { get; } = (socket.RemoteEndPoint as IPEndPoint)?.Address;

    /// <summary>Where he waits; null while he plays.</summary>
    internal LinkedListNode<Visitor>? Place { get; set; }

    internal DateTime Since { get; set; }

    /// <summary>He did what we waited for; his time begins anew.</summary>
    public void Wait() => door.Wait(this);

    /// <summary>He knows what our games know, and may stay while there is room.</summary>
    public void Greet() => door.Greet(this);

    /// <summary>He may stay as long as he likes.</summary>
    public void Trust() => door.Forget(this);

    public async Task Send(ReadOnlyMemory<byte> bytes)
    {
        while (bytes.Length > 0) bytes = bytes[await socket.SendAsync(bytes)..];
    }

    public void Dispose()
    {
        door.Forget(this);
        socket.Dispose();
    }
}
