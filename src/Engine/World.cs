using System.Diagnostics;

namespace Eightfold.Engine;

/// <summary>The running game: its subsystems, and the order in which they are updated in a frame. Only one game can run at a time.</summary>
public static class World
{
    public static Clock Time { get; private set; } = null!;
    public static Scenes Scenes { get; private set; } = null!;
    public static MainThreadDispatcher MainThread { get; private set; } = null!;
    public static InputState Input { get; private set; } = null!;
    public static Collisions Collisions { get; private set; } = null!;
    public static Layout Layout { get; private set; } = null!;
    public static Pointers Pointers { get; private set; } = null!;
    public static Streams Streams { get; private set; } = null!;
    public static Routines Routines { get; private set; } = null!;
    public static Tweens Tweens { get; private set; } = null!;
    public static SkeletonSystem Skeletons { get; private set; } = null!;
    public static AssetStore Assets { get; private set; } = null!;
    public static Painter Painter { get; private set; } = null!;
    public static Mixer Sound { get; private set; } = null!;
    internal static GlyphAtlas Glyphs { get; private set; } = null!;
    public static Device Device { get; private set; } = null!;

    internal const int MaxCatchUpFrames = 5;

    private static double _pendingSeconds;

    /// <summary>Whether the game is quitting: the window closes after this frame.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Whether the game's window has the focus.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Time spent on the last frame, including drawing. The budget is 1/60 s.</summary>
    public static TimeSpan LastFrameDuration { get; private set; }

    /// <summary>
    /// Number of frames for which input has accumulated. Usually 1, but at low frame rates, several logic frames follow a
    /// poll of the window: the first one gets the whole movement of the pointers, and the others have 0.
    /// </summary>
    internal static int InputFrames { get; private set; } = 1;

    /// <summary>Real seconds until the next frame is due.</summary>
    internal static double SecondsUntilNextFrame => Clock.FrameLength - _pendingSeconds;

    /// <summary>Creates all subsystems for a new, empty game.</summary>
    public static void Start(WorldOptions options)
    {
        Time = new Clock();
        MainThread = new MainThreadDispatcher();
        Scenes = new Scenes();
        Streams = new Streams();
        Routines = new Routines();
        Tweens = new Tweens();
        Layout = new Layout();
        Pointers = new Pointers();
        Collisions = new Collisions();
        Skeletons = new SkeletonSystem();
        Assets = new AssetStore(options.ContentFolder);
        if (options.Folders is { } folders) Assets.Atlas.Cache = new RasterCache(Path.Combine(folders.Cache, "pictures"));
        Input = new InputState(options.Input ?? new ScriptedInput());
        Sound = new Mixer(options.Speaker);
        Device = new Device(options.Folders ?? UserFolders.Temporary());
        Painter = new Painter(options.Graphics ?? new NullGraphics());
        Glyphs = new GlyphAtlas(Painter.Graphics);
        Assets.Localization.Changed += Text.UpdateAllFromKeys;
        // Before the next scene is built, because its units already request their textures then.
        Scenes.Closing += _ => Assets.Atlas.MarkTexturesUnseen();
        _pendingSeconds = 0;
        IsQuitting = false;
        HasFocus = true;
    }

    /// <summary>Requests to quit, like closing the window.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>
    /// Must be called when the window gains or loses the focus. Notifies the components, which can pause the game. The
    /// window also releases all buttons and keys when it loses the focus, which mustn't click anything.
    /// </summary>
    public static void SetFocus(bool hasFocus)
    {
        HasFocus = hasFocus;
        if (!hasFocus) Pointers.CancelPresses();
        Scenes.Notify(Callbacks.AppFocused, component => component.OnAppFocused(hasFocus));
        Scenes.Notify(Callbacks.AppPaused, component => component.OnAppPaused(!hasFocus));
    }

    /// <summary>Shuts down all subsystems. Components are notified first, so that they can save or send data.</summary>
    public static void Stop()
    {
        IsQuitting = true;
        Scenes.Notify(Callbacks.AppQuitting, component => component.OnAppQuitting());
        Scenes.Shutdown();
        Sound.Shutdown();
        Device.Shutdown();
    }

