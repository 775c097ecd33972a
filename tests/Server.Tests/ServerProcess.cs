using System.Diagnostics;

namespace Eightfold.Server.Tests;

/// <summary>Server in a separate process, so that tests can kill it or limit its open files.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process _process;

    /// <param name="maxOpenFiles">Maximum number of open files, including connections.</param>
    public ServerProcess(string folder, int maxOpenFiles = 4000)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Eightfold.dll");
        _process = Process.Start(new ProcessStartInfo("sh",
            ["-c", $"ulimit -n {maxOpenFiles}; exec dotnet \"$0\" \"$@\"", program,
                "--developer", "--serve", "127.0.0.1:0", "--user", folder, "--content", TestWorld.ContentFolder])
        {
            RedirectStandardOutput = true,
        })!;
        Address = _process.StandardOutput.ReadLine()!.Split(' ')[^1];
        Port = FetchConfiguration().Environments[0].GamePort;
    }

    /// <summary>Host and port for HTTP requests, such as for the client's configuration.</summary>
    public string Address { get; }

    public int Port { get; }

    public ServerEnvironmentList FetchConfiguration()
    {
        using var http = new HttpClient { Timeout = TimeSpan.FromSeconds(30) };
        return Json.Read<ServerEnvironmentList>(http.GetStringAsync($"http://{Address}/remote/config?key=test").Result)!;
    }

    public void Kill()
    {
        _process.Kill();
        _process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        _process.Dispose();
    }
}
