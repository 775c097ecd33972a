/*
 * Checks feedback forms, the screenshot toast, and the choice of render quality. Each test creates
 * its own GameWorld and steps it where the result takes several frames. The quality tests read the
 * outcome from the resolution of World.Painter and from the level in PlayerLocalData, both of
 * which QualityHelper sets.
 */
using System.Numerics;
using System.Web;

namespace Eightfold.Tests;

public class AppTests
{
    [Fact]
    public void FeedbackCannotContainIssueTrackerCommands()
    {
        using var world = new GameWorld();
        using var content = new StreamReader(FeedbackIssue.CreateContent("Great & fun #1\n/close\r\n/assign @me").ReadAsStream());
        var form = HttpUtility.ParseQueryString(content.ReadToEnd());
        // An unescaped "&" in the feedback would split the text and add a field.
        Assert.Equal(2, form.Count);
        var body = form["description"]!;
        // Every line gets its own "> ", and "\r\n" counts as one line break. A command is only
        // recognized at the start of a line, so "/close" becomes harmless text.
        Assert.StartsWith("> Great & fun #1\n> /close\n> /assign @me  \n", body);
        Assert.Equal(["/label ~UserFeedback"], body.Split('\n').Where(line => line.StartsWith('/')));
    }

    [Fact]
    public void ToastShowsWhereScreenshotIsSaved()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var button = new SceneObject("share").Add<SharingScreenshot>();
        button.ShareOnClick();
        world.Step(3);
        var toast = PopupManager.Instance.Object.GetInChildren<ToastPopup>()!.Object.GetInChildren<Text>()!;
        // Assert.Single also fails if the click saved no file or several.
        Assert.Contains(Assert.Single(Directory.GetFiles(Path.Combine(World.Device.Folders.Settings, "pictures"))), toast.Content);
        // The next screenshot doesn't contain the toast.
        button.ShareOnClick();
        Assert.False(toast.Object.IsActive);
    }

    /// <summary>
    /// A slow device draws only four frames per second. So does any device while the window is hidden, which says
    /// nothing about its speed.
    /// </summary>
    [Theory]
    [InlineData(true, 480, QualityLevel.Low)]
    [InlineData(false, float.PositiveInfinity, QualityLevel.Default)]
    public void SlowDeviceGetsLowerResolution(bool hasFocus, float expectedHeight, QualityLevel expectedLevel)
    {
        using var world = new GameWorld();
        World.SetFocus(hasFocus);
        World.Routines.Start(QualityHelper.MeasureFrameRate(2, QualityHelper.SetQualityByFrameRate));
        // Thirty frames of 0.25 seconds are 7.5 seconds at four frames per second. Without focus
        // the height limit stays infinite and no level is saved.
        for (var i = 0; i < 30; i++) World.Advance(0.25);
        Assert.Equal((expectedHeight, (int)expectedLevel), (World.Painter.Resolution.Y, PlayerLocalData.Instance.SavedQuality));
    }

    /// <summary>The default level isn't saved (−1), so that a battle can still choose a level.</summary>
    [Theory]
    [InlineData(QualityLevel.Low, 2400, 1080, 1060, 480, 2)]
    [InlineData(QualityLevel.High, 2400, 1080, 2400, 1080, 0)]
    [InlineData(QualityLevel.High, 2048, 1536, 1920, 1439, 0)]
    [InlineData((QualityLevel)5, 1920, 1080, 1280, 720, 1)]
    [InlineData(QualityLevel.Default, 2400, 1080, 1600, 720, -1)]
    [InlineData(QualityLevel.High, 800, 600, 800, 600, 0)]
    public void RenderSizeKeepsAspectRatioOfScreen(QualityLevel level, int width, int height, int expectedWidth, int expectedHeight, int savedLevel)
    {
        using var world = new GameWorld();
        // This painter has the window size of the test case. SetQuality changes World.Painter
        // instead, so the resolution is copied afterwards. At the default level, for example, 1080
        // lines become 720, and the width shrinks by the same factor from 2400 to 1600. A window
        // of 800 × 600 isn't enlarged.
        var painter = new Painter(new NullGraphics { WindowSize = new Vector2(width, height) });
        QualityHelper.SetQuality(level);
        painter.Resolution = World.Painter.Resolution;
        Assert.Equal(new Vector2(expectedWidth, expectedHeight), painter.RenderSize);
        Assert.Equal(savedLevel, PlayerLocalData.Instance.SavedQuality);
    }
}
