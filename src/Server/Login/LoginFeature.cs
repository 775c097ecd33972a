using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Authentication: logs players in to their accounts, and creates new ones.</summary>
public sealed class LoginFeature : Feature
{
    public LoginFeature()
    {
        OnAnonymous(OpCode.PLAYER_LOGIN, request => Login(request, LoginEncryptedOutbound.Read(request.Body)));
        OnAnonymous(OpCode.PLAYER_REGISTER, request => Login(request, LoginEncryptedOutbound.Read(request.Body)));
        OnAnonymous(OpCode.PLAYER_LOGIN_ENCRYPTED, request => Login(request, Decrypt(request)));
        OnAnonymous(OpCode.PLAYER_REGISTER_ENCRYPTED, request => Login(request, Decrypt(request)));
        On(OpCode.PLAYER_BIND_ACCOUNT, LinkProvider);
        On(OpCode.DELETE_ACCOUNT, Delete);
    }

    /// <summary>Stores when the player was last online, for other players to see.</summary>
    protected internal override void OnLoggedOut(Account account) => account.Info.LastLoginTime = Server.Now;

    private LoginEncryptedOutbound? Decrypt(Request request)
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

    /// <summary>
    /// Logs a player in. An unknown identity gets a new account. A known one always keeps its account, even if the
    /// client asks to register: a guest's device may have lost its login data.
    /// </summary>
    private LogicCode Login(Request request, LoginEncryptedOutbound? login)
    {
        if (login is null) return LogicCode.INVALID_INPUT_DATA;
        if (Verify(request.Session, login) is var code and not LogicCode.SUCCESS) return code;
        if (Server.RedirectHost is { } host)
        {
            request.Answer.PutString(host, isShortString: true);
            return LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED;
        }
        var identity = new Identity(login.AuthProvider, login.SecretHash);
        var account = Server.Accounts.FindByKey(identity.KeyKind, identity.Name);
        // If the account was deleted while the client was playing, the client is notified instead of getting a new account.
        if (account is null && request.Session.Handshake!.IsReconnect) return LogicCode.PLAYER_NOT_FOUND;
        account ??= Register(identity);
        if (!account.Get<Identities>().AcceptsKey(identity, login.PublicKey)) return LogicCode.HANDSHAKE_CHALLENGE_INVALID;
        account.Info.LastLoginTime = Server.Now;
        account.Get<PlayerStatistics>().LoginCount++;
        if (!request.Session.Handshake!.IsReconnect) Server.StartGame(account);
        request.LoginAccount = account;
        request.Session.MarkLoggedIn();
        PutAccount(request, account.Info.ServerId, account.Id, account.Get<Identities>().Providers);
        return LogicCode.SUCCESS;
    }

    private static void PutAccount(Request request, int serverId, long id, List<AuthProvider> providers)
    {
        request.Answer.PutShort((short)serverId);
        request.Answer.PutLong(id);
        request.Answer.PutByteList(providers.ConvertAll(provider => (int)provider));
    }

    /// <summary>
    /// Verifies that the login belongs to this connection and is signed correctly. The caller has to check that the key
    /// belongs to the account.
    /// </summary>
    private LogicCode Verify(Session session, LoginEncryptedOutbound login)
    {
        if (!LoginKey.IsSecretHash(login.SecretHash) || !Enum.IsDefined(login.AuthProvider)) return LogicCode.INVALID_INPUT_DATA;
        if (session.Handshake is not { SessionSecret: { } secret } handshake) return LogicCode.HANDSHAKE_CHALLENGE_INVALID;
        var proof = SessionProof.CreateLoginProof(Server.Secrets.Secrets[handshake.SecretId], secret, login.AuthProvider, login.SecretHash);
        return SessionProof.AreEqual(login.LoginProof, proof) && LoginKey.IsSigned(proof, login.Signature, login.PublicKey)
            ? LogicCode.SUCCESS
            : LogicCode.HANDSHAKE_CHALLENGE_INVALID;
    }

    private Account Register(Identity identity)
    {
        var account = Server.CreateAccount();
        LinkIdentity(identity, account);
        return account;
    }

    private LogicCode LinkProvider(Request request)
    {
        var login = LoginEncryptedOutbound.Read(request.Body);
        if (Verify(request.Session, login) is var code and not LogicCode.SUCCESS) return code;
        var identity = new Identity(login.AuthProvider, login.SecretHash);
        var (guestIdentity, identities) = (identity with { Provider = AuthProvider.DEVICE_INFO }, request.Account.Get<Identities>());
        var owner = Server.Accounts.FindByKey(identity.KeyKind, identity.Name);
        if (owner == request.Account) return LogicCode.AUTH_SAME_ACCOUNT_ALREADY_BOUND;
        // Two players who share a device have the same identity at a provider. It stays with the account that linked
        // it first. The other account must be the guest account of this device, so that its player can still log in as
        // a guest.
        if (owner is not null
            && (identities.Providers.Contains(identity.Provider) || Server.Accounts.FindByKey(guestIdentity.KeyKind, guestIdentity.Name) != request.Account))
            return LogicCode.AUTH_ANOTHER_ACCOUNT_ALREADY_BOUND;
        if (!identities.AcceptsKey(identity, login.PublicKey)) return LogicCode.HANDSHAKE_CHALLENGE_INVALID;
        if (owner is null) LinkIdentity(identity, request.Account);
        else identities.Providers.Add(identity.Provider);
        request.Answer.PutByte((byte)(owner is null ? identity : guestIdentity).Provider);
        request.Answer.PutString(identity.Name, isShortString: true);
        return LogicCode.SUCCESS;
    }

    private LogicCode Delete(Request request)
    {
        var (account, serverId) = (request.Account, request.Account.Info.ServerId);
        Server.LogOut(request.Session);
        Server.DeleteAccount(account);
        request.Session.MarkVerified();
        // The answer has the format of a login. The list of providers is empty, since the account no longer exists.
        PutAccount(request, serverId, account.Id, []);
        return LogicCode.SUCCESS;
    }

    /// <summary>For developers: unlinks a provider from the account, so that the next login creates a new one.</summary>
    internal void UnlinkProvider(Account account, AuthProvider provider)
    {
        var identities = account.Get<Identities>();
        foreach (var identity in identities.Keys.Keys.Select(name => new Identity(provider, name)))
            if (Server.Accounts.FindByKey(identity.KeyKind, identity.Name) == account) Server.Accounts.RemoveKey(identity.KeyKind, identity.Name);
        identities.Providers.Remove(provider);
    }

    private void LinkIdentity(Identity identity, Account account)
    {
        Server.Accounts.SetKey(identity.KeyKind, identity.Name, account);
        account.Get<Identities>().Providers.Add(identity.Provider);
    }
}
