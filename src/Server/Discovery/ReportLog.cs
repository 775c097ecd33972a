namespace Eightfold.Server;

/// <summary>Log file for error reports and player feedback, one line each.</summary>
internal sealed class ReportLog(string file)
{
    /// <summary>Maximum file size. Further reports are dropped.</summary>
    private const long MaxFileSize = 16 << 20;

    private readonly Lock _lock = new();

    public void Append(object report)
    {
        // JSON is written without line breaks, so each report is a single line.
        var line = Json.Write(report);
        lock (_lock)
        {
            SafeFile.RestrictToOwner(file);
            if (new FileInfo(file).Length < MaxFileSize) File.AppendAllText(file, line + "\n");
        }
    }
}
