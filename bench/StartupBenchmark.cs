using System.Diagnostics;

namespace Eightfold.Bench;

/// <summary>Time until the game shows the first frame of the title screen, minus the time that a program with an empty window takes.</summary>
internal sealed class StartupBenchmark() : Benchmark("start of the program, seconds more than an empty window", 1)
{
    public override double Run()
    {
        // As ./play starts it.
        var game = Path.Combine(AppContext.BaseDirectory, "../../../publish/Desktop/release/Eightfold.dll");
        var (gameSeconds, emptySeconds) = Medians(7,
            () => Launch(game, "--after", "1"),
            () => Launch(Path.Combine(AppContext.BaseDirectory, "Bench.dll"), EmptyWindow.Command));
        return gameSeconds - emptySeconds;
    }

    private static void Launch(params string[] arguments)
    {
        // Hides the messages of sound and graphics drivers.
        var start = new ProcessStartInfo("dotnet", arguments) { RedirectStandardError = true };
        using var program = Process.Start(start)!;
        program.BeginErrorReadLine();
        program.WaitForExit();
        if (program.ExitCode != 0) throw new InvalidOperationException($"{arguments[0]} ended with {program.ExitCode}");
    }
}
