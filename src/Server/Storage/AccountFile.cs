using Microsoft.Data.Sqlite;

namespace Eightfold.Server;

/// <summary>
/// The file that the accounts lie in. It is looked through before the server uses it, and copied while it does, so that
/// damage costs the players an hour and not their heroes.
/// </summary>
internal sealed class AccountFile : IDisposable
{
    private const int IsCorrupt = 11;
    private const int IsNoDatabase = 26;

    /// <summary>Follows the name of a record that couldn't be read: it stays for whoever wants to look at it.</summary>
    public const string Broken = " (broken)";

    private readonly PeriodicTimer _hours = new(TimeSpan.FromHours(1));
    private readonly string _path;
    private Task _copying = Task.CompletedTask;

    /// <exception cref="DamagedFileException">It can't be read, and neither can its copy.</exception>
    public AccountFile(string path)
    {
        _path = path;
        var isWhole = IsWhole(path);
        if (!isWhole && !IsWhole(Copy)) throw new DamagedFileException(path);
        // What was written last into one file is nothing for another.
        if (!isWhole || !File.Exists(path)) SafeFile.BeginAnew(path + "-wal");
        if (!isWhole)
        {
            Restored = new DamagedFile(path, null, File.GetLastWriteTime(Copy));
            SafeFile.TakeCopy(path);
        }
        SafeFile.KeepPrivate(path);
        if (isWhole) MendRecords();
    }

    /// <summary>Tells that the copy has taken the place of a damaged file; null when all is well.</summary>
    public DamagedFile? Restored { get; }

    private string Copy => SafeFile.CopyOf(_path);

    /// <summary>From now on there is a copy that is never older than an hour.</summary>
    public void KeepCopy() => _copying = CopyHourly();

    /// <summary>Once nobody writes any more.</summary>
    public void Dispose()
    {
        _hours.Dispose();
        _copying.Wait();
        Log.Guard(MakeCopy, "copy of the accounts");
    }

    private bool IsWhole(string path)
    {
        // The system leaves an empty file where it lost one; a new one has no copy yet.
        if (!File.Exists(path) || new FileInfo(path).Length == 0) return path == _path && !File.Exists(Copy);
        try
        {
            return (string?)Ask(path, "PRAGMA quick_check(1)") == "ok";
        }
        catch (SqliteException error) when (error.SqliteErrorCode is IsCorrupt or IsNoDatabase)
        {
            return false;
        }
    }

    /// <summary>A record can be spoiled in a file that is whole. Its player gets it as the copy knows it, or begins it anew; nobody else notices.</summary>
    private void MendRecords()
    {
        using var database = Open(_path);
        if (Ask(database, "SELECT 1 FROM sqlite_master WHERE name = 'blocks'") is null
            || Ask(database, "SELECT group_concat(account || ' ' || name, ', ') FROM blocks WHERE NOT json_valid(json) AND name NOT LIKE '%' || $0",
                Broken) is not string spoiled) return;
        Log.Error($"records in {_path} are damaged, and put aside: {spoiled}");
        Ask(database, "UPDATE OR REPLACE blocks SET name = name || $0 WHERE NOT json_valid(json) AND name NOT LIKE '%' || $0", Broken);
        if (!IsWhole(Copy)) return;
        Ask(database, "ATTACH $0 AS copy", Copy);
        Ask(database, """
            INSERT OR IGNORE INTO blocks (account, name, json) SELECT older.account, older.name, older.json FROM copy.blocks older
            JOIN blocks broken ON broken.account = older.account AND broken.name = older.name || $0 WHERE json_valid(older.json)
            """, Broken);
    }

    private async Task CopyHourly()
    {
        do await Task.Run(() => Log.Guard(MakeCopy, "copy of the accounts"));
        while (await _hours.WaitForNextTickAsync());
    }

    private void MakeCopy()
    {
        var draft = Copy + ".new";
        File.Delete(draft);
        SafeFile.KeepPrivate(draft);
        Ask(_path, "VACUUM INTO $0", draft);
        File.Move(draft, Copy, overwrite: true);
    }

    private static object? Ask(string path, string sql, string? value = null)
    {
        using var database = Open(path);
        return Ask(database, sql, value);
    }

    private static SqliteConnection Open(string path)
    {
        var database = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        database.Open();
        return database;
    }

    private static object? Ask(SqliteConnection database, string sql, string? value = null)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        if (value is not null) command.Parameters.AddWithValue("$0", value);
        return command.ExecuteScalar();
    }
}
