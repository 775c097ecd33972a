using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;
using Svg.Skia;

namespace Eightfold.Engine;

/// <summary>The window of the game. Only one can exist at a time.</summary>
public sealed unsafe partial class Window : IDisposable
{
    /// <summary>Icon size in pixels. The system scales it down where it needs a smaller one.</summary>
    private const int IconSize = 128;

    /// <summary>Interval in seconds at which the mouse is polled. Some systems don't report a press that is shorter than this.</summary>
    private const double MousePollSeconds = 0.001;

    /// <summary>
    /// Seconds between two drawn frames, in addition to the drawing: while the window is minimised, and while it has no
    /// focus but may be visible beside another one. Drawing is most of the work.
    /// </summary>
    private const double MinimisedPauseSeconds = 0.08, BackgroundPauseSeconds = 0.02;

    /// <summary>Number of frames between checks of the screen size, which are slow.</summary>
    private const int ScreenCheckFrames = 60;

    /// <summary>
    /// Log messages of the library when it can't open a window, because there is no display, no OpenGL, or only an old
    /// version of it.
    /// </summary>
    private static readonly string[] OpeningErrors = ["GLFW: Failed to initialize", "GLFW: Error: 65542", "GLFW: Error: 65543"];

    private readonly string _title;
    private readonly GlGraphics _graphics;
    private readonly RaylibInput _input = new();
    private (Vector2 Corner, Vector2 Size) _screen;
    private bool _wasMaximised;

    /// <summary>Prepares the window. It opens later, by <see cref="Open"/>, so that the game can start loading before.</summary>
    public Window(string title, int width = 1600, int height = 900)
    {
        NativeMemory.ReturnFreedMemory();
        (_title, _graphics) = (title, new GlGraphics(new Vector2(width, height)));
    }

