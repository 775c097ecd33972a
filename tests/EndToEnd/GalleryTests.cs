using System.Xml.Linq;

namespace Eightfold.EndToEnd;

/// <summary>Opens all gallery pages with mouse and keyboard, and takes a screenshot of each.</summary>
public sealed class GalleryTests(GalleryTests.Program program) : IClassFixture<GalleryTests.Program>
{
    private readonly RunningGame _game = program.Game;

    [Fact]
    public void Menu()
    {
        _game.Load("gallery");
        _game.WaitFor("pages/input");
        _game.TakePicture("gallery");
        Assert.Empty(_game.Complaints);
    }

    /// <summary>Names of all scenes in the gallery's folder. Each needs a button in the menu.</summary>
    public static TheoryData<string> Pages { get; } =
        [.. Directory.GetFiles(Path.Combine(RunningGame.Repository, "content", "scenes", "gallery"))
            .Select(file => Path.GetFileNameWithoutExtension(file)).Order()];

    [Theory]
    [MemberData(nameof(Pages))]
    public void Page_opens_and_costs_no_garbage(string page)
    {
        _game.Load("gallery");
        _game.Tap($"pages/{page}");
        _game.WaitFor($"{page}/screen/header/backButton");
        _game.TakePicture($"gallery/{page}");
        // The first frames allocate memory for the sizes of lists and the textures of characters.
        Assert.Contains(0, Enumerable.Repeat(20, 15).Select(_game.LetPass));
        Assert.Empty(_game.Complaints);
    }

    /// <summary>Each button of the page opens a popup, which the Escape key closes.</summary>
    [Fact]
    public void Popups_come_and_go()
    {
        _game.Load("gallery/popups");
        var page = XDocument.Load(Path.Combine(RunningGame.Repository, "content", "scenes", "gallery", "popups.xml"));
        foreach (var button in page.Descendants("use").Where(used => used.Element("Button") is not null).Select(used => used.Attribute("name")!.Value))
        {
            _game.Tap($"popups/screen/body/{button}");
            _game.TakePicture($"gallery/popups/{button}");
            _game.Press("Escape");
        }
        _game.WaitFor("popups/screen/header/backButton");
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void Whole_kit_fits_a_tall_window()
    {
        using var game = new RunningGame("gallery/kit", 1920, 2100);
        game.WaitFor("controls/tile");
        game.TakePicture("gallery/kit_whole");
        Assert.Empty(game.Complaints);
    }

    [Fact]
    public void Widgets_follow_mouse_and_keyboard()
    {
        _game.Load("gallery/kit");
        _game.Tap("kit/screen/body/content/input");
        _game.Press("End");
        _game.Press("s");
        _game.WaitForText("input/view/text", "Emberwakes");
        _game.LetGoElsewhere("BackSpace");
        _game.LetPass(60);
        Assert.Equal("Emberwake", _game.Read("input/view/text"));
        _game.Tap("content/dropDown");
        _game.TakePicture("gallery/kit_open");
        // The first arrow key only shows the focus, the second one moves it.
        _game.Press("Down");
        _game.Press("Down");
        _game.Press("Return");
        _game.WaitForText("content/dropDown/caption", "By level");
        _game.Press("Escape");
        _game.WaitFor("pages/kit");
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void List_jumps_to_its_end()
    {
        _game.Load("gallery/list");
        _game.Tap("jump/buttons/last");
        _game.WaitForText("jump/seen/value", "to 10,000");
        _game.TakePicture("gallery/list_end");
        Assert.Empty(_game.Complaints);
    }

    /// <summary>The program that all tests of this class share.</summary>
    public sealed class Program : IDisposable
    {
        public RunningGame Game { get; } = new("gallery");

        public void Dispose() => Game.Dispose();
    }
}
