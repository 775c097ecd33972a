using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Name, avatar and daily reward, through the popups and a real server.</summary>
public sealed class ProfileTests : RealClient
{
    private static PlayerBasicInfo Player => DataAccountPlayer.PlayerBasicInfo!;

    [Fact]
    public void ANameIsCleanedAsItIsPastedAndARefusedOneLeavesTheOld()
    {
        using var server = Serve();
        Begin();
        var panels = OpenCanvas();
        var (old, avatar) = (Player.Name, Player.Avatar);
        var answers = new List<LogicCode>();
        foreach (var bad in (string[])["<b>Bold</b>", "x", "Em\u200Bber"]) AccountDataHandler.SetName(bad, answers.Add);
        Game.StepUntil(() => answers.Count == 3);
        Assert.All(answers, answer => Assert.Equal(LogicCode.PLAYER_NAME_FORMAT_INVALID, answer));
        AccountDataHandler.SetAvatar(9999, () => Assert.Fail("taken"));
        CloseRefusal();
        Assert.Equal((old, avatar), (Player.Name, Player.Avatar));
        Assert.Equal((old, avatar), Stored());

        var popup = panels.OpenPopupAndKeepParent(MainMenuPanelType.SelectName)!;
        Game.Step(30);
        var field = popup.Object.GetInChildren<InputField>()!;
        field.Value = server.ArenaLeaderboard.Bots[7].PlayerName;
        Confirm();
        // The reason is shown below the input field.
        var texts = new List<Text>();
        popup.Object.GetAllInChildren(texts, includeInactive: false);
        Game.StepUntil(() => texts.Exists(text => text.Content == LogicCode.PLAYER_NAME_ALREADY_EXISTED.Localize()));
        Assert.Equal(MainMenuPanelType.SelectName, panels.CurrentWindow);

        field.Value = "";
        World.Pointers.Focus.Set(field);
        World.Input.Clipboard = " Em<b>ber @wake!\n";
        Game.Input.Hold(Key.Control);
        Game.Input.Hold(Key.V);
        Game.Step(2);
        Game.Input.Release(Key.Control);
        Game.Input.Release(Key.V);
        Assert.Equal("Embberwake", field.Value);
        Confirm();
        Game.StepUntil(() => Player.Name == "Embberwake");
        Assert.Equal("Embberwake", Stored().Name);

        (string Name, int Avatar) Stored()
        {
            var info = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Info;
            return (info.Name, info.Avatar);
        }

        void Confirm()
        {
            ((ModuleUISelectName)popup).Confirm();
            World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        }

        void CloseRefusal()
        {
            Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
            panels.CloseCurrentPopupAndOpenOrigin();
            Game.Step(30);
        }
    }

    [Fact]
    public void TenQuickTapsGiveOneReward()
    {
        using var server = Serve();
        Begin();
        var panels = OpenCanvas();
        AccountDataHandler.GetPlayerData(PlayerDataType.DAILY_LOGIN);
        Game.StepUntil(() => DataAccountPlayer.PlayerDailyLogin is not null);
        var today = Loaders.DailyRewardData.Get()!.Steps[0].Rewards[0];
        var before = Player.GetMoney((MoneyType)today.Id);
        var claim = panels.OpenPopupAndKeepParent(MainMenuPanelType.DailyReward)!.Object.Child("board/buttonClaim")!.Get<Image>()!;
        Game.Step(30);
        var at = claim.Canvas!.Camera.ToScreen(claim.Rect.Area.Transformed(claim.Rect.ToPlane).Center);
        for (var i = 0; i < 10; i++)
        {
            Game.Input.PressAt(at.X, at.Y);
            Game.Step();
            Game.Input.Lift();
            Game.Step();
        }
        Game.StepUntil(() => !DataAccountPlayer.PlayerDailyLogin!.CanClaim);
        Game.Step(120);
        Assert.Equal(before + today.Value, Player.GetMoney((MoneyType)today.Id));
        Assert.NotEqual(MainMenuPanelType.Notification, panels.CurrentWindow);
    }
}
