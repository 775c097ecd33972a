using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Who is who: leads players to their accounts and makes new ones.</summary>
public sealed class LoginFeature : Feature
{
    public LoginFeature()
    {
        OnAnybody(OpCode.PLAYER_LOGIN, request => Login(request, LoginEncryptedOutbound.Read(request.Body)));
        OnAnybody(OpCode.PLAYER_REGISTER, request => Login(request, LoginEncryptedOutbound.Read(request.Body)));
        OnAnybody(OpCode.PLAYER_LOGIN_ENCRYPTED, request => Login(request, Decipher(request)));
        OnAnybody(OpCode.PLAYER_REGISTER_ENCRYPTED, request => Login(request, Decipher(request)));
        On(OpCode.PLAYER_BIND_ACCOUNT, Bind);
        On(OpCode.DELLETE_ACCOUNT, Delete);
    }

    /// <summary>Others read when he was here last, however long he stayed.</summary>
    protected internal override void Leave(Account account) => account.Info.LastLoginTime = Server.Now;

    private LoginEncryptedOutbound? Decipher(Request request)
    {
        if (request.Session.Handshake?.SessionSecret is not { } secret) return null;
        try
        {
            var text = new DataEncryption(secret, Server.Secrets.Salt).Decrypt(request.Body.GetString(isShortString: false));
            return Json.Read<LoginEncryptedOutbound>(text);
        }
        catch (Exception error) when (error is InvalidDataException or JsonException)
        {
            return null;
        }
    }

    /// <summary>Whoever isn't known yet gets an account, and who is known keeps the old one: a guest may have lost count.</summary>
    private LogicCode Login(Request request, LoginEncryptedOutbound? login)
    {
        if (login is null) return LogicCode.INVALID_INPUT_DATA;
        if (Check(request.Session, login) is var trouble and not LogicCode.SUCCESS) return trouble;
        if (Server.MovedTo is { } host)
        {
            request.Answer.PutString(host, isShortString: true);
            return LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED;
        }
        var identity = new Identity(login.AuthProvider, login.AuthToken);
        var account = Server.Accounts.Find(identity.Kind, identity.Name);
        // The one that he plays is gone: he hears of it before he gets another.
        if (account is null && request.Session.Handshake!.IsReconnect) return LogicCode.PLAYER_NOT_FOUND;
        account ??= Register(identity);
        if (!account.Get<Identities>().Admits(identity, login.PublicKey)) return LogicCode.HANDSHAKE_CHALLENGE_INVALID;
        account.Info.LastLoginTime = Server.Now;
        account.Get<PlayerStatistics>().NumberLoginTime++;
        if (!request.Session.Handshake!.IsReconnect) Server.Start(account);
        request.Entered = account;
        request.Session.Trust();
        TellAccount(request, account.Info.Server, account.Id, account.Get<Identities>().Providers);
        return LogicCode.SUCCESS;
    }

    private static void TellAccount(Request request, int server, long id, List<AuthProvider> providers)
    {
        request.Answer.PutShort((short)server);
        request.Answer.PutLong(id);
        request.Answer.PutByteList(providers.ConvertAll(provider => (int)provider));
    }

    /// <summary>Whether it is he, on this connection; whose account it is remains to be seen.</summary>
    private LogicCode Check(Session session, LoginEncryptedOutbound login)
    {
        if (!LoginKey.IsName(login.AuthToken) || !Enum.IsDefined(login.AuthProvider)) return LogicCode.INVALID_INPUT_DATA;
        if (session.Handshake is not { SessionSecret: { } secret } handshake) return LogicCode.HANDSHAKE_CHALLENGE_INVALID;
        var proof = SessionProof.Login(Server.Secrets.Secrets[handshake.SecretId], secret, login.AuthProvider, login.AuthToken);
        return SessionProof.AreEqual(login.ClientHandshake, proof) && LoginKey.IsSigned(proof, login.Signature, login.PublicKey)
            ? LogicCode.SUCCESS
            : LogicCode.HANDSHAKE_CHALLENGE_INVALID;
    }

    private Account Register(Identity identity)
    {
        var account = Server.CreateAccount();
        Add(identity, account);
        return account;
    }

    private LogicCode Bind(Request request)
    {
        var login = LoginEncryptedOutbound.Read(request.Body);
        if (Check(request.Session, login) is var trouble and not LogicCode.SUCCESS) return trouble;
        var identity = new Identity(login.AuthProvider, login.AuthToken);
        var (guest, known) = (identity with { Provider = AuthProvider.DEVICE_INFO }, request.Account.Get<Identities>());
        var owner = Server.Accounts.Find(identity.Kind, identity.Name);
        if (owner == request.Account) return LogicCode.AUTH_SAME_ACCOUNT_ALREADY_BOUND;
        // Where two share a device, both sign in as one and the same: who is its guest stays so, and is found by that.
        if (owner is not null && (known.Providers.Contains(identity.Provider) || Server.Accounts.Find(guest.Kind, guest.Name) != request.Account))
            return LogicCode.AUTH_ANOTHER_ACCOUNT_ALREADY_BOUND;
        if (!known.Admits(identity, login.PublicKey)) return LogicCode.HANDSHAKE_CHALLENGE_INVALID;
        if (owner is null) Add(identity, request.Account);
        else known.Providers.Add(identity.Provider);
        request.Answer.PutByte((byte)(owner is null ? identity : guest).Provider);
        request.Answer.PutString(identity.Name, isShortString: true);
        return LogicCode.SUCCESS;
    }

    private LogicCode Delete(Request request)
    {
        var (account, server) = (request.Account, request.Account.Info.Server);
        Server.Leave(request.Session);
        Server.DeleteAccount(account);
        request.Session.Greet();
        // As after a login: whose account it was, and that nobody leads to it any more.
        TellAccount(request, server, account.Id, []);
        return LogicCode.SUCCESS;
    }

    /// <summary>For developers: whoever comes with these names of his is somebody new.</summary>
    internal void Forget(Account account, AuthProvider provider)
    {
        var known = account.Get<Identities>();
        foreach (var identity in known.Keys.Keys.Select(name => new Identity(provider, name)))
            if (Server.Accounts.Find(identity.Kind, identity.Name) == account) Server.Accounts.Unmark(identity.Kind, identity.Name);
        known.Providers.Remove(provider);
    }

    private void Add(Identity identity, Account account)
    {
        Server.Accounts.Mark(identity.Kind, identity.Name, account);
        account.Get<Identities>().Providers.Add(identity.Provider);
    }
}
