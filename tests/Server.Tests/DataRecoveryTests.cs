using Microsoft.Data.Sqlite;

namespace Eightfold.Server.Tests;

/// <summary>Server files damaged by a failing disk, a full disk or manual edits.</summary>
public sealed class DataRecoveryTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    private string Accounts => Path.Combine(_folder.Path, "accounts.db");

    public void Dispose()
    {
        _world.Dispose();
        _folder.Dispose();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4096)]
    [InlineData(20_000)]
    public void DamagedAccountsComeBackFromTheirCopy(int length)
    {
        var account = Play(0);
        Spoil(Accounts, length);
        Assert.Equal(account, Play(account));
        Assert.Equal(length, new FileInfo(Accounts + ".broken").Length);
    }

    /// <summary>Two truncated records in an intact database come from the backup. Without a backup, only they are reset.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OneDamagedRecordKeepsNobodyOut(bool hasCopy)
    {
        var account = Play(0);
        using (var server = new GameServer(_folder.Options())) server.Accounts.Change(() => server.Accounts.Open(account)!.Heroes.Heroes[0].Level = 7);
        using (var file = new SqliteConnection($"Data Source={Accounts};Pooling=False"))
        {
            file.Open();
            using var spoil = file.CreateCommand();
            spoil.CommandText =
                "UPDATE blocks SET json = substr(json, 1, length(json) / 2) WHERE name IN ('PlayerHeroes', 'PlayerStatistics') AND account = " + account;
            Assert.Equal(2, spoil.ExecuteNonQuery());
        }
        if (!hasCopy) File.Delete(Accounts + ".copy");
        Assert.Equal(account, Play(0));
        using var again = new GameServer(_folder.Options());
        again.Accounts.Change(() => Assert.Equal(hasCopy ? 7 : 1, again.Accounts.Open(account)!.Heroes.Heroes.Single().Level));
    }

    [Theory]
    [InlineData("accounts.db")]
    [InlineData("secrets.json")]
    public void WithoutACopyNothingIsTouchedUntilSomebodyDecides(string name)
    {
        Play(0);
        var file = Path.Combine(_folder.Path, name);
        Spoil(file, 100);
        Spoil(file + ".copy", 100);
        var left = File.ReadAllBytes(file);
        for (var attempt = 0; attempt < 2; attempt++)
            Assert.Equal(file, Assert.Throws<DamagedFileException>(() => new SharedServer(_folder.Options())).Path);
        Assert.Equal(left, File.ReadAllBytes(file));

        SafeFile.MoveAside(file);
        Play(0);
        Assert.Equal(left, File.ReadAllBytes(file + ".broken"));
    }

    /// <summary>A full disk or a lack of permissions is reported at once, without waiting for it to change.</summary>
    [Theory]
    [InlineData("accounts.db")]
    [InlineData("server.ports.new")]
    public void WhereNothingCanBeKeptThatIsSaidAtOnceAndCanBeTriedAgain(string name)
    {
        var taken = Directory.CreateDirectory(Path.Combine(_folder.Path, name));
        Assert.ThrowsAny<UnauthorizedAccessException>(() => new SharedServer(_folder.Options()));
        taken.Delete();
        Play(0);
    }

    /// <param name="expected">Player whose account has to come from the backup; 0 if the file is intact.</param>
    private long Play(long expected)
    {
        using var server = new GameServer(_folder.Options());
        Assert.Equal(expected > 0, server.Restored is not null);
        using var client = new TestClient(server.Port, _folder.Path, "somebody");
        client.Connect();
        _world.StepUntil(() => client.Login.PlayerId > 0);
        return client.Login.PlayerId;
    }

    private static void Spoil(string file, int length)
    {
        var bytes = File.ReadAllBytes(file)[..length];
        new Random(5).NextBytes(bytes.AsSpan(length / 2));
        File.WriteAllBytes(file, bytes);
    }
}
