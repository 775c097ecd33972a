using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>One player's account. Its blocks are the client's own records, read on first use.</summary>
public sealed class Account(long id, Accounts accounts) : IAccount
{
    /// <summary>The record of what all players buy from the same shelves.</summary>
    private const int Stock = 4;

    private readonly Dictionary<string, Block> _blocks = [];
    private readonly HashSet<string> _used = [];

    public long Id => id;

    /// <summary>
    /// A record to read and to change: what differs when the request ends is written. New accounts have it as its
    /// constructor makes it. Ask for it with each request.
    /// </summary>
    public T Get<T>() where T : class, new() => Get(StoredNames.Of(typeof(T)), static () => new T());

    /// <summary>The same under a name of its own: an account can have several records of one kind.</summary>
    public T Get<T>(string name, Func<T> begin) where T : class
    {
        accounts.Touch(this);
        _used.Add(name);
        if (_blocks.TryGetValue(name, out var known)) return (T)known.Record;
        var json = accounts.Store.Read(id, name);
        var record = json is null ? begin() : Read(name, json, begin);
        _blocks[name] = new Block(record, json);
        return record;
    }

    /// <summary>One that can't be read begins anew, so that it shuts out neither its player nor all who look at him.</summary>
    private T Read<T>(string name, string json, Func<T> begin) where T : class
    {
        var record = begin();
        try
        {
            Json.Fill(record, json);
            return record;
        }
        catch (JsonException error)
        {
            Log.Error($"{name} of the account {id} can't be read, and is put aside: {error.Message}");
            accounts.Store.Write(id, name + AccountFile.Broken, json);
            return begin();
        }
    }

    public object Get(GameEventType live, Func<object> begin) => Get(live.ToString(), begin);

    public object Get(PlayerDataType part, Func<object> begin) => Get($"PlayerHeroBoost{Array.Find(Land.OfHeroes, land => land.Part == part)!.Name}", begin);

    public Dictionary<int, int> BoughtByAll(GameEventType live, int season) =>
        accounts.Shared(Stock).Get($"{live}{season}", static () => new Dictionary<int, int>());

    /// <summary>The record begins anew.</summary>
    public T Renew<T>(string name, Func<T> begin) where T : class
    {
        Get(name, begin);
        var record = begin();
        _blocks[name] = _blocks[name] with { Record = record };
        return record;
    }

    internal void Save()
    {
        foreach (var name in _used)
        {
            var block = _blocks[name];
            var json = Json.Write(block.Record);
            if (json == block.Json) continue;
            accounts.Store.Write(id, name, json);
            _blocks[name] = block with { Json = json };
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
