namespace Eightfold;

/// <summary>The server's two steps of the handshake: first a challenge, then how the answer was taken.</summary>
public sealed class HandshakeInbound : Inbound
{
    public HandshakePhase Phase { get; private set; }

    /// <summary>Which shared secret is to be proven.</summary>
    public int SecretId { get; private set; }

    /// <summary>Seconds since 1970.</summary>
    public long ServerTime { get; private set; }

    public LogicCode LogicCode { get; private set; }

    /// <summary>What a refused client should be.</summary>
    public string VersionLatest { get; private set; } = "";

    public string SessionSecret { get; private set; } = "";

    public void Deserialize(ByteBuf buffer)
    {
        Phase = (HandshakePhase)buffer.GetByte();
        if (Phase == HandshakePhase.CHALLENGE)
        {
            SecretId = buffer.GetShort();
            ServerTime = buffer.GetLong();
        }
        else if (Phase == HandshakePhase.HAND_SHAKE)
        {
            LogicCode = (LogicCode)buffer.GetShort();
            if (LogicCode != LogicCode.SUCCESS)
            {
                VersionLatest = buffer.GetString(isShortString: true);
                return;
            }
            SessionSecret = buffer.GetString(isShortString: false);
            ServerTime = buffer.GetLong();
        }
    }
}

public enum HandshakePhase { CHALLENGE, RESPONSE, HAND_SHAKE }
