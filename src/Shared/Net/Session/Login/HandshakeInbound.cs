namespace Eightfold;

/// <summary>The server's two messages of the handshake: the challenge, then the result of the client's response.</summary>
public sealed class HandshakeInbound : Inbound
{
    public HandshakePhase Phase { get; private set; }

    /// <summary>Id of the shared secret. The client has to prove that it knows this secret.</summary>
    public int SecretId { get; private set; }

    /// <summary>Unix seconds.</summary>
    public long ServerTime { get; private set; }

    public LogicCode LogicCode { get; private set; }

    /// <summary>Latest client version; only sent with a refusal.</summary>
    public string LatestVersion { get; private set; } = "";

    /// <summary>Random text for this connection, which is part of <see cref="SessionProof.CreateLoginProof"/>.</summary>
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

/// <summary>Messages of the handshake. HAND_SHAKE is the server's result after the client's response.</summary>
public enum HandshakePhase { CHALLENGE, RESPONSE, HAND_SHAKE }
