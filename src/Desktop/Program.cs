using System.Globalization;
using System.Net.Sockets;
using System.Numerics;
using Eightfold;
using Eightfold.Desktop;
using Eightfold.Engine;

// Data is written in the invariant culture; texts for the player follow the selected language.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

if (args is ["--help" or "-h", ..])
{
    Console.WriteLine(Options.Help);
    return 0;
}
if (Options.Parse(args, out var invalidArgument) is not { } options)
{
    Console.Error.WriteLine($"invalid argument: {invalidArgument} (see --help)");
    return 2;
}
if (!options.IsLogging) Log.MessageLogged += static (level, text) =>
{
    if (level == LogLevel.Error) Console.Error.WriteLine(text);
};
if (options.ListenAddress is { } endpoint)
{
    try
    {
        LocalServer.RunDedicated(options, endpoint);
        return 0;
    }
    catch (SocketException error)
    {
        Console.Error.WriteLine($"{endpoint} and the next port have to be free: {error.Message}");
        return 1;
    }
    catch (Exception error)
    {
        Console.Error.WriteLine(error.Message);
        return 1;
    }
}

GameApp.ServerOverride = options.ServerAddress;
Cheats.IsDeveloperMode = options.IsForDevelopers;
if (!options.IsLogging) ConsoleWindow.Hide();
using var window = new Window("Eightfold", (int)options.WindowSize.X, (int)options.WindowSize.Y);
// Loads the first scene and starts the server while the window opens.
var firstSceneTask = Task.Run(() => Begin(options, window));
using var localServer = options.ServerAddress is null ? new LocalServer(options) : null;
var localServerTask = Task.Run(() => localServer?.Start());
window.Open();
window.IsFullScreen = options.IsFullScreen;
Task.WaitAll(firstSceneTask, localServerTask);
localServer?.Report();
// Renders the icon in the background, so that it doesn't delay the start.
_ = Task.Run(() =>
{
    var icon = Window.RenderIcon(ProgramIcon.Layers.Select(layer => Path.Combine(options.ContentFolder, "art", layer + ".svg")));
    World.MainThread.Post(() => Window.SetIcon(icon));
});

var probe = options.IsTestProbeEnabled ? new TestProbe(window) : null;
var drawnFrames = 0;
using var signals = new TerminationSignals(() => World.MainThread.Post(World.Quit));
window.Run(onSessionEnd: () =>
{
    World.Stop();
    localServer?.Dispose();
}, onDrawn: () =>
{
    ScreenWakeLock.Update(World.HasFocus);
    probe?.Update();
    if (World.Scenes.Current.Name != options.FirstScene || ++drawnFrames != options.ExitAfterFrames) return;
    if (options.ScreenshotFile is { } file) World.Painter.SaveScreenshot(file);
    World.Quit();
}, isFixedStep: options.IsTestProbeEnabled);
World.Stop();
return 0;

static void Begin(Options options, Window window)
{
    World.Start(new WorldOptions(options.ContentFolder, window.Graphics, window.Input, new RaylibSpeaker(), options.Folders));
    World.Device.Services.Reminders = new DesktopReminders();
    World.Assets.Register(typeof(GameManager).Assembly);
    World.Device.Services.Ads = new HouseAdService();
    World.Device.Services.Store = new PocketMoneyStore();
    // Default resolution until the player's settings are loaded.
    World.Painter.Resolution = new Vector2(1920, 1080);
    // The game manager contains the developer panel, which F9 opens. Reading its instance creates it if it doesn't exist yet.
    if (options.IsForDevelopers) World.Scenes.Loaded += static scene => _ = GameManager.Instance;
    LanguageManager.Instance.InitLanguage();
    World.Scenes.Load(options.FirstScene).Prepare();
}
