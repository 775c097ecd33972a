/*
 * Runs the game's client against a real server and operates the popups with simulated input.
 * Answers are handled while the game is stepped, so the tests step until a condition holds before
 * they check anything. BasicInfo is the client's view of the account, and ReadServer looks at the
 * server's, so that a change is checked on both sides.
 */
namespace Eightfold.Server.Tests;

/// <summary>Name, avatar and daily reward, through the popups and a real server.</summary>
public sealed class ProfileTests : ClientServerTestBase
{
    /// <summary>
    /// Looked up at each use and not kept, and null as long as no data has been loaded.
    /// </summary>
    private static PlayerBasicInfo BasicInfo => DataAccountPlayer.PlayerBasicInfo!;

    [Fact]
    public void PastedNameIsCleanedAndRefusedNameIsNotSaved()
    {
        using var server = StartServer();
        LogIn();
        var panels = CreateMenuCanvas();
        var (oldName, oldAvatar) = (BasicInfo.Name, BasicInfo.AvatarId);
        var results = new List<LogicCode>();
        // Markup, a name that is too short, and an invisible zero-width space inside a word.
        foreach (var invalidName in (string[])["<b>Bold</b>", "x", "Em\u200Bber"]) AccountDataHandler.SetName(invalidName, results.Add);
        Game.StepUntil(() => results.Count == 3);
        Assert.All(results, result => Assert.Equal(LogicCode.PLAYER_NAME_FORMAT_INVALID, result));
        // The callback is for success and must not run. The refusal opens a dialog instead, which
        // has to be closed before the popup is used.
        AccountDataHandler.SetAvatar(9999, () => Assert.Fail("taken"));
        CloseErrorMessage();
        Assert.Equal((oldName, oldAvatar), (BasicInfo.Name, BasicInfo.AvatarId));
        Assert.Equal((oldName, oldAvatar), ReadServer());

        var popup = panels.OpenOver(PanelType.SelectName)!;
        Game.Step(30);
        var field = popup.Object.GetInChildren<InputField>()!;
        // The name of an arena bot counts as taken.
        field.Value = server.ArenaLeaderboard.Bots[7].PlayerName;
        Confirm();
        // The reason is shown below the input field.
        var texts = new List<Text>();
        // The texts are collected once, so the one for the reason has to be active before the
        // answer arrives.
        popup.Object.GetAllInChildren(texts, includeInactive: false);
        Game.StepUntil(() => texts.Exists(text => text.Content == LogicCode.PLAYER_NAME_ALREADY_EXISTED.Localize()));
        Assert.Equal(PanelType.SelectName, panels.CurrentPanel);

        field.Value = "";
        // Without the focus, the pasted text wouldn't reach the field.
        World.Pointers.Focus.Set(field);
        // Spaces, brackets, signs and the line break are dropped, but the letter of the tag stays,
        // which explains the double b below.
        World.Input.Clipboard = " Em<b>ber @wake!\n";
        Game.Input.Hold(Key.Control);
        Game.Input.Hold(Key.V);
        Game.Step(2);
        Game.Input.Release(Key.Control);
        Game.Input.Release(Key.V);
        Assert.Equal("Embberwake", field.Value);
        Confirm();
        Game.StepUntil(() => BasicInfo.Name == "Embberwake");
        Assert.Equal("Embberwake", ReadServer().Name);

        (string Name, int Avatar) ReadServer()
        {
            var info = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Info;
            return (info.Name, info.AvatarId);
        }

        void Confirm()
        {
            ((ModuleUISelectName)popup).Confirm();
            // The popup asks once more, and the name is sent after the second confirmation.
            World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        }

        void CloseErrorMessage()
        {
            Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
            panels.CloseCurrent();
            Game.Step(30);
        }
    }

    [Fact]
    public void TenQuickTapsClaimOneReward()
    {
        using var server = StartServer();
        LogIn();
        var panels = CreateMenuCanvas();
        AccountDataHandler.RequestParts(PlayerDataType.DAILY_LOGIN);
        Game.StepUntil(() => DataAccountPlayer.PlayerDailyLogin is not null);
        // A new player is at the first step. The later cast expects its reward to be money.
        var todaysReward = AssetPaths.DailyRewards.Get()!.Steps[0].Rewards[0];
        var previousAmount = BasicInfo.GetMoney((MoneyType)todaysReward.Id);
        var claim = panels.OpenOver(PanelType.DailyReward)!.Object.Child("board/buttonClaim")!.Get<Image>()!;
        Game.Step(30);
        // Taps need screen coordinates, so the button's centre goes from its own space through the
        // world to the screen.
        var position = claim.Canvas!.Camera.ToScreen(claim.Rect.Area.Transformed(claim.Rect.ToWorld2D).Center);
        // Pressing and lifting take a step each, so that the game sees ten separate taps. The loop
        // doesn't wait for an answer in between.
        for (var i = 0; i < 10; i++)
        {
            Game.Input.PressAt(position.X, position.Y);
            Game.Step();
            Game.Input.Lift();
            Game.Step();
        }
        Game.StepUntil(() => !DataAccountPlayer.PlayerDailyLogin!.CanClaim);
        // Gives late answers time to arrive, since a second reward or an error dialog could still
        // follow the first success.
        Game.Step(120);
        Assert.Equal(previousAmount + todaysReward.Value, BasicInfo.GetMoney((MoneyType)todaysReward.Id));
        Assert.NotEqual(PanelType.Dialog, panels.CurrentPanel);
    }
}
