using Microsoft.Data.Sqlite;

namespace Eightfold.Server;

/// <summary>
/// The database file of the accounts. It is checked before the server uses it, and backed up every hour, so that damage
/// costs players at most an hour of progress.
/// </summary>
internal sealed class AccountFile : IDisposable
{
    private const int CorruptErrorCode = 11;
    private const int NotADatabaseErrorCode = 26;

    /// <summary>Suffix for the names of damaged records, which are kept for inspection.</summary>
    public const string DamagedSuffix = " (broken)";

    private readonly PeriodicTimer _backupTimer = new(TimeSpan.FromHours(1));
    private readonly string _path;
    private Task _backupTask = Task.CompletedTask;

    /// <exception cref="DamagedFileException">Neither the file nor its backup can be read.</exception>
    public AccountFile(string path)
    {
        _path = path;
        var isIntact = IsIntact(path);
        if (!isIntact && !IsIntact(BackupPath)) throw new DamagedFileException(path);
        // A write-ahead log is only valid with the database file that it belongs to.
        if (!isIntact || !File.Exists(path)) SafeFile.MoveAside(path + "-wal");
        if (!isIntact)
        {
            RestoredFile = new DamagedFile(path, null, File.GetLastWriteTime(BackupPath));
            SafeFile.RestoreBackup(path);
        }
        SafeFile.RestrictToOwner(path);
        if (isIntact) RepairRecords();
    }

    /// <summary>Damaged file that was replaced with its backup; null if the file was intact.</summary>
    public DamagedFile? RestoredFile { get; }

    private string BackupPath => SafeFile.BackupPath(_path);

    /// <summary>Starts the hourly backups.</summary>
    public void StartBackups() => _backupTask = BackUpHourly();

    /// <summary>Makes a last backup. Call it after the last write.</summary>
    public void Dispose()
    {
        _backupTimer.Dispose();
        _backupTask.Wait();
        Log.Guard(BackUp, "backup of the accounts");
    }

    private bool IsIntact(string path)
    {
        // After a crash, the system can leave an empty file in place of a lost one. A new file has no backup yet.
        if (!File.Exists(path) || new FileInfo(path).Length == 0) return path == _path && !File.Exists(BackupPath);
        try
        {
            return (string?)Execute(path, "PRAGMA quick_check(1)") == "ok";
        }
        catch (SqliteException error) when (error.SqliteErrorCode is CorruptErrorCode or NotADatabaseErrorCode)
        {
            return false;
        }
    }

    /// <summary>
    /// Replaces damaged records in an otherwise intact file with those from the backup. A record that isn't in the
    /// backup starts again with its default values. Other players aren't affected.
    /// </summary>
    private void RepairRecords()
    {
        using var database = Open(_path);
        if (Execute(database, "SELECT 1 FROM sqlite_master WHERE name = 'blocks'") is null
            || Execute(database, "SELECT group_concat(account || ' ' || name, ', ') FROM blocks WHERE NOT json_valid(json) AND name NOT LIKE '%' || $0",
                DamagedSuffix) is not string damaged)
            return;
        Log.Error($"damaged records in {_path} were moved aside: {damaged}");
        Execute(database, "UPDATE OR REPLACE blocks SET name = name || $0 WHERE NOT json_valid(json) AND name NOT LIKE '%' || $0", DamagedSuffix);
        if (!IsIntact(BackupPath)) return;
        Execute(database, "ATTACH $0 AS copy", BackupPath);
        Execute(database, """
            INSERT OR IGNORE INTO blocks (account, name, json) SELECT older.account, older.name, older.json FROM copy.blocks older
            JOIN blocks broken ON broken.account = older.account AND broken.name = older.name || $0 WHERE json_valid(older.json)
            """, DamagedSuffix);
    }

    private async Task BackUpHourly()
    {
        do await Task.Run(() => Log.Guard(BackUp, "backup of the accounts"));
        while (await _backupTimer.WaitForNextTickAsync());
    }

    private void BackUp()
    {
        var tempFile = BackupPath + ".new";
        File.Delete(tempFile);
        SafeFile.RestrictToOwner(tempFile);
        Execute(_path, "VACUUM INTO $0", tempFile);
        File.Move(tempFile, BackupPath, overwrite: true);
    }

    private static object? Execute(string path, string sql, string? value = null)
    {
        using var database = Open(path);
        return Execute(database, sql, value);
    }

    private static SqliteConnection Open(string path)
    {
        var database = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        database.Open();
        return database;
    }

    private static object? Execute(SqliteConnection database, string sql, string? value = null)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        if (value is not null) command.Parameters.AddWithValue("$0", value);
        return command.ExecuteScalar();
    }
}
