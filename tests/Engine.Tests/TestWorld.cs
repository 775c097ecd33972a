using Eightfold.Engine;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

/// <summary>A game without window, sound card or clock: time passes when the test says so.</summary>
public sealed class TestWorld : IDisposable
{
    /// <summary>Ten minutes of the game.</summary>
    private const int MostFrames = 10 * 60 * 60;

    /// <summary>Of the processor: on a busy machine all takes longer, and costs the same.</summary>
    private static readonly TimeSpan MostWork = TimeSpan.FromSeconds(30);

    /// <summary>Warnings and errors so far.</summary>
    public List<string> Complaints { get; } = [];

    /// <summary>Presses, touches and types in the name of the player.</summary>
    public ScriptedInput Input { get; } = new();

    public TestWorld(IGraphics? graphics = null, ISpeaker? speaker = null)
    {
        Log.MessageLogged += Listen;
        World.Start(new WorldOptions(ContentFolder, graphics, Input, speaker));
    }

    /// <summary>The game's own content, found from wherever the tests run.</summary>
    public static string ContentFolder { get; } = FindContent();

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) World.Frame();
    }

    /// <summary>What happens between two frames of <see cref="StepUntil"/>, which are counted: others have to do their part.</summary>
    public Action<int> Rest { get; set; } = frame =>
    {
        if (frame < 20) Thread.Yield();
        else Thread.Sleep(1);
    };

    /// <summary>
    /// Steps until it is there, and fails when it doesn't come: neither within many frames, as the game may need them, nor
    /// with much work, as other threads may.
    /// </summary>
    public void StepUntil(Func<bool> isThere)
    {
        var start = Environment.CpuUsage.TotalTime;
        for (var frame = 0; frame < MostFrames || Environment.CpuUsage.TotalTime - start < MostWork; frame++)
        {
            Step();
            if (isThere()) return;
            Rest(frame);
        }
        Assert.Fail("it never came");
    }

    public void Dispose()
    {
        World.Stop();
        Log.MessageLogged -= Listen;
    }

    private void Listen(LogLevel level, string text)
    {
        if (level != LogLevel.Info) Complaints.Add(text);
    }

    private static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Eightfold.slnx")))
                return Path.Combine(folder.FullName, "content");
        throw new DirectoryNotFoundException("content");
    }
}
