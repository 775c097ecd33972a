using Microsoft.Data.Sqlite;

namespace Eightfold.Server;

/// <summary>
/// The accounts on disk: a row for each block, the JSON that the client gets. Whatever was answered survives a crash
/// of the program, since each request is one transaction that ends before its answer leaves.
/// </summary>
public sealed class AccountStore : IDisposable
{
    private readonly AccountFile _file;
    private readonly SqliteConnection _database;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private SqliteTransaction? _transaction;
    private int _changesBefore;

    /// <exception cref="DamagedFileException">They can't be read.</exception>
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
            CREATE TABLE IF NOT EXISTS answers (account INTEGER NOT NULL, place INTEGER NOT NULL, request INTEGER NOT NULL, answer BLOB NOT NULL, PRIMARY KEY (account, place)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS marks (kind TEXT NOT NULL, value TEXT NOT NULL, account INTEGER NOT NULL, PRIMARY KEY (kind, value)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS scores (board TEXT NOT NULL, account INTEGER NOT NULL, score INTEGER NOT NULL, PRIMARY KEY (board, account)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS scores_by_height ON scores (board, score);
            """;
        command.ExecuteNonQuery();
        _file.KeepCopy();
    }

    /// <inheritdoc cref="AccountFile.Restored"/>
    public DamagedFile? Restored => _file.Restored;

    /// <summary>The transaction that runs has changed something.</summary>
    public bool HasWritten => Changes != _changesBefore;

    private int Changes => SQLitePCL.raw.sqlite3_total_changes(_database.Handle);

    public long Create() => (long)Ask("INSERT INTO accounts (created) VALUES (unixepoch()) RETURNING id")!;

    public bool Exists(long account) => Ask("SELECT 1 FROM accounts WHERE id = $0", account) is not null;

    public void Delete(long account)
    {
        Ask("DELETE FROM marks WHERE account = $0", account);
        Ask("DELETE FROM answers WHERE account = $0", account);
        Ask("DELETE FROM scores WHERE account = $0", account);
        Ask("DELETE FROM blocks WHERE account = $0", account);
        Ask("DELETE FROM accounts WHERE id = $0", account);
    }

    public string? Read(long account, string block) =>
        (string?)Ask("SELECT json FROM blocks WHERE account = $0 AND name = $1", account, block);

    public void Write(long account, string block, string json) =>
        Ask("INSERT OR REPLACE INTO blocks (account, name, json) VALUES ($0, $1, $2)", account, block, json);

    public long? Find(string kind, string value) =>
        (long?)Ask("SELECT account FROM marks WHERE kind = $0 AND value = $1", kind, value);

    /// <summary>Who bears a mark that begins like this.</summary>
    public List<long> FindAll(string kind, string beginning, int most)
    {
        var accounts = new List<long>();
        using var rows = Prepare("SELECT account FROM marks WHERE kind = $0 AND value >= $1 AND value < $2 ORDER BY value LIMIT $3",
            kind, beginning, beginning + "\U0010FFFF", most).ExecuteReader();
        while (rows.Read()) accounts.Add(rows.GetInt64(0));
        return accounts;
    }

    /// <summary>Who came last, the newest first.</summary>
    public List<long> Newest(int most)
    {
        var accounts = new List<long>();
        using var rows = Prepare("SELECT id FROM accounts ORDER BY id DESC LIMIT $0", most).ExecuteReader();
        while (rows.Read()) accounts.Add(rows.GetInt64(0));
        return accounts;
    }

    public void Mark(string kind, string value, long account) =>
        Ask("INSERT OR REPLACE INTO marks (kind, value, account) VALUES ($0, $1, $2)", kind, value, account);

    public void Unmark(string kind, string value) => Ask("DELETE FROM marks WHERE kind = $0 AND value = $1", kind, value);

    /// <summary>Where the account stands on a board of the best.</summary>
    public void Rank(string board, long account, long score) =>
        Ask("INSERT OR REPLACE INTO scores (board, account, score) VALUES ($0, $1, $2)", board, account, score);

    public void ClearBoard(string board) => Ask("DELETE FROM scores WHERE board = $0", board);

    /// <summary>Who stands on a board between two scores, both included; the best first.</summary>
    public List<(long Account, long Score)> Ranked(string board, long from, long to, int most)
    {
        var accounts = new List<(long, long)>();
        using var rows = Prepare(
            "SELECT account, score FROM scores WHERE board = $0 AND score BETWEEN $1 AND $2 ORDER BY score DESC, account LIMIT $3", board, from,
            to, most).ExecuteReader();
        while (rows.Read()) accounts.Add((rows.GetInt64(0), rows.GetInt64(1)));
        return accounts;
    }

    /// <summary>How many stand before an account that has this score, the older ones of equals too, and how many there are.</summary>
    public (int Before, int All) Before(string board, long account, long score) => (
        (int)(long)Ask("SELECT COUNT(*) FROM scores WHERE board = $0 AND (score > $1 OR score = $1 AND account < $2)", board, score, account)!,
        (int)(long)Ask("SELECT COUNT(*) FROM scores WHERE board = $0", board)!);

    /// <summary>What the account was answered to the request of this number; null when it changed nothing or is long ago.</summary>
    public byte[]? FindAnswer(long account, long request) =>
        (byte[]?)Ask("SELECT answer FROM answers WHERE account = $0 AND place = $1 AND request = $2", account, Place(request), request);

    /// <summary>Numbers follow one another: the oldest answer gives way.</summary>
    public void KeepAnswer(long account, long request, byte[] answer) =>
        Ask("INSERT OR REPLACE INTO answers (account, place, request, answer) VALUES ($0, $1, $2, $3)", account, Place(request), request, answer);

    /// <summary>All that <paramref name="work"/> writes is kept, or nothing of it when it throws.</summary>
    public void InOneTransaction(Action work)
    {
        using var transaction = _transaction = _database.BeginTransaction(deferred: true);
        try
        {
            _changesBefore = Changes;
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

    /// <summary>As many are kept for an account as a client waits for.</summary>
    private static long Place(long request) => (long)((ulong)request % UtilityGame.MostRequests);

    /// <summary>The first value of the first row, or null.</summary>
    private object? Ask(string sql, params ReadOnlySpan<object> values) => Prepare(sql, values).ExecuteScalar();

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
