namespace Eightfold.Server;

/// <summary>The accounts that somebody uses, and the one way to change them: whole requests.</summary>
public sealed class Accounts(AccountStore store)
{
    private readonly Dictionary<long, Account> _open = [];
    private readonly HashSet<Account> _touched = [];

    internal AccountStore Store => store;

    public Account Create() => Open(store.Create())!;

    /// <summary>Null when there is none of that id.</summary>
    public Account? Open(long id)
    {
        if (_open.TryGetValue(id, out var account)) return account;
        return store.Exists(id) ? _open[id] = new Account(id, this) : null;
    }

    /// <summary>Runs a request and writes what it changed in any account; when it throws, nothing has happened.</summary>
    public void Change(Action request)
    {
        try
        {
            store.InOneTransaction(() =>
            {
                request();
                foreach (var account in _touched) account.Save();
            });
        }
        catch
        {
            // Also what was created: the next account may get the same id.
            foreach (var account in _open.Values) account.Forget();
            _open.Clear();
            throw;
        }
        finally
        {
            _touched.Clear();
        }
    }

    internal void Touch(Account account) => _touched.Add(account);
}
