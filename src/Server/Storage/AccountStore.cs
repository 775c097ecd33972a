using Microsoft.Data.Sqlite;

namespace Eightfold.Server;

/// <summary>
/// Database of the accounts. Each record of an account is stored as a row with JSON. Each request is one transaction,
/// which is committed before the answer is sent, so everything that was answered survives a crash of the program.
/// </summary>
public sealed class AccountStore : IDisposable
{
    private readonly AccountFile _file;
    private readonly SqliteConnection _database;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private SqliteTransaction? _transaction;
    private int _initialChangeCount;

    /// <exception cref="DamagedFileException">The accounts can't be read.</exception>
    public AccountStore(string file)
    {
        _file = new AccountFile(file);
        _database = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        _database.Open();
        using var command = _database.CreateCommand();
        command.CommandText = """
            PRAGMA journal_mode = WAL;
            PRAGMA synchronous = NORMAL;
            CREATE TABLE IF NOT EXISTS accounts (id INTEGER PRIMARY KEY AUTOINCREMENT, created INTEGER NOT NULL);
            CREATE TABLE IF NOT EXISTS blocks (account INTEGER NOT NULL, name TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (account, name)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS answers (account INTEGER NOT NULL, place INTEGER NOT NULL, request INTEGER NOT NULL, answer BLOB NOT NULL,
                PRIMARY KEY (account, place)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS marks (kind TEXT NOT NULL, value TEXT NOT NULL, account INTEGER NOT NULL, PRIMARY KEY (kind, value)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS scores (board TEXT NOT NULL, account INTEGER NOT NULL, score INTEGER NOT NULL,
                PRIMARY KEY (board, account)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS scores_by_height ON scores (board, score);
            """;
        command.ExecuteNonQuery();
        _file.StartBackups();
    }

    /// <summary>Damaged file of the accounts that was replaced with its backup; null if the file was intact.</summary>
    public DamagedFile? RestoredFile => _file.RestoredFile;

    /// <summary>Whether the current transaction has changed anything.</summary>
    public bool HasChanged => ChangeCount != _initialChangeCount;

    private int ChangeCount => SQLitePCL.raw.sqlite3_total_changes(_database.Handle);

    public long Create() => (long)Execute("INSERT INTO accounts (created) VALUES (unixepoch()) RETURNING id")!;

    public bool Exists(long accountId) => Execute("SELECT 1 FROM accounts WHERE id = $0", accountId) is not null;

    public bool HasRecords(long accountId) => Execute("SELECT 1 FROM blocks WHERE account = $0 LIMIT 1", accountId) is not null;

    public void Delete(long accountId)
    {
        Execute("DELETE FROM marks WHERE account = $0", accountId);
        Execute("DELETE FROM answers WHERE account = $0", accountId);
        Execute("DELETE FROM scores WHERE account = $0", accountId);
        Execute("DELETE FROM blocks WHERE account = $0", accountId);
        Execute("DELETE FROM accounts WHERE id = $0", accountId);
    }

    public string? ReadRecord(long accountId, string recordName) =>
        (string?)Execute("SELECT json FROM blocks WHERE account = $0 AND name = $1", accountId, recordName);

    public void WriteRecord(long accountId, string recordName, string json) =>
        Execute("INSERT OR REPLACE INTO blocks (account, name, json) VALUES ($0, $1, $2)", accountId, recordName, json);

    /// <summary>Returns the account that has a unique key, such as a name; null if there is none.</summary>
    public long? FindByKey(string kind, string value) =>
        (long?)Execute("SELECT account FROM marks WHERE kind = $0 AND value = $1", kind, value);

    /// <summary>Returns the accounts whose unique key of this kind begins with a prefix, ordered by key.</summary>
    public List<long> FindByPrefix(string kind, string prefix, int limit)
    {
        var accounts = new List<long>();
        using var rows = Prepare("SELECT account FROM marks WHERE kind = $0 AND value >= $1 AND value < $2 ORDER BY value LIMIT $3",
            kind, prefix, prefix + "\U0010FFFF", limit).ExecuteReader();
        while (rows.Read()) accounts.Add(rows.GetInt64(0));
        return accounts;
    }

