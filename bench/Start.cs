using System.Diagnostics;

namespace Eightfold.Bench;

/// <summary>From nothing to the first picture of the title, beside a window in which nothing happens.</summary>
internal sealed class Start() : Measure("start of the program, seconds more than an empty window", 1)
{
    public override double Run()
    {
        // As ./play starts it.
        var game = Path.Combine(AppContext.BaseDirectory, "../../../publish/Desktop/release/Eightfold.dll");
        var (ours, empty) = Medians(7,
            () => Launch(game, "--after", "1"),
            () => Launch(Path.Combine(AppContext.BaseDirectory, "Bench.dll"), EmptyWindow.Command));
        return ours - empty;
    }

    private static void Launch(params string[] words)
    {
        // What sound and graphics drivers have to say isn't part of the result.
        var start = new ProcessStartInfo("dotnet", words) { RedirectStandardError = true };
        using var program = Process.Start(start)!;
        program.BeginErrorReadLine();
        program.WaitForExit();
        if (program.ExitCode != 0) throw new InvalidOperationException($"{words[0]} ended with {program.ExitCode}");
    }
}
