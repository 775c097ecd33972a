using System.Diagnostics;

namespace Eightfold.Engine;

/// <summary>
/// The running game: its parts, and the order in which a frame goes through them. There is one at a time.
/// </summary>
public static class World
{
    public static Clock Time { get; private set; } = null!;
    public static Scenes Scenes { get; private set; } = null!;
    public static Mailbox Mailbox { get; private set; } = null!;
    public static InputState Input { get; private set; } = null!;
    public static Collisions Collisions { get; private set; } = null!;
    public static Layout Layout { get; private set; } = null!;
    public static Pointers Pointers { get; private set; } = null!;
    public static Streams Streams { get; private set; } = null!;
    public static Routines Routines { get; private set; } = null!;
    public static Tweens Tweens { get; private set; } = null!;
    public static SkeletonPlayer Skeletons { get; private set; } = null!;
    public static AssetStore Assets { get; private set; } = null!;
    public static Painter Painter { get; private set; } = null!;
    public static Mixer Sound { get; private set; } = null!;
    internal static GlyphAtlas Glyphs { get; private set; } = null!;
    public static Device Device { get; private set; } = null!;

    private const int MostFramesMadeUpFor = 5;

    private static double _owed;

    /// <summary>Somebody wants to leave: the window closes after this frame.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>False while the player looks at another window.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>What the last frame took, its drawing included, of the 1/60 s that it has.</summary>
    public static TimeSpan FrameCost { get; private set; }

    /// <summary>Real seconds until <see cref="Advance"/> has something to do.</summary>
    internal static double UntilNextFrame => Clock.FrameLength - _owed;

    /// <summary>Begins a new, empty game.</summary>
    public static void Start(WorldOptions options)
    {
        Time = new Clock();
        Mailbox = new Mailbox();
        Scenes = new Scenes();
        Streams = new Streams();
        Routines = new Routines();
        Tweens = new Tweens();
        Layout = new Layout();
        Pointers = new Pointers();
        Collisions = new Collisions();
        Skeletons = new SkeletonPlayer();
        Assets = new AssetStore(options.Content);
        if (options.Folders is { } folders) Assets.Atlas.Cache = new PictureCache(Path.Combine(folders.Cache, "pictures"));
        Input = new InputState(options.Input ?? new ScriptedInput());
        Sound = new Mixer(options.Speaker);
        Device = new Device(options.Folders ?? UserFolders.Temporary());
        Painter = new Painter(options.Graphics ?? new NullGraphics());
        Glyphs = new GlyphAtlas(Painter.Graphics);
        Assets.Wording.Changed += Text.LookUpAll;
        Scenes.Loaded += _ => Assets.Atlas.BeginScene();
        _owed = 0;
        IsQuitting = false;
        HasFocus = true;
    }

    /// <summary>Asks for the end of the program, as closing the window does.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>The window came to the front or left it: the game pauses while it isn't seen.</summary>
    public static void SetFocus(bool hasFocus)
    {
        HasFocus = hasFocus;
        Scenes.Tell(Callbacks.AppFocused, component => component.OnAppFocused(hasFocus));
        Scenes.Tell(Callbacks.AppPaused, component => component.OnAppPaused(!hasFocus));
    }

    /// <summary>Ends everything that lives, in order; those who want to say goodbye can still do so.</summary>
    public static void Stop()
    {
        IsQuitting = true;
        Scenes.Tell(Callbacks.AppQuitting, component => component.OnAppQuitting());
        Scenes.End();
        Sound.End();
        Device.End();
    }

    /// <summary>Lets real time pass: runs the logic frames that are due and draws the last of them.</summary>
    /// <returns>False when nothing was due, and so nothing drawn.</returns>
    public static bool Advance(double seconds)
    {
        _owed += seconds;
        var due = FramesDue(seconds);
        _owed -= due * Clock.FrameLength;
        var run = Math.Min(due, DrawsEveryFrame ? 1 : MostFramesMadeUpFor);
        for (var i = 1; i <= run; i++)
        {
            var start = Stopwatch.GetTimestamp();
            Frame(draw: i == run && (DrawsEveryFrame || Time.FrameNumber % FramesAPicture == 0), dropped: i == 1 ? (due - run) * Clock.FrameLength : 0);
            FrameCost = Stopwatch.GetElapsedTime(start);
        }
        return run > 0;
    }

    /// <summary>For who films the game: however long a picture takes, none is left out.</summary>
    public static bool DrawsEveryFrame { get; set; }

    /// <summary>More than 1 where nobody watches: drawing is most of the work.</summary>
    public static int FramesAPicture { get; set; } = 1;

    /// <summary>
    /// A display of about 60 Hz gets one frame a picture: its small differences are owed until they make up a whole
    /// frame, or else pictures would be skipped and doubled in turn.
    /// </summary>
    private static int FramesDue(double seconds)
    {
        var pictures = Math.Round(seconds / Clock.FrameLength);
        var isSteady = pictures >= 1 && Math.Abs(seconds - pictures * Clock.FrameLength) < Clock.FrameLength / 8;
        if (isSteady && Math.Abs(_owed - pictures * Clock.FrameLength) < Clock.FrameLength) return (int)pictures;
        return Math.Max(0, (int)(_owed / Clock.FrameLength + Clock.Grain));
    }

    /// <summary>One logic frame of 1/60 s.</summary>
    /// <param name="dropped">Real seconds that a hitch took and no frame makes up for.</param>
    public static void Frame(bool draw = true, double dropped = 0)
    {
        Time.BeginFrame(dropped);
        Routines.BeginFrame();
        Scenes.LoadNext();

        Input.Read();
        Pointers.Dispatch();
        Input.Settle();
        Pointers.Focus.FollowKeys();
        Mailbox.Deliver();
        Scenes.RunFirstFrames();
        while (Time.BeginFixedStep())
        {
            FixedStep();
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
        Sound.Advance();

        Layout.BringUpToDate();
        Routines.RunEndOfFrame();
        Layout.BringUpToDate();
        Scenes.DestroyMarked();

        if (!draw) return;
        Painter.Draw();
        Routines.RunAfterDrawing();
    }

    private static void FixedStep()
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

/// <summary>What a game starts with.</summary>
/// <param name="Content">The folder that holds everything the game loads.</param>
/// <param name="Graphics">Where it draws; nothing is drawn without.</param>
/// <param name="Input">Where keys and pointers come from; nobody presses anything without.</param>
/// <param name="Speaker">Where it is heard; all is silent without.</param>
/// <param name="Folders">Where it keeps what is the user's; nothing is kept without.</param>
public sealed record WorldOptions(
    string Content, IGraphics? Graphics = null, IInputSource? Input = null, ISpeaker? Speaker = null, UserFolders? Folders = null);
