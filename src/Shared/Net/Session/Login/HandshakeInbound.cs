namespace Eightfold;

/// <summary>The server's two messages of the handshake: the challenge, then the result of the client's response.</summary>
public sealed class HandshakeInbound : Inbound
{
    public HandshakePhase Phase { get; private set; }

    /// <summary>Id of the shared secret that the client has to prove.</summary>
    public int SecretId { get; private set; }

    /// <summary>Unix seconds.</summary>
    public long ServerTime { get; private set; }

    public LogicCode LogicCode { get; private set; }

    /// <summary>Latest client version; only sent with a refusal.</summary>
    public string LatestVersion { get; private set; } = "";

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
                LatestVersion = buffer.GetString(isShortString: true);
                return;
            }
            SessionSecret = buffer.GetString(isShortString: false);
            ServerTime = buffer.GetLong();
        }
    }
}

public enum HandshakePhase { CHALLENGE, RESPONSE, HAND_SHAKE }
