namespace Eightfold;

/// <summary>The conversation that makes a connection a session: handshake, server list, login or register.</summary>
public sealed class ConnectionHandler(Connector connector) : AbstractHandler(connector)
{
    /// <summary>Somebody logged in during this run: every later connection does so by itself.</summary>
    public static bool IsAutoReLogin { get; set; }

    /// <summary>Handshake and login are done.</summary>
    public bool IsLogon { get; private set; }

    public int ServerId { get; private set; }

    public long PlayerId { get; private set; }

    /// <summary>The servers to choose from, by id.</summary>
    public Dictionary<int, int> ServerDict { get; private set; } = [];

    /// <summary>The providers that lead to this account.</summary>
    public List<AuthProvider> ListAuthProviderBound { get; private set; } = [];

    public bool IsBound(AuthProvider provider) => ListAuthProviderBound.Contains(provider);

    public void GetServerList() => throw new NotImplementedException();

    /// <summary>Logs in, or registers a new account, as <see cref="PlayerLocalData"/> says.</summary>
    public void LoginWithEncrypted() => throw new NotImplementedException();

    public void DeleteAccount() => throw new NotImplementedException();
}
