using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>A player's account. It consists of records, most of which have the same format on the client. They are loaded on first use.</summary>
public sealed class Account(long id, Accounts accounts) : IAccount
{
    /// <summary>Number of the shared account that counts purchases of packs whose stock is shared by all players.</summary>
    private const int CommonStockAccountNumber = 4;

    private readonly Dictionary<string, CachedRecord> _records = [];
    private readonly HashSet<string> _usedRecords = [];

    public long Id => id;

    /// <summary>
    /// Returns a record for reading and changing. Changes are saved when the request ends. If the account has no such
    /// record yet, it is created. Don't keep a reference: call this again in each request.
    /// </summary>
    public T Get<T>() where T : class, new() => Get(StoredNames.GetName(typeof(T)), static () => new T());

    /// <summary>Returns a record by name, since an account can have several records of one type.</summary>
    public T Get<T>(string name, Func<T> create) where T : class
    {
        accounts.MarkChanged(this);
        _usedRecords.Add(name);
        if (_records.TryGetValue(name, out var cached)) return (T)cached.Record;
        var json = accounts.Store.ReadRecord(id, name);
        var record = json is null ? create() : Read(name, json, create);
        _records[name] = new CachedRecord(record, json);
        return record;
    }

    /// <summary>
    /// Parses a record. If that fails, a new one replaces it, so that neither the player nor others who load the
    /// account are locked out.
    /// </summary>
    private T Read<T>(string name, string json, Func<T> create) where T : class
    {
        var record = create();
        try
        {
            Json.Fill(record, json);
            return record;
        }
        catch (JsonException error)
        {
            Log.Error($"{name} of account {id} can't be read and was moved aside: {error.Message}");
            accounts.Store.WriteRecord(id, name + AccountFile.DamagedSuffix, json);
            return create();
        }
    }

    public object Get(GameEventType eventType, Func<object> create) => Get(eventType.ToString(), create);

    public object Get(PlayerDataType part, Func<object> create) =>
        Get($"PlayerHeroBoost{Array.Find(Land.HeroLands, land => land.ProgressDataType == part)!.Name}", create);

    public Dictionary<int, int> GetServerPurchases(GameEventType eventType, int season) =>
        accounts.GetShared(CommonStockAccountNumber).Get($"{eventType}{season}", static () => new Dictionary<int, int>());

    /// <summary>Replaces a record with a new one.</summary>
    public T Reset<T>(string name, Func<T> create) where T : class
    {
        Get(name, create);
        var record = create();
        _records[name] = _records[name] with { Record = record };
        return record;
    }

    internal void Save()
    {
        foreach (var name in _usedRecords)
        {
            var cached = _records[name];
            var json = Json.Write(cached.Record);
            if (json == cached.Json) continue;
            accounts.Store.WriteRecord(id, name, json);
            _records[name] = cached with { Json = json };
        }
        _usedRecords.Clear();
    }

    /// <summary>Clears the cached records. They are read again on next use.</summary>
    internal void ClearCache()
    {
        _records.Clear();
        _usedRecords.Clear();
    }

    /// <param name="Json">JSON as stored; null if it hasn't been stored yet.</param>
    private sealed record CachedRecord(object Record, string? Json);
}
