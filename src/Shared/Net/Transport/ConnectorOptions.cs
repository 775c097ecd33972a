namespace Eightfold;

/// <summary>Address of the server and framing of the connection.</summary>
public sealed record ConnectorOptions(string Host, int Port, ConnectionProtocol Protocol = ConnectionProtocol.TCP_SOCKET)
{
    public const int MaxMessageSize = ByteBuf.DefaultSize;
    public const int BufferSize = 0x20000;
    public const int PingSampleCount = 10;

    private readonly int _headerSize = 4;

    /// <summary>Size of the length prefix of a frame in bytes, 4 or 2.</summary>
    public int HeaderSize
    {
        get => _headerSize;
        init => _headerSize = value is 2 or 4
            ? value
            : throw new ArgumentException($"Header size is not supported, headerSize = {value}");
    }

    public string Address => $"{Host}:{Port}";
}

public enum ConnectionProtocol { TCP_SOCKET, WEB_SOCKET, UDP_SOCKET }
