using System.Text;
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Keeps what goes wrong at the players', a line each, for developers to read.</summary>
internal sealed class ErrorReports(string file)
{
    /// <summary>Whoever sends more than this has told enough.</summary>
    private const long LongestFile = 16 << 20;

    private readonly Lock _writing = new();

    public void Take(byte[] sent)
    {
        try
        {
            // Read and written anew, it is one line and nothing else.
            if (Json.Read<GameLog>(Encoding.ASCII.GetString(sent)) is { } report) Keep(Json.Write(report));
        }
        catch (JsonException)
        {
            // Not from a client of ours.
        }
    }

    private void Keep(string line)
    {
        lock (_writing)
        {
            SafeFile.KeepPrivate(file);
            if (new FileInfo(file).Length < LongestFile) File.AppendAllText(file, line + "\n");
        }
    }
}
