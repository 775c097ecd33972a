/*
 * Turns the command line into one object that the rest of the program can only read, since all
 * setters are private. Parse walks through the arguments, handles switches without a value itself
 * and gives the others to TryRead together with the argument behind them. The first argument that
 * is unknown or unusable ends the parsing with null. What isn't given keeps the default of its
 * property.
 */
using System.Globalization;
using System.Net;
using System.Numerics;
using Eightfold.Engine;
using Eightfold.Server;

namespace Eightfold.Desktop;

/// <summary>Options from the command line.</summary>
internal sealed record Options
{
    public const string Help = """
        Eightfold [options]
          --scene NAME        starts with this scene (default: loadingMenu)
          --size 1280x720     window size
          --fullscreen        starts in full screen
          --after FRAMES      exits after this number of frames, counted from when the scene has loaded
          --screenshot FILE   saves the last frame as PNG; without --after, that's frame 60
          --content FOLDER    loads the game's content from this folder
          --user FOLDER       keeps settings and accounts in this folder instead of the user's own
          --server HOST:PORT  connects to another server; its secrets.json has to be in the settings folder
          --serve HOST:PORT   runs only a server, without a window: 127.0.0.1 for this machine, 0.0.0.0 for the network
          --moved HOST        redirects all logins to HOST; together with --serve
          --developer         enables the developer tools: F9 opens a panel to change the account and battles
          --log               writes log messages to the console
          --probe             as --log and --developer, and answers end-to-end tests on standard input and output
        """;

    public string FirstScene { get; private set; } = "loadingMenu";
    public Vector2 WindowSize { get; private set; } = new(1600, 900);
    public bool IsFullScreen { get; private set; }
    /// <summary>
    /// Null if the program shouldn't end by itself.
    /// </summary>
    public int? ExitAfterFrames { get; private set; }
    public string? ScreenshotFile { get; private set; }
    /// <summary>
    /// The search runs for every new object, even if --content replaces its result afterwards.
    /// </summary>
    public string ContentFolder { get; private set; } = FindContent();
    public UserFolders Folders { get; private set; } = UserFolders.ForProgram("Eightfold");
    public string? ServerAddress { get; private set; }
    /// <summary>
    /// Null unless --serve was given.
    /// </summary>
    public IPEndPoint? ListenAddress { get; private set; }
    public string? RedirectHost { get; private set; }

    /// <summary>Whether developer tools are enabled: by their own option, or by others that only developers use.</summary>
    public bool IsForDevelopers { get; private set; }

    public bool IsLogging { get; private set; }
    public bool IsTestProbeEnabled { get; private set; }

    /// <summary>Parses the command line. If an argument is invalid, returns null and the argument in <paramref name="invalidArgument"/>.</summary>
    public static Options? Parse(string[] args, out string invalidArgument)
    {
        var options = new Options();
        invalidArgument = "";
        for (var i = 0; i < args.Length; i++)
        {
            // Switches are compared first, so that one may stand last; any other option in the
            // last place lacks its value and is invalid.
            if (args[i] == "--fullscreen") options.IsFullScreen = true;
            else if (args[i] == "--developer") options.IsForDevelopers = true;
            else if (args[i] == "--log") options.IsLogging = true;
            else if (args[i] == "--probe") options.IsLogging = options.IsTestProbeEnabled = options.IsForDevelopers = true;
            else if (i + 1 == args.Length || !options.TryRead(args[i], args[i + 1]))
            {
                // Names the option with its value, as in "--after 0", or the option alone if
                // nothing follows it.
                invalidArgument = string.Join(' ', args.Skip(i).Take(2));
                return null;
            }
            else i++;
        }
        // Done after the loop, so that the order of the options doesn't matter: --screenshot with
        // --after 10 keeps 10, in whichever order they come.
        if (options.ScreenshotFile is not null) options.ExitAfterFrames ??= 60;
        return options;
    }

    /// <summary>
    /// Returns false for an unknown name or an unusable value. The property may hold the bad value
    /// by then, but Parse drops the whole object.
    /// </summary>
    private bool TryRead(string name, string value)
    {
        switch (name)
        {
            // Choosing a scene also enables the developer tools.
            case "--scene":
                (FirstScene, IsForDevelopers) = (value, true);
                return true;
            case "--screenshot":
                ScreenshotFile = value;
                return true;
            case "--content":
                ContentFolder = value;
                // Only an existing folder is accepted, while --user below takes any path.
                return Directory.Exists(value);
            case "--user":
                // Full paths keep both folders in place if the working directory changes later.
                // The cache lies inside the chosen folder.
                Folders = new UserFolders(Path.GetFullPath(value), Path.Combine(Path.GetFullPath(value), "cache"));
                return true;
            case "--server":
                ServerAddress = NormalizeAddress(value);
                return ServerAddress is not null;
            case "--serve":
                ListenAddress = IPEndPoint.TryParse(value, out var address) ? address : null;
                return ListenAddress is not null;
            case "--moved":
                RedirectHost = value;
                return true;
            case "--after":
                ExitAfterFrames = ParseNumber(value);
                // ParseNumber gives 0 for text that isn't a number, so this one test rejects both
                // that and a real 0.
                return ExitAfterFrames > 0;
            case "--size":
                // Needs exactly two parts around a lower-case x. "1280x720" gives 1280 and 720,
                // whereas "1280" or "1x2x3" gives a zero vector, which the next line rejects.
                WindowSize = value.Split('x') is [var width, var height] ? new Vector2(ParseNumber(width), ParseNumber(height)) : default;
                return WindowSize.X > 0 && WindowSize.Y > 0;
            default:
                return false;
        }
    }

    /// <summary>Normalises a server address: the player's account on that server is stored under the address. Returns null if it's invalid.</summary>
    private static string? NormalizeAddress(string text)
    {
        // Spaces around the address would otherwise become part of the key for the account.
        var address = text.Trim();
        // Uri needs a scheme, so one is put in front if there is none. An authority equal to the
        // host has no port of its own and gets the default one, so "play.example" and the same
        // address with the default port written out share one account. A path behind the address
        // is dropped.
        return Uri.TryCreate(address.Contains("://") ? address : $"game://{address}", UriKind.Absolute, out var server) && server.Host.Length > 0
            ? $"{server.Host}:{(server.Authority == server.Host ? ServerOptions.DefaultConfigurationPort : server.Port)}"
            : null;
    }

    /// <summary>
    /// Accepts digits only: a sign, a space, a separator or a number too large for an int gives 0,
    /// which callers treat as invalid.
    /// </summary>
    private static int ParseNumber(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Finds the content folder next to the program, or next to the sources that it was built from.</summary>
    private static string FindContent()
    {
        // Climbs from the program's folder to the root of the drive and takes the nearest content
        // folder, so a build output deep inside the source tree finds the one above it.
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content")))
                return Path.Combine(folder.FullName, "content");
        // Nothing was found: the relative name leaves it to the working directory, and the folder
        // may not exist.
        return "content";
    }
}
