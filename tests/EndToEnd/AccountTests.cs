/*
 * Drives the real program from the account scene: each action button must leave client and server
 * in agreement, then each part of the account must open under its own title. The waits double as
 * assertions, since WaitForText throws when the text doesn't appear in time.
 */
namespace Eightfold.EndToEnd;

public class AccountTests
{
    /// <summary>Performs sample actions, and compares the accounts of client and server after each.</summary>
    [Fact]
    public void ClientAndServerKeepTheSameAccount()
    {
        using var game = new RunningGame("account");
        game.WaitForText("recordPanel/title", "PROFILE");
        game.Click("playButton");
        // WaitForText looks for contained text, so any level number after "level " passes.
        game.WaitForText("recordPanel/body/list/view/content/line/value", "level ");
        foreach (var action in (string[])["questsButton", "mailsButton", "heroButton", "levelsButton"])
        {
            game.Click(action);
            game.WaitForText("recordPanel/agreement", "Client and server agree");
            game.TakeScreenshot($"account/{action}");
            // Closes the popups with rewards.
            for (var i = 0; i < 3; i++) game.PressKey("Escape");
        }
        foreach (var part in (string[])["HEROES", "BAG", "CAMPAIGN", "MODES", "QUESTS", "ACHIEVEMENTS", "MAIL", "FRIENDS", "SHOP", "OFFERS", "EVENTS", "BOARDS",
            "STATISTICS", "SERVER, DEVICE", "PROFILE"])
        {
            game.Click($"partsPanel/body/list/view/content/{part}");
            game.WaitForText("recordPanel/title", part);
            game.TakeScreenshot($"account/{part.ToLowerInvariant()}");
        }
        // Nothing here calls Load, which clears the log, so this covers the whole run.
        Assert.Empty(game.Complaints);
    }
}
