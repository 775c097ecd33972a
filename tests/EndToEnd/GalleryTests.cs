using System.Xml.Linq;

namespace Eightfold.EndToEnd;

/// <summary>Opens all gallery pages with mouse and keyboard, and takes a screenshot of each.</summary>
public sealed class GalleryTests(GalleryTests.SharedGame sharedGame) : IClassFixture<GalleryTests.SharedGame>
{
    private readonly RunningGame _game = sharedGame.Game;

    [Fact]
    public void MenuOpens()
    {
        _game.Load("gallery");
        _game.WaitFor("pages/input");
        _game.TakeScreenshot("gallery");
        Assert.Empty(_game.Complaints);
    }

    /// <summary>Names of all scenes in the gallery's folder. Each needs a button in the menu.</summary>
    public static TheoryData<string> Pages { get; } =
        [.. Directory.GetFiles(Path.Combine(RunningGame.Repository, "content", "scenes", "gallery"))
            .Select(file => Path.GetFileNameWithoutExtension(file)).Order()];

    [Theory]
    [MemberData(nameof(Pages))]
    public void PageOpensAndStopsAllocating(string page)
    {
        _game.Load("gallery");
        _game.Click($"pages/{page}");
        _game.WaitFor($"{page}/screen/header/backButton");
        _game.TakeScreenshot($"gallery/{page}");
        // The first frames allocate memory for the sizes of lists and the textures of characters.
        Assert.Contains(0, Enumerable.Repeat(20, 15).Select(_game.WaitFrames));
        Assert.Empty(_game.Complaints);
    }

    /// <summary>Each button of the page opens a popup, which the Escape key closes.</summary>
    [Fact]
    public void PopupsOpenAndClose()
    {
        _game.Load("gallery/popups");
        var page = XDocument.Load(Path.Combine(RunningGame.Repository, "content", "scenes", "gallery", "popups.xml"));
        var buttons = page.Descendants("use").Where(instance => instance.Element("Button") is not null);
        foreach (var button in buttons.Select(instance => instance.Attribute("name")!.Value))
        {
            _game.Click($"popups/screen/body/{button}");
            _game.TakeScreenshot($"gallery/popups/{button}");
            _game.PressKey("Escape");
        }
        _game.WaitFor("popups/screen/header/backButton");
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void AllWidgetsFitIntoTallWindow()
    {
        using var game = new RunningGame("gallery/kit", 1920, 2100);
        game.WaitFor("controls/tile");
        game.TakeScreenshot("gallery/kit_whole");
        Assert.Empty(game.Complaints);
    }

    [Fact]
    public void WidgetsFollowMouseAndKeyboard()
    {
        _game.Load("gallery/kit");
        _game.Click("kit/screen/body/content/input");
        _game.PressKey("End");
        _game.PressKey("s");
        _game.WaitForText("input/view/text", "Emberwakes");
        _game.ReleaseKeyDuringGrab("BackSpace");
        _game.WaitFrames(60);
        Assert.Equal("Emberwake", _game.ReadText("input/view/text"));
        _game.Click("content/dropDown");
        _game.TakeScreenshot("gallery/kit_open");
        // The first arrow key only shows the focus, the second one moves it.
        _game.PressKey("Down");
        _game.PressKey("Down");
        _game.PressKey("Return");
        _game.WaitForText("content/dropDown/caption", "By level");
        _game.PressKey("Escape");
        _game.WaitFor("pages/kit");
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void ListJumpsToItsEnd()
    {
        _game.Load("gallery/list");
        _game.Click("jump/buttons/last");
        _game.WaitForText("jump/seen/value", "to 10,000");
        _game.TakeScreenshot("gallery/list_end");
        Assert.Empty(_game.Complaints);
    }

    /// <summary>The program that all tests of this class share.</summary>
    public sealed class SharedGame : IDisposable
    {
        public RunningGame Game { get; } = new("gallery");

        public void Dispose() => Game.Dispose();
    }
}
