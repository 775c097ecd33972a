namespace Eightfold.EndToEnd;

/// <summary>What a new player sees first.</summary>
public sealed class StartTests
{
    [Fact]
    public void Title_invites_to_play_and_the_program_ends_well()
    {
        using var game = new RunningGame();
        game.WaitFor("tabToPlayButton");
        game.TakePicture("title");
        Assert.Empty(game.Complaints);
        Assert.Equal(0, game.Close());
    }
}
