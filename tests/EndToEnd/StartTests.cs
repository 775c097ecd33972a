using System.Diagnostics;

namespace Eightfold.EndToEnd;

/// <summary>Start and end of the program.</summary>
public sealed class StartTests
{
    [Fact]
    public void TitleAppearsAndProgramExitsCleanlyWhenSessionEnds()
    {
        using var game = new RunningGame();
        game.WaitFor("tabToPlayButton");
        game.TakeScreenshot("title");
        Assert.Empty(game.Complaints);
        Assert.Equal(0, game.EndSession());
    }

    /// <summary>For example in a text-only SSH session. The message has to appear even if the user's settings can't be stored.</summary>
    [Fact]
    public void MissingDisplayIsReported()
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Eightfold.dll")]) { RedirectStandardError = true };
        start.Environment.Remove("DISPLAY");
        start.Environment.Remove("XDG_CONFIG_HOME");
        start.Environment["HOME"] = "/dev/null/nowhere";
        using var program = Process.Start(start)!;
        Assert.Contains("No window could be opened", program.StandardError.ReadToEnd());
        program.WaitForExit();
        Assert.Equal(1, program.ExitCode);
    }
}
