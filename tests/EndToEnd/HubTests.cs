/*
 * Walks one new player through the game, where each step depends on the screen that the previous
 * one left open. Click and WaitFor block until the element can be clicked, so they check the path
 * as well as follow it. The last part restarts the program for the same player.
 */
namespace Eightfold.EndToEnd;

/// <summary>Plays as a new player from the title screen through the first battle to the hub, with a screenshot of each step.</summary>
public sealed class HubTests
{
    [Fact]
    public void NewPlayerReachesHubAfterFirstBattle()
    {
        using var game = new RunningGame(width: 1280, height: 720);
        game.Click("languageButton");
        game.WaitFor("SelectLanguage/board/closeButton");
        game.TakeScreenshot("start/language");
        game.Click("SelectLanguage/board/closeButton");
        game.Click("tabToPlayButton");

        game.WaitFor("dialog");
        game.TakeScreenshot("start/battle_story");
        game.Click("dialog");
        // The dialog ignores a second click right after the first one.
        game.WaitFrames(30);
        game.Click("dialog");
        game.TakeScreenshot("start/battle_keys");
        // The callback runs after four rounds of key presses, before auto-play starts. Fight
        // returns once nextButton can be clicked.
        game.Fight(onFirstEnemies: () => game.TakeScreenshot("start/battle"));
        game.TakeScreenshot("start/victory");
        game.Click("result/buttons/nextButton");

        game.WaitFor("board/fightButton");
        game.TakeScreenshot("start/next_stage");
        game.Click("skipButton");
        game.Click("board/closeButton");
        game.Click("backButton");
        game.WaitFor("campaign");
        game.TakeScreenshot("start/hub");
        game.Click("campaign");
        game.WaitFor("nodes/node");
        game.TakeScreenshot("start/map");
        game.Click("nodes/node");
        game.WaitFor("board/fightButton");
        game.TakeScreenshot("start/stage");
        game.Click("board/closeButton");
        game.Click("backButton");
        foreach (var buttonName in (string[])["growth/equipment", "growth/heroes", "daily/quests"])
        {
            game.Click(buttonName);
            game.Click("backButton");
        }

        game.Minimise();
        // Keeps the user folder, and throws unless the ended program returned 0.
        game.Restart();
        game.Click("tabToPlayButton");
        // Reaching the hub without another first battle shows that the progress was saved.
        game.WaitFor("campaign");
        game.TakeScreenshot("start/hub_again");
        Assert.Equal(0, game.Close());
        // Restart doesn't clear the log, so this covers both runs.
        Assert.Empty(game.Complaints);
    }
}
