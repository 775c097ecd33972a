namespace Eightfold.Server;

/// <summary>One player's account. Its blocks are the client's own records, read on first use.</summary>
public sealed class Account(long id, Accounts accounts)
{
    private readonly Dictionary<string, (object Record, string Json)> _blocks = [];

    public long Id => id;

    /// <summary>A record to read and to change: what differs when the request ends is written. New accounts have it as its constructor makes it.</summary>
    public T Get<T>() where T : class, new()
    {
        accounts.Touch(this);
        var name = typeof(T).Name;
        if (_blocks.TryGetValue(name, out var known)) return (T)known.Record;
        var json = accounts.Store.Read(id, name);
        var record = json is null ? new T() : Json.Read<T>(json)!;
        _blocks[name] = (record, json ?? "");
        return record;
    }

    internal void Save()
    {
        foreach (var (name, (record, json)) in _blocks)
        {
            var now = Json.Write(record);
            if (now == json) continue;
            accounts.Store.Write(id, name, now);
            _blocks[name] = (record, now);
        }
    }

    /// <summary>The next use reads it anew.</summary>
    internal void Forget() => _blocks.Clear();
}
