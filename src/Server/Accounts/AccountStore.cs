/*
 * Keeps JSON blocks in SQLite, keyed by account id and block name, through one connection that
 * stays open until Dispose. The constructor creates missing tables before it prepares the two
 * commands that Read and Write reuse with new parameter values. InOneTransaction wraps the work of
 * a request, so that its reads, writes and newly created accounts share one commit.
 */
using Microsoft.Data.Sqlite;

namespace Eightfold.Server;

/// <summary>
/// The accounts on disk: a row for each block, the JSON that the client gets. Whatever was answered survives a crash
/// of the program, since each request is one transaction that ends before its answer leaves.
/// </summary>
public sealed class AccountStore : IDisposable
{
    private readonly SqliteConnection _database;
    private readonly SqliteCommand _read;
    private readonly SqliteCommand _write;

    public AccountStore(string file)
    {
        // Without pooling, Dispose closes the database file instead of leaving the connection open
        // for reuse.
        _database = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        _database.Open();
        // With WAL and NORMAL, a commit survives a crash of the process, but a power failure may
        // undo the latest ones.
        Run("""
            PRAGMA journal_mode = WAL;
            PRAGMA synchronous = NORMAL;
            CREATE TABLE IF NOT EXISTS accounts (id INTEGER PRIMARY KEY AUTOINCREMENT, created INTEGER NOT NULL);
            CREATE TABLE IF NOT EXISTS blocks (account INTEGER NOT NULL, name TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (account, name)) WITHOUT ROWID;
            """);
        _read = Prepare("SELECT json FROM blocks WHERE account = $account AND name = $name", "$account", "$name");
        _write = Prepare("INSERT OR REPLACE INTO blocks (account, name, json) VALUES ($account, $name, $json)", "$account", "$name", "$json");
    }

    public long Create()
    {
        using var command = _database.CreateCommand();
        command.CommandText = "INSERT INTO accounts (created) VALUES (unixepoch()) RETURNING id";
        return (long)command.ExecuteScalar()!;
    }

    public bool Exists(long account)
    {
        using var command = _database.CreateCommand();
        command.CommandText = "SELECT 1 FROM accounts WHERE id = $id";
        command.Parameters.AddWithValue("$id", account);
        return command.ExecuteScalar() is not null;
    }

    /// <summary>
    /// Null when the account has no such block; the json column itself can't hold null.
    /// </summary>
    public string? Read(long account, string block)
    {
        _read.Parameters[0].Value = account;
        _read.Parameters[1].Value = block;
        return (string?)_read.ExecuteScalar();
    }

    /// <summary>
    /// The primary key of account and name makes this replace an earlier block.
    /// </summary>
    public void Write(long account, string block, string json)
    {
        _write.Parameters[0].Value = account;
        _write.Parameters[1].Value = block;
        _write.Parameters[2].Value = json;
        _write.ExecuteNonQuery();
    }

    /// <summary>All that <paramref name="work"/> writes is kept, or nothing of it when it throws.</summary>
    public void InOneTransaction(Action work)
    {
        using var transaction = _database.BeginTransaction();
        // Commands created during a transaction join it by themselves, but these two were created
        // before it and must be assigned.
        _read.Transaction = _write.Transaction = transaction;
        work();
        // If work throws, this is skipped, and disposing the transaction rolls everything back.
        transaction.Commit();
    }

    public void Dispose() => _database.Dispose();

    private void Run(string sql)
    {
        using var command = _database.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>
    /// The order of the names sets the indexes by which Read and Write fill in values.
    /// </summary>
    private SqliteCommand Prepare(string sql, params ReadOnlySpan<string> parameters)
    {
        var command = _database.CreateCommand();
        command.CommandText = sql;
        foreach (var parameter in parameters) command.Parameters.Add(new SqliteParameter(parameter, null));
        return command;
    }
}
