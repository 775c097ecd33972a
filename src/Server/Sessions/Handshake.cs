namespace Eightfold.Server;

/// <summary>State of a connection's handshake.</summary>
internal sealed class Handshake(int secretId, long time)
{
    public int SecretId => secretId;

    /// <summary>Server time that was sent in the challenge. The client's proof depends on it.</summary>
    public long Time => time;

    /// <summary>Secret of this session; null until the client has proved that it knows the shared secret.</summary>
    public string? SessionSecret { get; set; }

    /// <summary>Whether the client reconnects after a lost connection, instead of starting the game.</summary>
    public bool IsReconnect { get; set; }
}