    /// <summary>Returns the newest accounts, newest first.</summary>
    public List<long> GetNewest(int limit)
    {
        var accounts = new List<long>();
        using var rows = Prepare("SELECT id FROM accounts ORDER BY id DESC LIMIT $0", limit).ExecuteReader();
        while (rows.Read()) accounts.Add(rows.GetInt64(0));
        return accounts;
    }

    public void SetKey(string kind, string value, long accountId) =>
        Execute("INSERT OR REPLACE INTO marks (kind, value, account) VALUES ($0, $1, $2)", kind, value, accountId);

    public void RemoveKey(string kind, string value) => Execute("DELETE FROM marks WHERE kind = $0 AND value = $1", kind, value);

    /// <summary>Sets the account's score on a leaderboard.</summary>
    public void SetScore(string board, long accountId, long score) =>
        Execute("INSERT OR REPLACE INTO scores (board, account, score) VALUES ($0, $1, $2)", board, accountId, score);

    public void ClearBoard(string board) => Execute("DELETE FROM scores WHERE board = $0", board);

    /// <summary>Returns the accounts with scores in a range, both ends inclusive, best first.</summary>
    public List<(long AccountId, long Score)> GetScores(string board, long minScore, long maxScore, int limit)
    {
        var accounts = new List<(long, long)>();
        using var rows = Prepare(
            "SELECT account, score FROM scores WHERE board = $0 AND score BETWEEN $1 AND $2 ORDER BY score DESC, account LIMIT $3", board, minScore,
            maxScore, limit).ExecuteReader();
        while (rows.Read()) accounts.Add((rows.GetInt64(0), rows.GetInt64(1)));
        return accounts;
    }

    /// <summary>Counts the accounts ahead of the given one, and all accounts on the board. With equal scores, older accounts are ahead.</summary>
    public (int Ahead, int Total) CountAhead(string board, long accountId, long score) => (
        (int)(long)Execute("SELECT COUNT(*) FROM scores WHERE board = $0 AND (score > $1 OR score = $1 AND account < $2)", board, score, accountId)!,
        (int)(long)Execute("SELECT COUNT(*) FROM scores WHERE board = $0", board)!);

    /// <summary>Returns the stored answer to a request; null if it wasn't stored, or the request is too old.</summary>
    public byte[]? FindAnswer(long accountId, long requestNumber) =>
        (byte[]?)Execute("SELECT answer FROM answers WHERE account = $0 AND place = $1 AND request = $2", accountId, GetAnswerSlot(requestNumber),
            requestNumber);

    /// <summary>Stores an answer. As request numbers are consecutive, it replaces the oldest one.</summary>
    public void StoreAnswer(long accountId, long requestNumber, byte[] answer) =>
        Execute("INSERT OR REPLACE INTO answers (account, place, request, answer) VALUES ($0, $1, $2, $3)", accountId, GetAnswerSlot(requestNumber),
            requestNumber, answer);

    /// <summary>Runs <paramref name="work"/> in one transaction, which is rolled back if it throws.</summary>
    public void RunInTransaction(Action work)
    {
        using var transaction = _transaction = _database.BeginTransaction(deferred: true);
        try
        {
            _initialChangeCount = ChangeCount;
            work();
            transaction.Commit();
        }
        finally
        {
            _transaction = null;
        }
    }

    public void Dispose()
    {
        foreach (var command in _commands.Values) command.Dispose();
        _database.Dispose();
        _file.Dispose();
    }

    /// <summary>Index at which an answer is stored. There are as many slots as a client can have pending requests.</summary>
    private static long GetAnswerSlot(long requestNumber) => (long)((ulong)requestNumber % UtilityGame.MaxPendingRequests);

    /// <summary>Runs a statement, and returns the first value of the first row, or null.</summary>
    private object? Execute(string sql, params ReadOnlySpan<object> values) => Prepare(sql, values).ExecuteScalar();

    private SqliteCommand Prepare(string sql, params ReadOnlySpan<object> values)
    {
        if (!_commands.TryGetValue(sql, out var command))
        {
            _commands[sql] = command = _database.CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++) command.Parameters.Add(new SqliteParameter("$" + i, null));
        }
        command.Transaction = _transaction;
        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command;
    }
}