    /// <summary>Advances the game by real time: runs the logic frames that are due and draws the last one.</summary>
    /// <returns>False if no frame was due.</returns>
    public static bool Advance(double seconds)
    {
        _pendingSeconds += seconds;
        var dueFrames = CountDueFrames(seconds);
        _pendingSeconds -= dueFrames * Clock.FrameLength;
        var framesToRun = Math.Min(dueFrames, DrawsEveryFrame ? 1 : MaxCatchUpFrames);
        for (var i = 1; i <= framesToRun; i++)
        {
            var start = Stopwatch.GetTimestamp();
            InputFrames = i == 1 ? dueFrames : 0;
            RunFrame(draw: i == framesToRun && (DrawsEveryFrame || Time.FrameNumber % FramesPerDraw == 0),
                hitchSeconds: i == 1 ? (dueFrames - framesToRun) * Clock.FrameLength : 0);
            LastFrameDuration = Stopwatch.GetElapsedTime(start);
        }
        InputFrames = 1;
        return framesToRun > 0;
    }

    /// <summary>Whether each logic frame is drawn and none is skipped, even if drawing is slow. For video recording.</summary>
    public static bool DrawsEveryFrame { get; set; }

    /// <summary>Number of logic frames per drawn frame. A higher value saves time when no one is watching, as drawing is most of the work.</summary>
    public static int FramesPerDraw { get; set; } = 1;

    /// <summary>
    /// Returns the number of logic frames that are due. On a display of about 60 Hz, that is one per refresh, and small
    /// deviations accumulate until they amount to a whole frame. Otherwise, frames would alternately be skipped and
    /// doubled.
    /// </summary>
    private static int CountDueFrames(double seconds)
    {
        var refreshes = Math.Round(seconds / Clock.FrameLength);
        var isSteady = refreshes >= 1 && Math.Abs(seconds - refreshes * Clock.FrameLength) < Clock.FrameLength / 8;
        if (isSteady && Math.Abs(_pendingSeconds - refreshes * Clock.FrameLength) < Clock.FrameLength) return (int)refreshes;
        return Math.Max(0, (int)(_pendingSeconds / Clock.FrameLength + Clock.RoundingTolerance));
    }

    /// <summary>Runs one logic frame of 1/60 s.</summary>
    /// <param name="hitchSeconds">Real seconds lost in a hitch, for which no frames are run.</param>
    public static void RunFrame(bool draw = true, double hitchSeconds = 0)
    {
        Time.BeginFrame(hitchSeconds);
        Routines.BeginFrame();
        Scenes.LoadNext();

        Input.Read();
        Pointers.Dispatch();
        Input.UpdateActions();
        Pointers.Focus.HandleKeys();
        MainThread.RunPosted();
        Scenes.RunFirstFrames();
        while (Time.BeginFixedStep())
        {
            RunFixedStep();
            Scenes.RunFirstFrames();
        }

        Streams.RunEveryFrame();
        Scenes.RunFirstFrames();
        Scenes.RunEveryFrame();
        Streams.RunTimers();
        Routines.RunDue();
        Tweens.Advance();
        Skeletons.Advance();
        Scenes.RunFirstFrames();
        Scenes.RunLateFrame();
        Skeletons.PoseNew();
        Sound.Advance();

        Layout.BringUpToDate();
        Routines.RunEndOfFrame();
        Layout.BringUpToDate();
        Scenes.DestroyMarked();

        if (!draw) return;
        Painter.Draw();
        Routines.RunAfterDrawing();
    }

    private static void RunFixedStep()
    {
        Scenes.BeginFixedStep();
        Routines.BeginFixedStep();
        Streams.RunFixedStep();
        Scenes.RunFixedStep();
        Collisions.Step();
        Routines.RunFixedStep();
        Time.EndFixedStep();
    }
}

/// <summary>Options for <see cref="World.Start"/>.</summary>
/// <param name="ContentFolder">Path of the content folder.</param>
/// <param name="Graphics">Graphics backend; null to draw nothing.</param>
/// <param name="Input">Source of keys and pointers; null for no input.</param>
/// <param name="Speaker">Audio output; null for silence.</param>
/// <param name="Folders">Folders for user data; null for temporary ones, so that nothing is kept.</param>
public sealed record WorldOptions(
    string ContentFolder, IGraphics? Graphics = null, IInputSource? Input = null, ISpeaker? Speaker = null, UserFolders? Folders = null);
