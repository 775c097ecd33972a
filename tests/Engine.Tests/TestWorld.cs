using Eightfold.Engine;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

/// <summary>Runs the engine without a window, sound card or clock. Time only passes when the test calls <see cref="Step"/>.</summary>
public sealed class TestWorld : IDisposable
{
    /// <summary>Ten minutes of game time.</summary>
    private const int MaxFrames = 10 * 60 * 60;

    /// <summary>CPU time instead of elapsed time, since the latter depends on the load of the machine.</summary>
    private static readonly TimeSpan MaxCpuTime = TimeSpan.FromSeconds(30);

    /// <summary>Warnings and errors that were logged so far.</summary>
    public List<string> LoggedProblems { get; } = [];

    /// <summary>Simulates the player's keyboard, mouse, gamepad and touches.</summary>
    public ScriptedInput Input { get; } = new();

    public TestWorld(IGraphics? graphics = null, ISpeaker? speaker = null)
    {
        Log.MessageLogged += OnMessageLogged;
        World.Start(new WorldOptions(ContentFolder, graphics, Input, speaker));
        World.Painter.MaxImageWait = TimeSpan.FromMinutes(1);
    }

    /// <summary>The game's content folder. Searched upwards from the folder of the test assembly.</summary>
    public static string ContentFolder { get; } = FindContentFolder();

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) World.RunFrame();
    }

    /// <summary>Called between two frames of <see cref="StepUntil"/>, with the number of the frame. Lets other threads and processes work.</summary>
    public Action<int> BetweenFrames { get; set; } = frame =>
    {
        if (frame < 20) Thread.Yield();
        else Thread.Sleep(1);
    };

    /// <summary>
    /// Runs frames until the condition is true. Fails once both limits are exceeded: the number of frames, for work
    /// that is done in frames, and the CPU time, for work of other threads.
    /// </summary>
    public void StepUntil(Func<bool> condition)
    {
        var start = Environment.CpuUsage.TotalTime;
        for (var frame = 0; frame < MaxFrames || Environment.CpuUsage.TotalTime - start < MaxCpuTime; frame++)
        {
            Step();
            if (condition()) return;
            BetweenFrames(frame);
        }
        Assert.Fail("it never came");
    }

    public void Dispose()
    {
        World.Stop();
        Log.MessageLogged -= OnMessageLogged;
    }

    private void OnMessageLogged(LogLevel level, string text)
    {
        if (level != LogLevel.Info) LoggedProblems.Add(text);
    }

    private static string FindContentFolder()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Eightfold.slnx")))
                return Path.Combine(folder.FullName, "content");
        throw new DirectoryNotFoundException("content");
    }
}
