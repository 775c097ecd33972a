using System.Diagnostics;

namespace Eightfold.EndToEnd;

/// <summary>What a new player sees first.</summary>
public sealed class StartTests
{
    [Fact]
    public void Title_invites_to_play_and_the_program_ends_well_with_its_session()
    {
        using var game = new RunningGame();
        game.WaitFor("tabToPlayButton");
        game.TakePicture("title");
        Assert.Empty(game.Complaints);
        Assert.Equal(0, game.EndSession());
    }

    /// <summary>As over a line that carries only text.</summary>
    [Fact]
    public void Where_no_window_can_be_the_program_says_so()
    {
        var user = Directory.CreateTempSubdirectory("eightfold-test-");
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Eightfold.dll"), "--user", user.FullName])
        {
            RedirectStandardError = true
        };
        start.Environment.Remove("DISPLAY");
        using var program = Process.Start(start)!;
        Assert.Contains("No window could be opened", program.StandardError.ReadToEnd());
        program.WaitForExit();
        Assert.Equal(1, program.ExitCode);
        user.Delete(recursive: true);
    }
}
