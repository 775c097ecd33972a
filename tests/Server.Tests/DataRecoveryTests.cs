/*
 * Damages the server's files between two starts and checks what the next start restores, resets or
 * refuses. LogIn runs a complete server and client session and returns the player's number, so
 * each call is also a restart. A file is accompanied by a ".copy" as its backup, and a damaged one
 * is kept as ".broken".
 */
using Microsoft.Data.Sqlite;

namespace Eightfold.Server.Tests;

/// <summary>Server files damaged by a failing disk, a full disk or manual edits.</summary>
public sealed class DataRecoveryTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    private string AccountsPath => Path.Combine(_folder.Path, "accounts.db");

    public void Dispose()
    {
        _world.Dispose();
        _folder.Dispose();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4096)]
    [InlineData(20_000)]
    public void DamagedAccountsAreRestoredFromTheBackup(int length)
    {
        var account = LogIn(0);
        Damage(AccountsPath, length);
        // The same number proves that the account came from the backup, since the damaged file
        // can't supply it.
        Assert.Equal(account, LogIn(account));
        Assert.Equal(length, new FileInfo(AccountsPath + ".broken").Length);
    }

    /// <summary>Two truncated records in an intact database come from the backup. Without a backup, only they are reset.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DamagedRecordsDontPreventTheLogin(bool hasBackup)
    {
        var account = LogIn(0);
        // The new level must reach the backup as well, because it is expected from there below.
        using (var server = new GameServer(_folder.Options())) server.Accounts.RunAndSave(() => server.Accounts.Open(account)!.Heroes.Heroes[0].Level = 7);
        // Without pooling, disposing the connection releases the file for the server's next start.
        using (var file = new SqliteConnection($"Data Source={AccountsPath};Pooling=False"))
        {
            file.Open();
            using var command = file.CreateCommand();
            // Half of a JSON text can't be parsed, while the database itself stays readable.
            command.CommandText =
                "UPDATE blocks SET json = substr(json, 1, length(json) / 2) WHERE name IN ('PlayerHeroes', 'PlayerStatistics') AND account = " + account;
            Assert.Equal(2, command.ExecuteNonQuery());
        }
        if (!hasBackup) File.Delete(AccountsPath + ".copy");
        // The argument 0 also asserts that the file as a whole was not restored.
        Assert.Equal(account, LogIn(0));
        using var restartedServer = new GameServer(_folder.Options());
        // Level 7 comes from the backup; 1 is the level of a reset hero.
        restartedServer.Accounts.RunAndSave(() => Assert.Equal(hasBackup ? 7 : 1, restartedServer.Accounts.Open(account)!.Heroes.Heroes.Single().Level));
    }

    [Theory]
    [InlineData("accounts.db")]
    [InlineData("secrets.json")]
    public void WithoutABackupDamagedFilesStayUntilTheUserDecides(string name)
    {
        LogIn(0);
        var file = Path.Combine(_folder.Path, name);
        Damage(file, 100);
        Damage(file + ".copy", 100);
        var damagedBytes = File.ReadAllBytes(file);
        // The second attempt shows that a failed start neither repairs nor replaces the file.
        for (var attempt = 0; attempt < 2; attempt++)
            Assert.Equal(file, Assert.Throws<DamagedFileException>(() => new SharedServer(_folder.Options())).Path);
        Assert.Equal(damagedBytes, File.ReadAllBytes(file));

        SafeFile.MoveAside(file);
        LogIn(0);
        Assert.Equal(damagedBytes, File.ReadAllBytes(file + ".broken"));
    }

    /// <summary>A full disk or a lack of permissions is reported at once, without waiting for it to change.</summary>
    [Theory]
    [InlineData("accounts.db")]
    [InlineData("server.ports.new")]
    public void UnwritableFolderIsReportedAtOnceAndCanBeRetried(string name)
    {
        // A folder with the file's name makes it impossible to write the file.
        var blockingFolder = Directory.CreateDirectory(Path.Combine(_folder.Path, name));
        Assert.ThrowsAny<UnauthorizedAccessException>(() => new SharedServer(_folder.Options()));
        blockingFolder.Delete();
        LogIn(0);
    }

    /// <param name="restoredPlayer">Player whose account has to come from the backup; 0 if the file is intact.</param>
    private long LogIn(long restoredPlayer)
    {
        using var server = new GameServer(_folder.Options());
        Assert.Equal(restoredPlayer > 0, server.RestoredFile is not null);
        using var client = new TestClient(server.GamePort, _folder.Path, "somebody");
        client.Connect();
        _world.StepUntil(() => client.Login.PlayerId > 0);
        return client.Login.PlayerId;
    }

    private static void Damage(string file, int length)
    {
        var bytes = File.ReadAllBytes(file)[..length];
        // Keeps the first half and overwrites the rest: with length 100, bytes 0 to 49 stay and 50
        // to 99 become random. The fixed seed repeats the same damage in each run. The file must
        // have at least the given length.
        new Random(5).NextBytes(bytes.AsSpan(length / 2));
        File.WriteAllBytes(file, bytes);
    }
}
