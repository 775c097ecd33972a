using System.Security.Cryptography;

namespace Eightfold.Server;

/// <summary>What a connection needs before and beside the account: the handshake, the echo, the list of servers.</summary>
public sealed class ConnectionFeature : Feature
{
    private const int Ping = 0;

    /// <summary>This server's number in the list.</summary>
    public const short ServerId = 1;

    public ConnectionFeature()
    {
        OnConnection(Ping, request => request.Answer.PutByte(request.Body.GetByte()));
        OnConnection((int)OpCode.SERVER_HANDSHAKE, EndHandshake);
        OnAnybody(OpCode.SERVER_GET_LIST, GetServerList);
    }

    protected internal override void Greet(Session session)
    {
        var handshake = session.Handshake = new Handshake(RandomNumberGenerator.GetInt32(SharedSecrets.Count) + 1, Server.Now);
        session.Push(OpCode.SERVER_HANDSHAKE, challenge =>
        {
            challenge.PutByte((byte)HandshakePhase.CHALLENGE);
            challenge.PutShort((short)handshake.SecretId);
            challenge.PutLong(handshake.Time);
        });
    }

    private void EndHandshake(Request request)
    {
        var handshake = request.Session.Handshake!;
        var client = HandshakeOutbound.Read(request.Body);
        var expected = SessionProof.Challenge(Server.Secrets.Secrets[handshake.SecretId], handshake.Time);
        request.Answer.PutByte((byte)HandshakePhase.HAND_SHAKE);
        if (client.ClientTime != handshake.Time || !SessionProof.AreEqual(client.ClientChallenge, expected))
        {
            request.Answer.PutShort((short)LogicCode.HANDSHAKE_CHALLENGE_INVALID);
            request.Answer.PutString(client.ClientVersion, isShortString: true);
            return;
        }
        request.Session.Greet();
        handshake.IsReconnect = client.IsReconnect;
        handshake.SessionSecret ??= RandomNumberGenerator.GetHexString(32, lowercase: true);
        request.Answer.PutShort((short)LogicCode.SUCCESS);
        request.Answer.PutString(handshake.SessionSecret, isShortString: false);
        request.Answer.PutLong(Server.Now);
    }

    private static LogicCode GetServerList(Request request)
    {
        request.Answer.PutShort(1);
        request.Answer.PutShort(ServerId);
        request.Answer.PutShort(0);
        return LogicCode.SUCCESS;
    }
}
