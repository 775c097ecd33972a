namespace Eightfold.EndToEnd;

/// <summary>The way of a new player from the title to the hub and into its screens, with a picture of each station.</summary>
public sealed class HubTests
{
    [Fact]
    public void Two_taps_lead_to_the_hub_and_one_to_each_of_its_screens()
    {
        using var game = new RunningGame();
        game.Tap("languageButton");
        game.WaitFor("SelectLanguage/board/closeButton");
        game.TakePicture("start/language");
        game.Tap("SelectLanguage/board/closeButton");
        game.Tap("tabToPlayButton");

        game.WaitFor("campaign");
        game.TakePicture("start/hub");
        foreach (var entry in (string[])["campaign", "modes/tower", "growth/heroes"])
        {
            game.Tap(entry);
            game.Tap("backButton");
        }
        game.Press("Escape");
        game.WaitFor("yesButton");
        game.TakePicture("start/leave");
        game.Tap("yesButton");
        Assert.Equal(0, game.Close());
        Assert.Empty(game.Complaints);
    }
}
