namespace Eightfold.Server.Tests;

public sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("eightfold").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
