namespace Eightfold.Server.Tests;

public sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("eightfold").FullName;

    /// <summary>A server that keeps its accounts here. Its day and its luck are the same each time.</summary>
    public ServerOptions Options(TimeProvider? clock = null) => new(Path, TestWorld.ContentFolder)
    {
        Port = OwnPort.Next(), ConfigurationPort = OwnPort.Next(), Clock = clock ?? new SetClock("2026-07-08"), Random = new Random(1),
    };

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
