namespace Eightfold.Tests;

public class AppTests
{
    [Fact]
    public void FeedbackGivesTheTrackerNoOrders()
    {
        using var world = new GameWorld();
        var query = FeedbackIssue.Address("Great & fun #1\n/close\r\n/assign @me").Split('?')[1].Split('&');
        Assert.Equal(2, query.Length);
        var body = Uri.UnescapeDataString(query[1]["description=".Length..]);
        Assert.StartsWith("> Great & fun #1\n> /close\n> /assign @me  \n", body);
        Assert.Equal(["/label ~UserFeedback"], body.Split('\n').Where(line => line.StartsWith('/')));
    }

    [Fact]
    public void APlayerIsToldWhereTheSharedPictureLies()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        new SceneObject("share").Add<SharingScreenshot>().ShareOnClick();
        world.Step(3);
        var toast = PopupManager_uGUI.Instance.Object.GetInChildren<ToastPopup>()!.Object.GetInChildren<Text>()!.Content;
        Assert.Contains(Path.Combine(World.Device.Folders.Cache, "shared img.png"), toast);
    }

    /// <summary>A slow machine draws every fifteenth frame.</summary>
    [Fact]
    public void ASlowMachineGetsASmallerPicture()
    {
        using var world = new GameWorld();
        World.Routines.Start(QualityHelper.CoComputeAverageFpsInSecond(2, QualityHelper.SetQualityLevelDefault));
        for (var i = 0; i < 130; i++) World.Frame(draw: i % 15 == 0);
        Assert.Equal((480, (int)QualityLevel.Low), (World.Painter.Lines, DataAccountPlayer.PlayerLocalData.LevelGraphic));
    }
}
