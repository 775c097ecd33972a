using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;
using Svg.Skia;

namespace Eightfold.Engine;

/// <summary>The window of the game: there is one at a time.</summary>
public sealed unsafe partial class Window : IDisposable
{
    /// <summary>Pixels; what needs a smaller one scales it down.</summary>
    private const int IconSize = 128;

    /// <summary>Seconds between two looks at the mouse. Some systems don't tell of a press that was over by then.</summary>
    private const double ShortestClick = 0.001;

    /// <summary>Between two pictures of a minimised window, which nobody sees: drawing is most of the work.</summary>
    private const double Unseen = 0.08;

    /// <summary>Between two looks at the screen, which take a moment.</summary>
    private const int FramesBetweenScreens = 60;

    /// <summary>What the library says where no window can be: there is no display, no OpenGL, or too old a one.</summary>
    private static readonly string[] Refusals = ["GLFW: Failed to initialize", "GLFW: Error: 65542", "GLFW: Error: 65543"];

    private readonly string _title;
    private readonly GlGraphics _graphics;
    private readonly RaylibInput _input = new();
    private (Vector2 Corner, Vector2 Size) _screen;
    private bool _wasMaximised;

    /// <summary>It isn't seen before <see cref="Open"/>; a game can begin to load for it.</summary>
    public Window(string title, int width = 1600, int height = 900)
    {
        NativeMemory.ReturnWhatIsFree();
        (_title, _graphics) = (title, new GlGraphics(new Vector2(width, height)));
    }

    /// <summary>Takes the system half a second, in which other threads can work.</summary>
    public void Open()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Tell);
        // The library would stand still while it is minimised, and not even close.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow((int)Size.X, (int)Size.Y, _title);
        // Where it is larger than the screen, Windows cuts it without a word to the library, and on Linux its title may lie outside.
        var screen = Raylib.GetCurrentMonitor();
        if (Raylib.GetMonitorWidth(screen) <= Size.X || Raylib.GetMonitorHeight(screen) <= Size.Y) Raylib.MaximizeWindow();
        // The back key belongs to the game.
        Raylib.SetExitKey(KeyboardKey.Null);
        _input.Begin();
        _graphics.Begin();
    }

    public IGraphics Graphics => _graphics;

    public IInputSource Input => _input;

    /// <summary>Covers the screen; the key F11 turns it on and off.</summary>
    public bool IsFullScreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (value == IsFullScreen) return;
            // A maximised one would keep out of the system's panels.
            if (value && (_wasMaximised = Raylib.IsWindowMaximized())) Raylib.RestoreWindow();
            Raylib.ToggleBorderlessWindowed();
            if (!value && _wasMaximised) Raylib.MaximizeWindow();
        }
    }

    public Vector2 Size
    {
        get => Graphics.Size;
        set => Raylib.SetWindowSize((int)value.X, (int)value.Y);
    }

    /// <summary>Its upper left corner on the screen, in pixels.</summary>
    public Vector2 Position => Raylib.GetWindowPosition();

    /// <summary>A picture for <see cref="SetIcon"/>, which any thread can paint. Drawings that aren't there are left out.</summary>
    /// <param name="drawings">SVG files, the rear one first.</param>
    public static byte[] PaintIcon(params IEnumerable<string> drawings)
    {
        using var bitmap = new SKBitmap(IconSize, IconSize);
        using var canvas = new SKCanvas(bitmap);
        foreach (var drawing in drawings.Where(File.Exists))
        {
            using var svg = new SKSvg();
            var picture = svg.Load(drawing)!;
            canvas.DrawPicture(picture, SKMatrix.CreateScale(IconSize / picture.CullRect.Width, IconSize / picture.CullRect.Height));
        }
        using var encoded = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return encoded.ToArray();
    }

    /// <summary>How the window looks among others.</summary>
    public static void SetIcon(byte[] png)
    {
        var icon = Raylib.LoadImageFromMemory(".png", png);
        Raylib.SetWindowIcon(icon);
        Raylib.UnloadImage(icon);
    }

    /// <summary>Runs the game until the window is closed or the game quits.</summary>
    /// <param name="lost">Called instead when the session of the system ends: with that, the program does too.</param>
    /// <param name="drawn">Called after each picture, before it is shown.</param>
    /// <param name="isPatient">
    /// Each turn is one frame of the game, on a slow machine and on a fast one: whoever counts them plays the same game everywhere.
    /// </param>
    public void Run(Action lost, Action? drawn = null, bool isPatient = false)
    {
        LostDisplay.Expect(lost);
        var before = SleeplessClock.Seconds;
        while (!World.IsQuitting)
        {
            Poll();
            var now = SleeplessClock.Seconds;
            var isDrawn = World.Advance(isPatient ? Clock.FrameLength : now - before);
            before = now;
            if (isDrawn)
            {
                if (World.Time.FrameNumber % FramesBetweenScreens == 0) FollowScreen();
                drawn?.Invoke();
                Poll();
                Raylib.SwapScreenBuffer();
            }
            if (Raylib.IsWindowMinimized()) Thread.Sleep(TimeSpan.FromSeconds(Unseen));
            else if (!isDrawn) Thread.Sleep(TimeSpan.FromSeconds(Math.Clamp(World.UntilNextFrame, 0, ShortestClick)));
        }
        // From here on whoever called this says goodbye.
        LostDisplay.Expect(static () => { });
    }

    public void Dispose() => Raylib.CloseWindow();

    private void Poll()
    {
        _input.Poll();
        if (Raylib.WindowShouldClose()) World.Quit();
        if (Raylib.IsKeyPressed(KeyboardKey.F11)) IsFullScreen = !IsFullScreen;
        var hasFocus = Raylib.IsWindowFocused() && !Raylib.IsWindowMinimized() && !WaitingPresses.IsKeyboardTaken;
        if (World.HasFocus != hasFocus) World.SetFocus(hasFocus);
    }

    /// <summary>What covers the screen still does when that becomes another, as for a laptop that leaves its dock.</summary>
    private void FollowScreen()
    {
        // Windows puts a minimised one far outside of all screens.
        if (!IsFullScreen || Raylib.IsWindowMinimized()) return;
        var monitor = Raylib.GetCurrentMonitor();
        var before = _screen;
        _screen = (Raylib.GetMonitorPosition(monitor), new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));
        if (_screen == before) return;
        Raylib.SetWindowPosition((int)_screen.Corner.X, (int)_screen.Corner.Y);
        Size = _screen.Size;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Tell(int level, sbyte* text, sbyte* values)
    {
        var message = Logging.GetLogMessage((nint)text, (nint)values);
        if (level >= (int)TraceLogLevel.Error) Log.Error(message);
        else Log.Warning(message);
        if (!Array.Exists(Refusals, refusal => message.StartsWith(refusal, StringComparison.Ordinal))) return;
        // The library would go on without a window, and break down.
        const string trouble = "No window could be opened: is there a display with OpenGL 3.3? A newer driver of the graphics card may bring it.";
        Log.Error(trouble);
        // Whoever began it from the desktop has no console to read that on.
        if (OperatingSystem.IsWindows()) _ = Show(0, trouble, "Eightfold", 0);
        Environment.Exit(1);
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int Show(nint owner, string text, string title, uint kind);
}
