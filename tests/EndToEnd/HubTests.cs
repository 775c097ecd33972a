namespace Eightfold.EndToEnd;

/// <summary>Plays as a new player from the title screen through the first battle to the hub, with a screenshot of each step.</summary>
public sealed class HubTests
{
    [Fact]
    public void A_new_player_fights_first_and_then_finds_the_hub()
    {
        using var game = new RunningGame(width: 1280, height: 720);
        game.Tap("languageButton");
        game.WaitFor("SelectLanguage/board/closeButton");
        game.TakePicture("start/language");
        game.Tap("SelectLanguage/board/closeButton");
        game.Tap("tabToPlayButton");

        game.WaitFor("dialog");
        game.TakePicture("start/battle_story");
        game.Tap("dialog");
        // The dialog ignores a second click right after the first one.
        game.LetPass(30);
        game.Tap("dialog");
        game.TakePicture("start/battle_keys");
        game.Fight(inTheMiddle: () => game.TakePicture("start/battle"));
        game.TakePicture("start/victory");
        game.Tap("result/buttons/nextButton");

        game.WaitFor("board/fightButton");
        game.TakePicture("start/next_stage");
        game.Tap("skipButton");
        game.Tap("board/closeButton");
        game.Tap("backButton");
        game.WaitFor("campaign");
        game.TakePicture("start/hub");
        game.Tap("campaign");
        game.WaitFor("nodes/node");
        game.TakePicture("start/map");
        game.Tap("nodes/node");
        game.WaitFor("board/fightButton");
        game.TakePicture("start/stage");
        game.Tap("board/closeButton");
        game.Tap("backButton");
        foreach (var entry in (string[])["growth/equipment", "growth/heroes", "daily/quests"])
        {
            game.Tap(entry);
            game.Tap("backButton");
        }

        game.Minimise();
        game.StartAgain();
        game.Tap("tabToPlayButton");
        game.WaitFor("campaign");
        game.TakePicture("start/hub_again");
        Assert.Equal(0, game.Close());
        Assert.Empty(game.Complaints);
    }
}
