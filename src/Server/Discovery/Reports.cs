namespace Eightfold.Server;

/// <summary>Keeps what the players' games and the players themselves report, a line each, for developers to read.</summary>
internal sealed class Reports(string file)
{
    /// <summary>Whoever sends more than this has told enough.</summary>
    private const long LongestFile = 16 << 20;

    private readonly Lock _writing = new();

    public void Keep(object report)
    {
        // Written anew, it is one line and nothing else.
        var line = Json.Write(report);
        lock (_writing)
        {
            SafeFile.KeepPrivate(file);
            if (new FileInfo(file).Length < LongestFile) File.AppendAllText(file, line + "\n");
        }
    }
}
