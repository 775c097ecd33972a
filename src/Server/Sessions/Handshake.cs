namespace Eightfold.Server;

/// <summary>What a connection has to prove, and what it got for it.</summary>
internal sealed class Handshake(int secretId, long time)
{
    public int SecretId => secretId;

    public long Time => time;

    /// <summary>Null until the client has shown that it knows the shared secret.</summary>
    public string? SessionSecret { get; set; }

    /// <summary>The game goes on where a lost connection interrupted it.</summary>
    public bool IsReconnect { get; set; }
}
