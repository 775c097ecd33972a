using System.Globalization;
using System.Net.Sockets;
using System.Numerics;
using Eightfold;
using Eightfold.Desktop;
using Eightfold.Engine;

// What programs read is written in one way; what the player reads follows his language.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

if (args is ["--help" or "-h", ..])
{
    Console.WriteLine(Options.Help);
    return 0;
}
if (Options.Read(args, out var misread) is not { } options)
{
    Console.Error.WriteLine($"{misread}: can't be understood; --help names all options");
    return 2;
}
if (!options.IsLogged) Log.Written += static (level, text) =>
{
    if (level == LogLevel.Error) Console.Error.WriteLine(text);
};
if (options.Serve is { } place)
{
    try
    {
        HomeServer.Run(options, place);
        return 0;
    }
    catch (SocketException error)
    {
        Console.Error.WriteLine($"{place} and the port after it have to be free: {error.Message}");
        return 1;
    }
    catch (Exception error)
    {
        Console.Error.WriteLine(error.Message);
        return 1;
    }
}

GameApp.VisitedServer = options.Server;
Cheats.IsForDevelopers = options.IsForDevelopers;
if (!options.IsLogged) OwnTerminal.Hide();
using var window = new Window("Eightfold", (int)options.Size.X, (int)options.Size.Y);
// The first scene is read and the server starts while the window opens.
var world = Task.Run(() => Begin(options, window));
using var home = options.Server is null ? new HomeServer(options) : null;
var server = Task.Run(() => home?.Start());
window.Open();
window.IsFullScreen = options.IsFullScreen;
Task.WaitAll(world, server);
home?.Report();
// Nobody waits for the icon.
_ = Task.Run(() =>
{
    var icon = Window.PaintIcon(BuildEditionConstants.IconLayers.Select(layer => Path.Combine(options.Content, "art", layer + ".svg")));
    World.Mailbox.Post(() => Window.SetIcon(icon));
});

var probe = options.IsProbed ? new Probe(window) : null;
var frames = 0;
using var signals = new EndSignals(() => World.Mailbox.Post(World.Quit));
window.Run(lost: () =>
{
    World.Stop();
    home?.Dispose();
}, drawn: () =>
{
    AwakeScreen.Keep(World.HasFocus);
    probe?.Answer();
    if (World.Scenes.Current.Name != options.Scene || ++frames != options.After) return;
    if (options.Screenshot is { } file) World.Painter.SavePicture(file);
    World.Quit();
}, isPatient: options.IsProbed);
World.Stop();
return 0;

static void Begin(Options options, Window window)
{
    World.Start(new WorldOptions(options.Content, window.Graphics, window.Input, new RaylibSpeaker(), options.User));
    World.Device.Services.Reminders = new DesktopReminders();
    World.Assets.Register(typeof(GameManager).Assembly);
    World.Device.Services.Ads = new HouseAds();
    World.Device.Services.Store = new HouseStore();
    // Until it is known how the player wants it.
    World.Painter.Resolution = new Vector2(1920, 1080);
    // It hears F9 in every scene.
    if (options.IsForDevelopers) World.Scenes.Loaded += static scene => _ = GameManager.Instance;
    LanguageManager.Instance.InitLanguage();
    World.Scenes.Load(options.Scene).Prepare();
}
