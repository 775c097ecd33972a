/*
 * Opens each connection with a challenge and answers messages that work without a login.
 * OnConnected stores a Handshake in the session and pushes its secret id and time.
 * CompleteHandshake checks the client's answer against that same object, so OnConnected must have
 * run first. Only a correct answer from a compatible version marks the session as verified and
 * yields a session secret.
 */
using System.Security.Cryptography;

namespace Eightfold.Server;

/// <summary>Messages that need no account: the handshake, the ping and the list of servers.</summary>
public sealed class ConnectionFeature : Feature
{
    private const int PingOpCode = 0;

    /// <summary>This server's id in the list of servers.</summary>
    public const short ServerId = 1;

    public ConnectionFeature()
    {
        // The answer contains the server's time, since its clock can be corrected during play.
        RegisterConnectionMessage(PingOpCode, request =>
        {
            request.Answer.PutByte(request.Body.GetByte());
            request.Answer.PutLong(Server.Now);
        });
        // Registered without a result code, because CompleteHandshake writes its own after the
        // phase byte.
        RegisterConnectionMessage((int)OpCode.SERVER_HANDSHAKE, CompleteHandshake);
        OnAnonymous(OpCode.SERVER_GET_LIST, SendServerList);
    }

    protected internal override void OnConnected(Session session)
    {
        // Secret ids start at 1: with 3 secrets, GetInt32 returns 0 to 2, which gives ids 1 to 3.
        var handshake = session.Handshake = new Handshake(RandomNumberGenerator.GetInt32(SharedSecrets.Count) + 1, Server.Now);
        session.Push(OpCode.SERVER_HANDSHAKE, challenge =>
        {
            challenge.PutByte((byte)HandshakePhase.CHALLENGE);
            challenge.PutShort((short)handshake.SecretId);
            challenge.PutLong(handshake.Time);
        });
    }

    private void CompleteHandshake(Request request)
    {
        var handshake = request.Session.Handshake!;
        var client = HandshakeOutbound.Read(request.Body);
        var expected = SessionProof.AnswerChallenge(Server.Secrets.Secrets[handshake.SecretId], handshake.Time);
        // The order decides which error is reported: a wrong time hides a wrong proof, and the
        // version is only looked at once the proof matches.
        var code = client.ClientTime != handshake.Time ? LogicCode.HANDSHAKE_CHALLENGE_INVALID
            : SessionProof.AreEqual(client.ChallengeAnswer, expected) ? CheckVersion(client.ClientVersion) : LogicCode.HANDSHAKE_SHARED_SECRET_INVALID;
        request.Answer.PutByte((byte)HandshakePhase.HAND_SHAKE);
        if (code != LogicCode.SUCCESS)
        {
            request.Answer.PutShort((short)code);
            request.Answer.PutString(UtilityGame.GetVersion(), isShortString: true);
            return;
        }
        request.Session.MarkVerified();
        handshake.IsReconnect = client.IsReconnect;
        // A repeated handshake on the same connection keeps the secret it already has.
        handshake.SessionSecret ??= RandomNumberGenerator.GetHexString(32, lowercase: true);
        request.Answer.PutShort((short)LogicCode.SUCCESS);
        request.Answer.PutString(handshake.SessionSecret, isShortString: false);
        request.Answer.PutLong(Server.Now);
    }

    /// <summary>
    /// Checks the client's version. Patch versions are compatible. If the major or minor version differs, the protocol
    /// or the rules may differ, too.
    /// </summary>
    private static LogicCode CheckVersion(string version)
    {
        var own = Version.Parse(UtilityGame.GetVersion());
        if (!Version.TryParse(version, out var client)) return LogicCode.HANDSHAKE_CLIENT_VERSION_FORBIDDEN;
        // Tuples compare the major version first, then the minor. If the server has 2.3.0, then
        // 2.2.9 is outdated, 2.3.7 is accepted and 3.0.0 is forbidden.
        return (client.Major, client.Minor).CompareTo((own.Major, own.Minor)) switch
        {
            < 0 => LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE,
            0 => LogicCode.SUCCESS,
            > 0 => LogicCode.HANDSHAKE_CLIENT_VERSION_FORBIDDEN,
        };
    }

    /// <summary>
    /// The returned code is sent ahead of these values, although they are written first.
    /// </summary>
    private static LogicCode SendServerList(Request request)
    {
        request.Answer.PutShort(1);
        request.Answer.PutShort(ServerId);
        request.Answer.PutShort(0);
        return LogicCode.SUCCESS;
    }
}
