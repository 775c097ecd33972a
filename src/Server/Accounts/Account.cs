namespace Eightfold.Server;

/// <summary>One player's account. Its blocks are the client's own records, read on first use.</summary>
public sealed class Account(long id, Accounts accounts)
{
    private readonly Dictionary<Type, Block> _blocks = [];
    private readonly HashSet<Type> _used = [];

    public long Id => id;

    /// <summary>
    /// A record to read and to change: what differs when the request ends is written. New accounts have it as its
    /// constructor makes it. Ask for it with each request.
    /// </summary>
    public T Get<T>() where T : class, new()
    {
        accounts.Touch(this);
        _used.Add(typeof(T));
        if (_blocks.TryGetValue(typeof(T), out var known)) return (T)known.Record;
        var json = accounts.Store.Read(id, typeof(T).Name);
        var record = json is null ? new T() : Json.Read<T>(json)!;
        _blocks[typeof(T)] = new Block(record, json);
        return record;
    }

    /// <summary>The record begins anew.</summary>
    public T Renew<T>() where T : class, new()
    {
        Get<T>();
        var record = new T();
        _blocks[typeof(T)] = _blocks[typeof(T)] with { Record = record };
        return record;
    }

    internal void Save()
    {
        foreach (var type in _used)
        {
            var block = _blocks[type];
            var json = Json.Write(block.Record);
            if (json == block.Json) continue;
            accounts.Store.Write(id, type.Name, json);
            _blocks[type] = block with { Json = json };
        }
        _used.Clear();
    }

    /// <summary>The next use reads it anew.</summary>
    internal void Forget()
    {
        _blocks.Clear();
        _used.Clear();
    }

    /// <param name="Json">As it stands on the disk; null before it is first written.</param>
    private sealed record Block(object Record, string? Json);
}
