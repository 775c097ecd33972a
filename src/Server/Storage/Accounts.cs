namespace Eightfold.Server;

/// <summary>The loaded accounts. They are only changed by whole requests, each in a transaction.</summary>
public sealed class Accounts(AccountStore store)
{
    /// <summary>
    /// Maximum accounts with cached records. Without a limit, a server that runs for months would keep the records of
    /// all players in memory.
    /// </summary>
    private const int MaxCachedAccounts = 1000;

    private readonly Dictionary<long, Account> _loaded = [];
    private readonly HashSet<Account> _cached = [];
    private readonly HashSet<Account> _changed = [];
    private readonly HashSet<Account> _created = [];
    private readonly Lock _lock = new();
    private bool _isChanging;

    internal AccountStore Store => store;

    /// <summary>Called after each request, with whether its changes were saved.</summary>
    internal Action<bool>? RequestEnded { get; set; }

    public Account Create()
    {
        var account = Open(store.Create())!;
        _created.Add(account);
        return account;
    }

    /// <summary>Returns an account by id; null if there is none.</summary>
    public Account? Open(long id)
    {
        if (_loaded.TryGetValue(id, out var account)) return account;
        return store.Exists(id) ? _loaded[id] = new Account(id, this) : null;
    }

    /// <summary>
    /// Returns a shared account, for data that belongs to several players or to all. It is stored and changed like any
    /// other account.
    /// </summary>
    /// <param name="number">Number of the shared account, from 1.</param>
    internal Account GetShared(long number) => _loaded.TryGetValue(-number, out var shared) ? shared : _loaded[-number] = new Account(-number, this);

    /// <summary>Returns a shared account, or null if nothing is stored in it. For numbers that a client sends.</summary>
    internal Account? FindShared(long number) => _loaded.ContainsKey(-number) || store.HasRecords(-number) ? GetShared(number) : null;

    /// <summary>Finds the account that has a unique key, such as a name.</summary>
    public Account? FindByKey(string kind, string value) => store.FindByKey(kind, value) is { } id ? Open(id) : null;

    /// <summary>Assigns a unique key to an account. Any previous owner loses it.</summary>
    public void SetKey(string kind, string value, Account account) => store.SetKey(kind, value, account.Id);

    public void RemoveKey(string kind, string value) => store.RemoveKey(kind, value);

    public void Delete(Account account)
    {
        store.Delete(account.Id);
        account.ClearCache();
        Remove(account);
    }

    /// <summary>
    /// Runs a request, and saves the accounts that it has changed. If it throws, everything is rolled back.
    /// Thread-safe; one request runs at a time.
    /// </summary>
    /// <param name="onSaved">
    /// Called after the changes are written, with whether there were any. Changes that it makes belong to the same
    /// transaction.
    /// </param>
    /// <param name="onCommitted">Called after the transaction, but before <see cref="RequestEnded"/>.</param>
    public void RunAndSave(Action request, Action<bool>? onSaved = null, Action? onCommitted = null)
    {
        using var scope = _lock.EnterScope();
        if (_isChanging)
        {
            // Nested changes belong to the same transaction.
            request();
            return;
        }
        _isChanging = true;
        var isSaved = false;
        try
        {
            store.RunInTransaction(() =>
            {
                request();
                foreach (var account in _changed) account.Save();
                onSaved?.Invoke(store.HasChanged);
            });
            isSaved = true;
        }
        catch
        {
            foreach (var account in _changed) account.ClearCache();
            // The database reuses the ids of accounts whose creation was rolled back.
            foreach (var account in _created) Remove(account);
            throw;
        }
        finally
        {
            TrimCache();
            _changed.Clear();
            _created.Clear();
            _isChanging = false;
            if (isSaved) onCommitted?.Invoke();
            RequestEnded?.Invoke(isSaved);
        }
    }

    /// <summary>Runs a request, and rolls it back.</summary>
    public void RunAndRollBack(Action request)
    {
        try
        {
            RunAndSave(() =>
            {
                request();
                throw new OperationCanceledException();
            });
        }
        catch (OperationCanceledException)
        {
            // Thrown above, to roll back.
        }
    }

    /// <summary>Marks an account for saving, unless it was deleted: scheduled work may still refer to it.</summary>
    internal void MarkChanged(Account account)
    {
        if (_loaded.GetValueOrDefault(account.Id) == account) _changed.Add(account);
    }

    private void TrimCache()
    {
        _cached.UnionWith(_changed.Where(account => account.Id > 0));
        if (_cached.Count <= MaxCachedAccounts) return;
        foreach (var account in _cached) account.ClearCache();
        _cached.Clear();
    }

    private void Remove(Account account)
    {
        _loaded.Remove(account.Id);
        _cached.Remove(account);
        _changed.Remove(account);
    }
}
