using System.Globalization;
using System.Net;
using System.Numerics;
using Eightfold.Engine;
using Eightfold.Server;

namespace Eightfold.Desktop;

/// <summary>What was asked for on the command line.</summary>
internal sealed record Options
{
    public const string Help = """
        Eightfold [options]
          --scene NAME        begins with this scene (loadingMenu)
          --size 1280x720     size of the window
          --fullscreen        covers the screen
          --after FRAMES      ends so many frames after the scene was loaded
          --screenshot FILE   saves the last picture as PNG; without --after the sixtieth
          --content FOLDER    where the game's content lies
          --user FOLDER       keeps settings and accounts there instead of in the user's own place
          --server HOST:PORT  plays on another server; its shared secrets have to be in the folder of the settings
          --serve HOST:PORT   opens no window but a server: 127.0.0.1 for this machine, 0.0.0.0 for all that reach it
          --moved HOST        the server sends everybody who logs in to that one
          --developer         lets its player change his account and meddle with battles: F9 opens the board
          --log               says on the console what it does
          --probe             the same, and answers end-to-end tests on its input and output
        """;

    public string Scene { get; private set; } = "loadingMenu";
    public Vector2 Size { get; private set; } = new(1600, 900);
    public bool IsFullScreen { get; private set; }
    public int? After { get; private set; }
    public string? Screenshot { get; private set; }
    public string Content { get; private set; } = FindContent();
    public UserFolders User { get; private set; } = UserFolders.Of("Eightfold");
    public string? Server { get; private set; }
    public IPEndPoint? Serve { get; private set; }
    public string? Moved { get; private set; }
    /// <summary>Asked for, or another option that is of use to nobody else.</summary>
    public bool IsForDevelopers { get; private set; }

    public bool IsLogged { get; private set; }
    public bool IsProbed { get; private set; }

    /// <summary>Null when something can't be understood: what that is.</summary>
    public static Options? Read(string[] words, out string misread)
    {
        var options = new Options();
        misread = "";
        for (var i = 0; i < words.Length; i++)
        {
            if (words[i] == "--fullscreen") options.IsFullScreen = true;
            else if (words[i] == "--developer") options.IsForDevelopers = true;
            else if (words[i] == "--log") options.IsLogged = true;
            else if (words[i] == "--probe") options.IsLogged = options.IsProbed = options.IsForDevelopers = true;
            else if (i + 1 == words.Length || !options.Take(words[i], words[i + 1]))
            {
                misread = string.Join(' ', words.Skip(i).Take(2));
                return null;
            }
            else i++;
        }
        if (options.Screenshot is not null) options.After ??= 60;
        return options;
    }

    private bool Take(string name, string value)
    {
        switch (name)
        {
            case "--scene":
                (Scene, IsForDevelopers) = (value, true);
                return true;
            case "--screenshot":
                Screenshot = value;
                return true;
            case "--content":
                Content = value;
                return Directory.Exists(value);
            case "--user":
                User = new UserFolders(Path.GetFullPath(value), Path.Combine(Path.GetFullPath(value), "cache"));
                return true;
            case "--server":
                Server = Place(value);
                return Server is not null;
            case "--serve":
                Serve = IPEndPoint.TryParse(value, out var address) ? address : null;
                return Serve is not null;
            case "--moved":
                Moved = value;
                return true;
            case "--after":
                After = Number(value);
                return After > 0;
            case "--size":
                Size = value.Split('x') is [var width, var height] ? new Vector2(Number(width), Number(height)) : default;
                return Size.X > 0 && Size.Y > 0;
            default:
                return false;
        }
    }

    /// <summary>The same one for each way to write it: the account there is kept under its name.</summary>
    private static string? Place(string written)
    {
        var place = written.Trim();
        return Uri.TryCreate(place.Contains("://") ? place : $"game://{place}", UriKind.Absolute, out var server) && server.Host.Length > 0
            ? $"{server.Host}:{(server.Authority == server.Host ? ServerOptions.UsualPort : server.Port)}"
            : null;
    }

    private static int Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Beside the program, or beside the sources that it was built from.</summary>
    private static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content")))
                return Path.Combine(folder.FullName, "content");
        return "content";
    }
}
