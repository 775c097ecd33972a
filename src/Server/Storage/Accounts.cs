namespace Eightfold.Server;

/// <summary>The accounts that somebody uses, and the one way to change them: whole requests.</summary>
public sealed class Accounts(AccountStore store)
{
    /// <summary>A server that runs for months meets everybody: of so many players it remembers what it has read.</summary>
    private const int MostRemembered = 1000;

    private readonly Dictionary<long, Account> _open = [];
    private readonly HashSet<Account> _remembered = [];
    private readonly HashSet<Account> _touched = [];
    private readonly HashSet<Account> _created = [];
    private readonly Lock _turn = new();
    private bool _isChanging;

    internal AccountStore Store => store;

    public Account Create()
    {
        var account = Open(store.Create())!;
        _created.Add(account);
        return account;
    }

    /// <summary>Null when there is none of that id.</summary>
    public Account? Open(long id)
    {
        if (_open.TryGetValue(id, out var account)) return account;
        return store.Exists(id) ? _open[id] = new Account(id, this) : null;
    }

    /// <summary>What belongs to several players, or to all: kept and changed like an account.</summary>
    /// <param name="number">From 1 on.</param>
    internal Account Shared(long number) => _open.TryGetValue(-number, out var shared) ? shared : _open[-number] = new Account(-number, this);

    /// <summary>The account that bears a mark, such as a name that only one can have.</summary>
    public Account? Find(string kind, string value) => store.Find(kind, value) is { } id ? Open(id) : null;

    /// <summary>Gives a mark to an account; who had it before loses it.</summary>
    public void Mark(string kind, string value, Account account) => store.Mark(kind, value, account.Id);

    public void Unmark(string kind, string value) => store.Unmark(kind, value);

    public void Delete(Account account)
    {
        store.Delete(account.Id);
        account.Forget();
        Drop(account);
    }

    /// <summary>Runs a request and writes what it changed in any account; when it throws, nothing has happened. One at a time, from any thread.</summary>
    /// <param name="written">Told whether there was something to write; what it writes itself belongs to it.</param>
    public void Change(Action request, Action<bool>? written = null)
    {
        using var turn = _turn.EnterScope();
        if (_isChanging)
        {
            // What a request sets going belongs to it.
            request();
            return;
        }
        _isChanging = true;
        try
        {
            store.InOneTransaction(() =>
            {
                request();
                foreach (var account in _touched) account.Save();
                written?.Invoke(store.HasWritten);
            });
        }
        catch
        {
            foreach (var account in _touched) account.Forget();
            // Their ids will be given to others.
            foreach (var account in _created) Drop(account);
            throw;
        }
        finally
        {
            Remember();
            _touched.Clear();
            _created.Clear();
            _isChanging = false;
        }
    }

    /// <summary>Runs a request and undoes it.</summary>
    public void Rehearse(Action request)
    {
        try
        {
            Change(() =>
            {
                request();
                throw new OperationCanceledException();
            });
        }
        catch (OperationCanceledException)
        {
            // That was the end of it.
        }
    }

    /// <summary>Of one that was deleted nothing is written any more, whatever was still to be done for him.</summary>
    internal void Touch(Account account)
    {
        if (_open.GetValueOrDefault(account.Id) == account) _touched.Add(account);
    }

    private void Remember()
    {
        _remembered.UnionWith(_touched.Where(account => account.Id > 0));
        if (_remembered.Count <= MostRemembered) return;
        foreach (var account in _remembered) account.Forget();
        _remembered.Clear();
    }

    private void Drop(Account account)
    {
        _open.Remove(account.Id);
        _remembered.Remove(account);
        _touched.Remove(account);
    }
}