    /// <summary>Opens the window. This takes half a second, during which other threads can work.</summary>
    public void Open()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&OnLogMessage);
        // By default, the library blocks while the window is minimised, and can't even close it.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow((int)Size.X, (int)Size.Y, _title);
        // If the window is larger than the screen, Windows crops it without notifying the library, and on Linux its title bar may be off-screen.
        var screen = Raylib.GetCurrentMonitor();
        if (Raylib.GetMonitorWidth(screen) <= Size.X || Raylib.GetMonitorHeight(screen) <= Size.Y) Raylib.MaximizeWindow();
        // The game handles Escape itself.
        Raylib.SetExitKey(KeyboardKey.Null);
        _input.Begin();
        _graphics.Initialize();
    }

    public IGraphics Graphics => _graphics;

    public IInputSource Input => _input;

    /// <summary>Borderless full screen. F11 toggles it.</summary>
    public bool IsFullScreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (value == IsFullScreen) return;
            // A maximised window wouldn't cover the system's panels.
            if (value && (_wasMaximised = Raylib.IsWindowMaximized())) Raylib.RestoreWindow();
            Raylib.ToggleBorderlessWindowed();
            if (!value && _wasMaximised) Raylib.MaximizeWindow();
        }
    }

    public Vector2 Size
    {
        get => Graphics.WindowSize;
        set => Raylib.SetWindowSize((int)value.X, (int)value.Y);
    }

    /// <summary>Position of the upper left corner on the screen, in pixels.</summary>
    public Vector2 Position => Raylib.GetWindowPosition();

    /// <summary>Renders an icon for <see cref="SetIcon"/>; can be called on any thread. Missing files are skipped.</summary>
    /// <param name="svgFiles">SVG files from back to front.</param>
    public static byte[] RenderIcon(params IEnumerable<string> svgFiles)
    {
        using var bitmap = new SKBitmap(IconSize, IconSize);
        using var canvas = new SKCanvas(bitmap);
        foreach (var svgFile in svgFiles.Where(File.Exists))
        {
            using var svg = new SKSvg();
            var picture = svg.Load(svgFile)!;
            canvas.DrawPicture(picture, SKMatrix.CreateScale(IconSize / picture.CullRect.Width, IconSize / picture.CullRect.Height));
        }
        using var encoded = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return encoded.ToArray();
    }

    /// <summary>Sets the window's icon, from a PNG file.</summary>
    public static void SetIcon(byte[] png)
    {
        var icon = Raylib.LoadImageFromMemory(".png", png);
        Raylib.SetWindowIcon(icon);
        Raylib.UnloadImage(icon);
    }

    /// <summary>Runs the game until the window is closed or the game quits.</summary>
    /// <param name="onSessionEnd">Called when the session of the system ends. The program ends with it, and this method doesn't return.</param>
    /// <param name="onDrawn">Called each time that frames have run, before the last one is displayed.</param>
    /// <param name="isFixedStep">
    /// Whether each iteration advances the game by exactly one frame, however fast the machine is. Runs are then
    /// reproducible by their frame numbers.
    /// </param>
    public void Run(Action onSessionEnd, Action? onDrawn = null, bool isFixedStep = false)
    {
        SessionEndHandler.Register(onSessionEnd);
        var previous = BootTimeClock.Seconds;
        while (!World.IsQuitting)
        {
            Poll();
            var now = BootTimeClock.Seconds;
            var isDrawn = World.Advance(isFixedStep ? Clock.FrameLength : now - previous);
            previous = now;
            if (isDrawn)
            {
                if (World.Time.FrameNumber % ScreenCheckFrames == 0) FitToScreen();
                onDrawn?.Invoke();
                Poll();
                Raylib.SwapScreenBuffer();
            }
            if (!World.HasFocus) Thread.Sleep(TimeSpan.FromSeconds(Raylib.IsWindowMinimized() ? MinimisedPauseSeconds : BackgroundPauseSeconds));
            else if (!isDrawn) Thread.Sleep(TimeSpan.FromSeconds(Math.Clamp(World.SecondsUntilNextFrame, 0, MousePollSeconds)));
        }
        // From now on, the caller handles the end of the session.
        SessionEndHandler.Register(static () => { });
    }

    public void Dispose() => Raylib.CloseWindow();

    private void Poll()
    {
        _input.Poll();
        if (Raylib.WindowShouldClose()) World.Quit();
        if (Raylib.IsKeyPressed(KeyboardKey.F11)) IsFullScreen = !IsFullScreen;
        var hasFocus = Raylib.IsWindowFocused() && !Raylib.IsWindowMinimized() && !PendingPresses.IsKeyboardGrabbed;
        if (World.HasFocus != hasFocus) World.SetFocus(hasFocus);
    }

    /// <summary>Adapts a full-screen window when the screen changes, for example when a laptop leaves its dock.</summary>
    private void FitToScreen()
    {
        // Windows moves a minimised window far outside of all screens.
        if (!IsFullScreen || Raylib.IsWindowMinimized()) return;
        var monitor = Raylib.GetCurrentMonitor();
        var previous = _screen;
        _screen = (Raylib.GetMonitorPosition(monitor), new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));
        if (_screen == previous) return;
        Raylib.SetWindowPosition((int)_screen.Corner.X, (int)_screen.Corner.Y);
        Size = _screen.Size;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnLogMessage(int level, sbyte* text, sbyte* values)
    {
        var message = Logging.GetLogMessage((nint)text, (nint)values);
        if (level >= (int)TraceLogLevel.Error) Log.Error(message);
        else Log.Warning(message);
        if (!Array.Exists(OpeningErrors, prefix => message.StartsWith(prefix, StringComparison.Ordinal))) return;
        // The library would continue without a window, and crash.
        const string error = "No window could be opened. The game needs a display with OpenGL 3.3. A newer driver for the graphics card may help.";
        Log.Error(error);
        // A player who has started the game from the desktop has no console that shows the error.
        if (OperatingSystem.IsWindows()) _ = ShowMessageBox(0, error, "Eightfold", 0);
        Environment.Exit(1);
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowMessageBox(nint owner, string text, string title, uint kind);
}
